using System.Collections.Concurrent;

namespace XCommon;

/// <summary>Carries work of other threads onto the main thread, which drains the queue once per frame.</summary>
public sealed class OneThreadSynchronizationContext : SynchronizationContext
{
    public static OneThreadSynchronizationContext Instance { get; } = new();

    // With a static constructor the first use, and no earlier moment, decides which thread is the main one.
    static OneThreadSynchronizationContext() { }

    private OneThreadSynchronizationContext() { }

    public ConcurrentQueue<Action> Queue { get; } = new();
    public int MainThreadID { get; } = Environment.CurrentManagedThreadId;

    /// <summary>On the main thread the callback runs at once, elsewhere it waits for the next <see cref="Update"/>.</summary>
    public override void Post(SendOrPostCallback callback, object? content)
    {
        if (Environment.CurrentManagedThreadId == MainThreadID)
            callback(content);
        else
            Queue.Enqueue(() => callback(content));
    }

    /// <summary>Runs what waits, and what comes in meanwhile. A failure ends the drain; the rest runs at the next one.</summary>
    public void Update()
    {
        while (Queue.TryDequeue(out var continuation))
            continuation();
    }
}
