namespace Vexa;

/// <summary>Stands for a crash reporter: once started it hands every line of the engine's log to those who asked for them.</summary>
public static class CrashAgent
{
    private static readonly Lock gate = new();
    private static LogCallback? callbacks;
    private static bool started;

    /// <summary>From any thread, as the first line of a log may come. Adding the same callback twice keeps one.</summary>
    public static void AddLogCallback(LogCallback callback)
    {
        lock (gate)
            callbacks = (LogCallback?)Delegate.Remove(callbacks, callback) + callback;
    }

    public static void RemoveLogCallback(LogCallback callback)
    {
        lock (gate)
            callbacks = (LogCallback?)Delegate.Remove(callbacks, callback);
    }

    /// <summary>Without an id there is nobody to report to, and nothing starts.</summary>
    public static void Start(string? applicationId)
    {
        if (started || string.IsNullOrEmpty(applicationId))
            return;
        started = true;
        EngineLog.AddCallback(Forward);
    }

    private static void Forward(string text, string stackTrace, LogLevel level) => callbacks?.Invoke(text, stackTrace, level);

    internal static void Reset()
    {
        started = false;
        callbacks = null;
        EngineLog.RemoveCallback(Forward);
    }
}
