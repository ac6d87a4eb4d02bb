using Vexa;

namespace XCommon;

/// <summary>Writes dated entries to the engine's log, but no fatal ones, and logs the lines that the crash agent hears.</summary>
public class LogAdapter : ILog
{
    private static readonly string Rule = new('=', 57);

    public LogAdapter() => RegistLogReceived();

    public static void RegistLogReceived()
    {
        CrashAgent.RemoveLogCallback(LogCallback);
        CrashAgent.AddLogCallback(LogCallback);
    }

    /// <summary>What it writes doesn't come back here: the engine leaves out lines written inside a callback.</summary>
    public static void LogCallback(string logString, string stackTrace, LogLevel type)
    {
        var text = $"{logString}\n\n{stackTrace}";
        switch (type)
        {
            case LogLevel.Error or LogLevel.Assert: Log.Error(text); break;
            case LogLevel.Warning: Log.Warning(text); break;
            case LogLevel.Log: Log.Debug(text); break;
            case LogLevel.Exception: Log.Fatal(text); break;
        }
    }

    public virtual void Trace(string? text) => EngineLog.Log(Entry(text));
    public virtual void Info(string? text) => EngineLog.Log(Entry(text));
    public virtual void Debug(string? text) => EngineLog.Log(Entry(text));
    public virtual void Warning(string? text) => EngineLog.Warning(Entry(text));
    public virtual void Error(string? text) => EngineLog.Error(Entry(text));
    public virtual void Fatal(string? text) { }

    private static string Entry(string? text)
    {
        var now = DateTime.Now;
        return $"[{now}][{now:HH:mm:ss.ffff}] {text}\n\n{Rule}\n";
    }
}
