using Vexa;

namespace XKit;

/// <summary>The game's log: every entry carries its frame and time.</summary>
public static class LogMgr
{
    private static readonly string end = "\n\n" + new string('=', 57) + "\n";
    private static bool isInited;

    public static void LogDebug(params object?[]? values) => LgDebug(Join(values));
    public static void LogInfo(params object?[]? values) => LgInfo(Join(values));
    public static void LogWarning(params object?[]? values) => LgWarning(Join(values));
    public static void LogError(params object?[]? values) => LgError(Join(values));

    public static void LgDebug(string? text) => DoLog(text, EngineLogLevel.Log);
    public static void LgInfo(string? text) => DoLog(text, EngineLogLevel.Log);
    public static void LgWarning(string? text) => DoLog(text, EngineLogLevel.Warning);
    public static void LgError(string? text) => DoLog(text, EngineLogLevel.Error);

    public static void DoLog(string? text, EngineLogLevel level)
    {
        if (!isInited)
            Init();
        if (!Enum.IsDefined(level))
            level = EngineLogLevel.Log;
        // The engine would drop it; loading an asset writes several of these.
        if (level > EngineLog.FilterLevel && level != EngineLogLevel.Exception)
            return;
        var entry = $"[{TimeUtil.currentFrame}][{DateTime.Now:HH:mm:ss.ffff}] {text}{end}";
        switch (level)
        {
            case EngineLogLevel.Error:
                EngineLog.Error(entry);
                break;
            case EngineLogLevel.Assert:
                break;
            case EngineLogLevel.Warning:
                EngineLog.Warning(entry);
                break;
            case EngineLogLevel.Exception:
                EngineLog.Exception(new Exception(entry));
                break;
            default:
                EngineLog.Log(entry);
                break;
        }
    }

    public static void Init()
    {
        isInited = true;
        RegistLogReceived();
    }

    public static void RegistLogReceived()
    {
        CrashAgent.RemoveLogCallback(LogCallback);
        CrashAgent.AddLogCallback(LogCallback);
    }

    /// <summary>Writes a line of the engine's log once more, with frame and time. The engine doesn't hand it back.</summary>
    public static void LogCallback(string logString, string stackTrace, EngineLogLevel level) => DoLog(logString + "\n\n" + stackTrace, level);

    // A single missing value arrives as no array at all.
    private static string Join(object?[]? values) => values is null ? "null" : string.Join(' ', values.Select(static v => v?.ToString() ?? "null"));
}
