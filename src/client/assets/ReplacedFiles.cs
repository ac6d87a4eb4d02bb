using Brenn.Basic;

namespace XKit;

/// <summary>
/// The patched files that a running patch has replaced or removed. The stored list describes them until the patch has ended, so
/// they are kept that long; after a patch that was broken off, at whatever moment, they go back to their places.
/// </summary>
internal static class ReplacedFiles
{
    private static string Folder => FileLoaderUtil.GetPersistentPathWithPlatform() + ".replaced";

    /// <summary>Lets a file of the patched copy be written or deleted. Of several changes, what was there before the first is kept.</summary>
    public static void Change(string name, Action change)
    {
        var (path, kept) = (PatchedCopy.PathOf(name), PathOf(name));
        if (!File.Exists(path) || File.Exists(kept))
        {
            change();
            return;
        }
        Directory.CreateDirectory(Folder);
        File.Move(path, kept);
        try
        {
            change();
        }
        catch
        {
            File.Move(kept, path, overwrite: true);
            throw;
        }
    }

    /// <summary>Puts back those that the stored list describes; a list that was stored after them describes their successors.</summary>
    public static void Restore(IEnumerable<VersionFileItem> storedList)
    {
        if (!Directory.Exists(Folder))
            return;
        foreach (var item in storedList)
        {
            var kept = PathOf(item.name);
            if (item.isInStreamingPath || !File.Exists(kept) || XT.MD5ByFile(kept) != item.md5x || PatchedCopy.PathOf(item.name) is not { } path)
                continue;
            Files.EnsureFolder(path);
            File.Move(kept, path, overwrite: true);
        }
        Discard();
    }

    public static void Discard() => FileLoader.TryDeleteDir(Folder);

    private static string PathOf(string name) => XT.CombinPath(Folder, XT.MD5ByString(name));
}
