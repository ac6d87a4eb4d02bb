namespace XKit;

/// <summary>
/// The downloaded files that took the place of shipped ones. Their names come from the content server, so this is the only
/// place that turns one into a path.
/// </summary>
public static class PatchedCopy
{
    /// <summary>The full path of a file of the copy; null for a name that is none, leads elsewhere or is that of the list itself.</summary>
    public static string? PathOf(string? name)
    {
        name = name?.Replace('\\', '/');
        if (string.IsNullOrWhiteSpace(name) || Path.IsPathRooted(name) || name.Contains('\0'))
            return null;
        var parts = name.Split('/');
        return parts[^1].Length == 0 || parts[0] == VersionMgr.md5FileName || parts.Any(static part => part is "." or "..")
            ? null
            : XT.CombinPath(FileLoaderUtil.GetPersistentPathWithPlatform(), name);
    }
}
