/*
 * Checks how OneThreadSynchronizationContext orders work: posts from a foreign thread wait for
 * Update, while posts from the main thread run immediately.
 */
using XCommon;
using Xunit;

namespace Tests;

public class MainThreadContextTests
{
    [Fact]
    public void Work_of_other_threads_waits_for_the_drain_and_survives_a_failure() => MainThread.Run(() =>
    {
        var context = OneThreadSynchronizationContext.Instance;
        var ran = new List<object?>();
        var poster = new Thread(() =>
        {
            context.Post(ran.Add, "first");
            context.Post(_ => throw new InvalidOperationException("second"), null);
            context.Post(_ => context.Post(ran.Add, "nested"), null);
        });
        poster.Start();
        // Joining first means all three posts are queued, so an empty list proves waiting rather
        // than a slow thread.
        poster.Join();
        Assert.Empty(ran);

        context.Post(ran.Add, "at once");
        // Update stops at the throwing entry, leaving the third for the next call.
        Assert.Equal("second", Assert.Throws<InvalidOperationException>(context.Update).Message);
        Assert.Equal(["at once", "first"], ran);
        context.Update();
        Assert.Equal(["at once", "first", "nested"], ran);
    });
}
