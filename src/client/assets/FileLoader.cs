using Vexa;

namespace XKit;

/// <summary>Reads the game's files by their path in the resource tree, each from the copy that is current.</summary>
public static class FileLoader
{
    // For the scripts; nothing here reads them.
    public static string StreamingAssets = Application.StreamingAssetsPath;
    public static string PersistentDataPath = Application.PersistentDataPath;

    private static readonly string[] cryptoExtensions = [".lua", ".csv", ".pb"];
    private static readonly string[] textExtensions = [".lua", ".csv", ".json", ".txt", ".meta", ".xml", ".manifest"];

    /// <summary>Scripts, tables and their schemas are stored enciphered.</summary>
    public static bool IsCryptoFile(string path) => EndsWithAny(path, cryptoExtensions);

    public static bool IsTextFile(string path) => EndsWithAny(path, textExtensions);

    private static bool EndsWithAny(string path, string[] extensions)
    {
        foreach (var extension in extensions)
        {
            if (path.EndsWith(extension, StringComparison.Ordinal))
                return true;
        }
        return false;
    }

    /// <summary>The deciphered file; null when a patched one is missing, an exception when a shipped one is.</summary>
    public static byte[]? LoadFileByRelativePath(string path)
    {
        if (XT.IsEditorAndNotAsRealClient())
        {
            var source = ReadAllBytesFromNormalPath(XT.CombinPath(Application.DataPath, path));
            if (source is null)
                LogMgr.LogWarning("1 file not exist", path);
            return source;
        }
        VersionMgr.Ins.GetRealPath(path, out var realPath, out var isShipped);
        var bytes = isShipped ? LoadFileBytesFromStreamingAssetsPath(true, realPath) : ReadAllBytesFromNormalPath(PatchedCopy.PathOf(realPath));
        if (bytes is null)
        {
            LogMgr.LogWarning("2 file not exist", path);
            return null;
        }
        return IsCryptoFile(path) ? CryptoUtil.DecryptByte(bytes) : bytes;
    }

    public static string? LoadFileStringByRelativePath(string path) => XT.GetUTF8String(LoadFileByRelativePath(path));

    /// <summary>Where the engine finds an asset bundle; null for a name that can be no file.</summary>
    public static string? GetRealFullABPath(string path)
    {
        VersionMgr.Ins.GetRealPath(path, out var realPath, out var isShipped);
        // Inside a packed application the engine wants a third slash.
        return isShipped
            ? XT.CombinPath(FileLoaderUtil.GetStreamingPathWithPlatform(), realPath).Replace("jar:file://", "jar:file:///")
            : PatchedCopy.PathOf(realPath);
    }

    /// <summary>Deletes the patched copy of a file; the shipped one stays.</summary>
    public static void RemoveFileByRelativePath(string path)
    {
        VersionMgr.Ins.GetRealPath(path, out var realPath, out var isShipped);
        if (isShipped)
            LogMgr.LogError("can not delete file in streaming path");
        else if (PatchedCopy.PathOf(realPath) is { } patched && File.Exists(patched))
            File.Delete(patched);
    }

    public static byte[]? ReadAllBytesFromNormalPath(string? fullPath) => File.Exists(fullPath) ? File.ReadAllBytes(fullPath) : null;

    public static string? ReadStringIfFileExist(string? fullPath) => File.Exists(fullPath) ? File.ReadAllText(fullPath) : null;

    public static bool IsStreamingAssetsExists(string relativePath) => File.Exists(XT.CombinPath(FileLoaderUtil.GetStreamingPath(), relativePath));

    public static byte[] LoadFileBytesFromStreamingAssetsPath(bool needAddPlatform, string relativePath) =>
        File.ReadAllBytes(ShippedFile(needAddPlatform, relativePath));

    public static string LoadFileStringFromStreamingAssetsPath(bool needAddPlatform, string relativePath) =>
        File.ReadAllText(ShippedFile(needAddPlatform, relativePath));

    private static string ShippedFile(bool needAddPlatform, string relativePath)
    {
        if (needAddPlatform)
            relativePath = XT.CombinPath(FileLoaderUtil.GetPlatformPathName(), relativePath);
        return IsStreamingAssetsExists(relativePath)
            ? XT.CombinPath(FileLoaderUtil.GetStreamingPath(), relativePath)
            : throw new FileNotFoundException("Not exist StreamingAssets path: " + relativePath, relativePath);
    }

    public static bool TryDeleteDir(string dir)
    {
        if (!Directory.Exists(dir))
            return false;
        Directory.Delete(dir, true);
        return true;
    }

    public static void TryCreateDir(string dir) => Directory.CreateDirectory(dir);
}
