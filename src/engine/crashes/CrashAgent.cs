namespace Vexa;

/// <summary>
/// The crash reporter. Started with an id and its handler enabled, it keeps a report of every exception, logged or unhandled,
/// and hands every line of the engine's log to those who asked for them.
/// </summary>
public static class CrashAgent
{
    private static readonly Lock gate = new();
    private static LogCallback? callbacks;
    private static CrashReports? reports;

    /// <summary>It says on the console what it does.</summary>
    public static bool DebugMode { get; set; }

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
        if (reports is null && !string.IsNullOrEmpty(applicationId))
            reports = new(applicationId);
    }

    /// <summary>From now on it hears the log and the exceptions that nobody catches.</summary>
    public static void EnableExceptionHandler()
    {
        if (reports is null)
            return;
        DisableExceptionHandler();
        EngineLog.AddCallback(OnLog);
        AppDomain.CurrentDomain.UnhandledException += OnUnhandled;
        TaskScheduler.UnobservedTaskException += OnUnobserved;
    }

    /// <summary>For an exception that was caught and is logged as a plain error. Nothing happens before the start.</summary>
    public static void Report(Exception exception) => Report("exception", $"{exception}");

    private static void DisableExceptionHandler()
    {
        EngineLog.RemoveCallback(OnLog);
        AppDomain.CurrentDomain.UnhandledException -= OnUnhandled;
        TaskScheduler.UnobservedTaskException -= OnUnobserved;
    }

    private static void OnLog(string text, string stackTrace, LogLevel level)
    {
        if (level == LogLevel.Exception)
            Report("exception", $"{text}\n{stackTrace}");
        callbacks?.Invoke(text, stackTrace, level);
    }

    private static void OnUnhandled(object sender, UnhandledExceptionEventArgs e) => Report("unhandled exception", $"{e.ExceptionObject}");

    private static void OnUnobserved(object? sender, UnobservedTaskExceptionEventArgs e) => Report("unobserved exception", $"{e.Exception}");

    private static void Report(string kind, string text)
    {
        // Not through the log, which would come back here.
        if (reports?.Add(kind, text) is { } outcome && DebugMode)
            Console.Error.WriteLine($"[CrashAgent] {kind}: {outcome}");
    }

    internal static void Reset()
    {
        DisableExceptionHandler();
        (reports, callbacks, DebugMode) = (null, null, false);
    }
}
