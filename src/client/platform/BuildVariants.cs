using Orlith;

// What a build is made for; the tools that pack it know these names.

public sealed class PlatformEnum : CommonEnum<PlatformEnum>
{
    public const string Ios = "Ios";
    public const string Android = "Android";
}

public sealed class PackEnum : CommonEnum<PackEnum>
{
    public const string Debug = "Debug";
    public const string Release = "Release";
    public const string Hotfix = "Hotfix";
}

public sealed class AndroidExtensionEnum : CommonEnum<AndroidExtensionEnum>
{
    public const string APK = ".apk";
    public const string AAB_Native = "_Native.aab";
    public const string AAB_Plugin = "_Plugin.aab";
}
