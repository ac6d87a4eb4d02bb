namespace XKit;

/// <summary>The resource list: which files there are, and whether the shipped or the patched copy is the current one.</summary>
public class VersionMgr
{
    public static VersionMgr Ins { get; } = new();

    /// <summary>Keeps the list of an earlier run only while it matches this build.</summary>
    public void CheckVersion(bool remove)
    {
    }

    public void OnExitGame()
    {
    }
}
