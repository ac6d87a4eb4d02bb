namespace App;

/// <summary>Where the game keeps its files. It serves one copy at a time: a second would undo the patch that the first is making.</summary>
internal static class DataFolder
{
    /// <summary>The system's error number for a file that another process has locked.</summary>
    private const int WouldBlock = 11;

    /// <summary>Never closed: the system lifts the lock when the process ends, however it does. The file itself means nothing.</summary>
    private static FileStream? claim;

    /// <summary>Makes sure that the folder is this process's alone and can be written, and gives its full path.</summary>
    public static string Claim(string folder)
    {
        folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder));
        PlainException.Try(() =>
        {
            Directory.CreateDirectory(folder);
            Lock(folder);
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 0, FileOptions.DeleteOnClose).Dispose();
        }, $"The data folder \"{folder}\" can't be written");
        return folder;
    }

    private static void Lock(string folder)
    {
        try
        {
            claim ??= File.Open(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException e) when (e.HResult == WouldBlock)
        {
            throw new PlainException($"The data folder \"{folder}\" is in use by another copy of the game.");
        }
    }
}
