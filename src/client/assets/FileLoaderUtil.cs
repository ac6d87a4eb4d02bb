using Vexa;

namespace XKit;

/// <summary>Where the game's files lie.</summary>
public static class FileLoaderUtil
{
    public const string PathNameAndroid = "android";
    public const string PathNameIos = "ios";
    public const string PathNameDefault = "win";
    public const string LuaApiDirName = "luaIde";

    /// <summary>Folders beside the scripts that hold a developer's tools; what lies in them is no script of the game.</summary>
    public static readonly string[] ToolDirNames = [LuaApiDirName, ".vscode"];

    public static string GetPlatformPathName() => PathNameAndroid;
    public static string GetPersistentPath() => Application.PersistentDataPath;
    public static string GetStreamingPath() => Application.StreamingAssetsPath;
    public static string GetPersistentPathWithPlatform() => XT.CombinPath(GetPersistentPath(), PathNameAndroid);
    public static string GetStreamingPathWithPlatform() => XT.CombinPath(GetStreamingPath(), PathNameAndroid);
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

    public static string GetVexaProjectDir() => XT.CombinPath(GetRepositoryRootDir(), "client");
}
