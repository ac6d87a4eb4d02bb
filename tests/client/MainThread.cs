using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using XCommon;
using Xunit;

namespace Tests;

/// <summary>Connections hand all their work to one thread: tests that use them run on this one, one after another.</summary>
static class MainThread
{
    private static readonly BlockingCollection<Action> jobs = [];

    [ModuleInitializer]
    internal static void Start() => new Thread(() =>
    {
        SynchronizationContext.SetSynchronizationContext(OneThreadSynchronizationContext.Instance);
        foreach (var job in jobs.GetConsumingEnumerable())
            job();
    })
    { IsBackground = true, Name = "main" }.Start();

    public static void Run(Action test)
    {
        ExceptionDispatchInfo? failure = null;
        using var done = new ManualResetEventSlim();
        jobs.Add(() =>
        {
            try { test(); }
            catch (Exception e) { failure = ExceptionDispatchInfo.Capture(e); }
            done.Set();
        });
        done.Wait();
        failure?.Throw();
    }

    /// <summary>Lets the posts of other threads in, frame after frame, until something has come true.</summary>
    public static void Until(Func<bool> reached, Action? frame = null, int seconds = 10)
    {
        for (var clock = Stopwatch.StartNew(); !reached(); Thread.Yield())
        {
            Assert.True(clock.Elapsed.TotalSeconds < seconds, "It didn't happen in time.");
            frame?.Invoke();
            OneThreadSynchronizationContext.Instance.Update();
        }
    }
}
