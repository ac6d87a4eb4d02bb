using Vexa;

// The engine is one to a process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Tests;

/// <summary>A headless engine for one test, with a list that components write their steps to.</summary>
public abstract class TestWorld : IDisposable
{
    protected HeadlessHost Host { get; } = new();
    public static List<string> Steps { get; } = [];

    protected TestWorld() => Steps.Clear();

    public virtual void Dispose()
    {
        Host.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The lines that something writes to the log.</summary>
    protected static List<string> Logged(Action action)
    {
        var lines = new List<string>();
        LogCallback listen = (text, _, _) => lines.Add(text);
        EngineLog.AddCallback(listen);
        try
        {
            action();
            return lines;
        }
        finally
        {
            EngineLog.RemoveCallback(listen);
        }
    }

    protected static string TakeSteps()
    {
        var text = string.Join(" ", Steps);
        Steps.Clear();
        return text;
    }
}
