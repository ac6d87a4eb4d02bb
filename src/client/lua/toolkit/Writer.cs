using Brenn.Basic;

namespace Orlith;

/// <summary>Writes text files for the scripts.</summary>
public static class Writer
{
    /// <summary>Replaces the file with the text; its folder is made when missing.</summary>
    public static void WriteCover(string filePath, string content) => Files.WriteStringIntoFile(content, filePath);
}
