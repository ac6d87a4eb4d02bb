namespace XCommon;

/// <summary>Where the entries of <see cref="Log"/> go.</summary>
public interface ILog
{
    void Trace(string? text);
    void Warning(string? text);
    void Info(string? text);
    void Debug(string? text);
    void Error(string? text);
    void Fatal(string? text);
}
