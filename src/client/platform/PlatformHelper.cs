using Vexa;

/// <summary>The way to the platform's own services: its login, shop and statistics.</summary>
public static class PlatformHelper
{
    public static void NotifyInfo(PlatformNotifyType type, params object[] args) => EngineLog.Error("PlatformHelper Not Init");
}
