namespace XKit;

/// <summary>Reads the game's files by their path in the resource tree.</summary>
public static class FileLoader
{
    /// <summary>Scripts, tables and their schemas are stored enciphered.</summary>
    public static bool IsCryptoFile(string path) =>
        path.EndsWith(".lua", StringComparison.Ordinal) || path.EndsWith(".csv", StringComparison.Ordinal) || path.EndsWith(".pb", StringComparison.Ordinal);

    public static byte[]? LoadFileByRelativePath(string path)
    {
        var bytes = LoadFileBytesFromStreamingAssetsPath(true, path);
        return IsCryptoFile(path) ? CryptoUtil.DecryptByte(bytes) : bytes;
    }

    public static string? LoadFileStringByRelativePath(string path) => XT.GetUTF8String(LoadFileByRelativePath(path));

    public static bool IsStreamingAssetsExists(string relativePath) => File.Exists(XT.CombinPath(FileLoaderUtil.GetStreamingPath(), relativePath));

    public static byte[] LoadFileBytesFromStreamingAssetsPath(bool needAddPlatform, string relativePath)
    {
        if (needAddPlatform)
            relativePath = XT.CombinPath(FileLoaderUtil.GetPlatformPathName(), relativePath);
        var path = XT.CombinPath(FileLoaderUtil.GetStreamingPath(), relativePath);
        return File.Exists(path) ? File.ReadAllBytes(path) : throw new FileNotFoundException("Not exist StreamingAssets path: " + path, path);
    }

    public static string LoadFileStringFromStreamingAssetsPath(bool needAddPlatform, string relativePath)
    {
        var bytes = LoadFileBytesFromStreamingAssetsPath(needAddPlatform, relativePath);
        return XT.GetUTF8String(bytes)!;
    }
}
