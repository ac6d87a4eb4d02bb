namespace Vexa;

public enum LogLevel
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

public delegate void LogCallback(string text, string stackTrace, LogLevel level);

/// <summary>The engine's log: standard output, and every callback that was added.</summary>
public static class EngineLog
{
    private static readonly Lock gate = new();
    private static LogCallback? callbacks;
    [ThreadStatic] private static bool insideCallback;

    /// <summary>Lines of a greater level are dropped; exceptions always pass.</summary>
    public static LogLevel FilterLevel { get; set; } = LogLevel.Log;

    /// <summary>Adding the same callback twice keeps one.</summary>
    public static void AddCallback(LogCallback callback)
    {
        lock (gate)
            callbacks = (LogCallback?)Delegate.Remove(callbacks, callback) + callback;
    }

    public static void RemoveCallback(LogCallback callback)
    {
        lock (gate)
            callbacks = (LogCallback?)Delegate.Remove(callbacks, callback);
    }

    public static void Log(object? message) => Write(message, LogLevel.Log);
    public static void Warning(object? message) => Write(message, LogLevel.Warning);
    public static void Error(object? message) => Write(message, LogLevel.Error);

    /// <summary>Writes an exception with its stack trace; <paramref name="where"/> says what was being done.</summary>
    public static void Exception(Exception exception, string? where = null)
    {
        var text = $"{exception.GetType().Name}: {exception.Message}";
        if (where is not null)
            text += $" (in {where})";
        for (var inner = exception.InnerException; inner is not null; inner = inner.InnerException)
            text += $"\n  because of {inner.GetType().Name}: {inner.Message}";
        Dispatch(text, exception.StackTrace ?? "", LogLevel.Exception);
    }

    private static void Write(object? message, LogLevel level)
    {
        if (level <= FilterLevel)
            Dispatch(message?.ToString() ?? "null", "", level);
    }

    private static void Dispatch(string text, string stackTrace, LogLevel level)
    {
        lock (gate)
        {
            var output = level is LogLevel.Log or LogLevel.Warning ? Console.Out : Console.Error;
            output.WriteLine(level == LogLevel.Log ? text : $"[{level}] {text}");
            if (stackTrace.Length > 0)
                output.WriteLine(stackTrace);
        }
        // A callback that writes to the log itself would otherwise hear its own line for ever.
        if (insideCallback || callbacks is not { } listeners)
            return;
        insideCallback = true;
        try
        {
            listeners(text, stackTrace, level);
        }
        catch (Exception e)
        {
            Console.Error.WriteLine($"[Exception] a log callback failed: {e}");
        }
        finally
        {
            insideCallback = false;
        }
    }
}
