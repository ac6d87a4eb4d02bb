namespace XCommon;

/// <summary>Writes dated entries to standard error; fatal ones are not written.</summary>
public class LogAdapter : ILog
{
    private static readonly string Rule = new('=', 57);

    public virtual void Trace(string? text) => DoLog(text);
    public virtual void Warning(string? text) => DoLog(text);
    public virtual void Info(string? text) => DoLog(text);
    public virtual void Debug(string? text) => DoLog(text);
    public virtual void Error(string? text) => DoLog(text);
    public virtual void Fatal(string? text) { }

    private static void DoLog(string? text) =>
        Console.Error.Write($"[{DateTime.Now}][{DateTime.Now:HH:mm:ss.ffff}] {text}\n\n{Rule}\n");
}
