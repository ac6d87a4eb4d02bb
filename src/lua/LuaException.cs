namespace LuaBinding;

/// <summary>A script's error as C# sees it: the message is the script's own text, the inner exception the C# one that began it, if any.</summary>
public sealed class LuaException(string message, string trace = "", Exception? inner = null) : Exception(message, inner)
{
    /// <summary>The Lua calls that led to the error.</summary>
    public string Trace { get; } = trace;

    /// <summary>The Lua calls, then the C# ones: whoever logs a stack trace logs both.</summary>
    public override string? StackTrace => Trace.Length == 0 ? base.StackTrace : $"{Trace}\n{base.StackTrace}";
}
