namespace App;

/// <summary>Something that whoever started the program can put right. Its message, one line, is all that they are shown.</summary>
internal sealed class PlainException(string message) : Exception(message)
{
    /// <summary>Does something with a file or folder, and says in plain words when that fails.</summary>
    public static void Try(Action work, string failure)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            throw new PlainException($"{failure}: {e.Message}");
        }
    }
}
