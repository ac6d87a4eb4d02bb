using Orlith;
using Vexa;

/// <summary>The way to the platform's own services: its login, shop and statistics.</summary>
public static class PlatformHelper
{
    private const string Unknown = "Nullable";

    /// <summary>Facts about the platform's service, which the scripts learn and the account login tells.</summary>
    public static string SDKType { get; set; } = Unknown;
    public static string SDKChannel { get; set; } = Unknown;
    public static string SDKAD { get; set; } = Unknown;

    public static int Platform() => PlatformType.PtTarvFusion;

    public static void Login() => EngineLog.Error("PlatformHelper Not Init");
    public static void Logout() => EngineLog.Error("PlatformHelper Not Init");
    public static void Pay(params object[] args) => EngineLog.Error("PlatformHelper Not Init");
    public static void NotifyInfo(PlatformNotifyType type, params object[] args) => EngineLog.Error("PlatformHelper Not Init");
}
