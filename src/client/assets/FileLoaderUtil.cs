using Vexa;

namespace XKit;

/// <summary>Where the game's files lie.</summary>
public static class FileLoaderUtil
{
    public const string PathNameAndroid = "android";

    public static string GetPlatformPathName() => PathNameAndroid;
    public static string GetStreamingPath() => Application.StreamingAssetsPath;
    public static string GetDocDir() => XT.CombinPath(Application.DataPath, "Doc");

    /// <summary>The developer's working copy: what lies above the folder "client".</summary>
    public static string GetRepositoryRootDir()
    {
        var end = Application.DataPath.IndexOf("client", StringComparison.Ordinal);
        if (end >= 0)
            return Application.DataPath[..end];
        LogMgr.LogError("GetProjectDir error");
        return "";
    }
}
