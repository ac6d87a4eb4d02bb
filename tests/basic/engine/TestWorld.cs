using Vexa;

// The engine and the time zone are one to a process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Tests;

/// <summary>A headless engine for one test.</summary>
public abstract class TestWorld : IDisposable
{
    protected HeadlessHost Host { get; } = new();

    public void Dispose()
    {
        Host.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>A chain of objects, each the parent of the next; the last one's transform.</summary>
    protected static Transform Tree(params string[] names)
    {
        Transform? parent = null;
        foreach (var name in names)
        {
            var child = new SceneObject(name).Transform;
            child.SetParent(parent, false);
            parent = child;
        }
        return parent!;
    }
}
