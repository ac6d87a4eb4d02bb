namespace XCommon;

/// <summary>The logging facade of the layers below the game: network, session, scripts, assets.</summary>
public static class Log
{
    public static readonly ILog globalLog = new LogAdapter();

    public static void Trace(string? text) => globalLog.Trace(text);
    public static void Warning(string? text) => globalLog.Warning(text);
    public static void Info(string? text) => globalLog.Info(text);
    public static void Debug(string? text) => globalLog.Debug(text);
    public static void Error(string? text) => globalLog.Error(text);
    public static void Fatal(string? text) => globalLog.Fatal(text);
    public static void Fatal(Exception exception) => globalLog.Fatal(exception.ToString());

    /// <summary>The crash agent can't tell its line from any other error, so it gets the exception itself.</summary>
    public static void Error(Exception exception)
    {
        globalLog.Error(exception.ToString());
        Vexa.CrashAgent.Report(exception);
    }
}
