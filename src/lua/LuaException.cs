namespace LuaBinding;

/// <summary>A script's error as C# sees it: the message is the script's own text, the inner exception the C# one that began it, if any.</summary>
public sealed class LuaException(string message, string trace = "", Exception? inner = null) : Exception(message, inner)
{
    /// <summary>The Lua calls that led to the error.</summary>
    public string Trace { get; } = trace;

    public override string ToString() => Trace.Length == 0 ? base.ToString() : $"{base.ToString()}\n{Trace}";
}
