/*
 * Checks the delayed and repeated calls of BetterBehavior by stepping the engine one frame at a
 * time and counting callbacks. Call raises the shared counter, and Timing turns the counts into a
 * string with one digit per frame, which the tests compare. Further tests look at disabled
 * components, inactive objects and refused intervals.
 */
using System.Collections;
using Brenn.Vexa5;
using Vexa;
using Xunit;

namespace Tests;

public class BetterBehaviorTests : TestWorld
{
    private readonly BetterBehavior component = new SceneObject("x").AddComponent<BetterBehavior>();
    private int calls;

    private void Call() => calls++;

    /// <summary>The number of calls made by the start and by each frame after it, a quarter of a second long.</summary>
    private string Timing(Func<Routine?> start, int frames = 8)
    {
        var timing = new List<int>();
        start();
        for (var frame = 0; frame <= frames; frame++)
        {
            // The count is taken before the step, so the first digit holds calls made during the
            // start itself. Eight frames thus give nine digits.
            timing.Add(calls);
            calls = 0;
            Host.Step(seconds: 0.25);
        }
        return string.Concat(timing);
    }

    /// <summary>
    /// At 0.25 seconds a frame, 0.5 seconds end in frame 2. Waiting for 4 frames and 0.5 seconds
    /// takes the later of the two, frame 4. A condition that stays false is checked every 0.5
    /// seconds: with a limit of 0.75 the call comes at the second check, in frame 4, and with a
    /// limit of 0 it does not come.
    /// </summary>
    public static TheoryData<string, Func<BetterBehavior, Brenn.Basic._D_Void, IEnumerator>> Routines => new()
    {
        { "001000000", (c, f) => c._WaitFor(0.5f, f) },
        { "001000000", (c, f) => c._WaitForFrame(2, f) },
        { "100000000", (c, f) => c._WaitForFrame(0, f) },
        { "000010000", (c, f) => c._WaitForFrameAndTime(4, 0.5f, f) },
        { "100000000", (c, f) => c._WaitFor(() => true, f) },
        { "000010000", (c, f) => c._WaitFor(() => false, f, 0.5f, 0.75f) },
        { "000000000", (c, f) => c._WaitFor(() => false, f, 0.5f, 0) },
        { "001010101", (c, f) => c._RepeatEvery(0.5f, f) },
        { "000100100", (c, f) => c._RepeatEveryFrame(3, f) },
        { "001010000", (c, f) => c._RepeatEvery(0.5f, () => f(), 2) },
        { "000000000", (c, f) => c._RepeatEvery(0.5f, () => f(), 0) },
        { "011100000", (c, f) => c._RepeatEveryFrame(5, () => f(), 3) },
        { "000000000", (c, f) => c._RepeatEvery(0.5f, f, () => false) },
    };

    [Theory]
    [MemberData(nameof(Routines))]
    public void Routines_call_at_their_frames(string timing, Func<BetterBehavior, Brenn.Basic._D_Void, IEnumerator> routine) =>
        Assert.Equal(timing, Timing(() => component.StartRoutine(routine(component, Call))));

    [Fact]
    public void Counted_calls_get_their_number()
    {
        var numbers = new List<int>();
        component.StartRoutine(component._RepeatEveryFrame(5, numbers.Add, 3));
        Host.Step(5);
        // The number passed to the callback starts at 1.
        Assert.Equal([1, 2, 3], numbers);
    }

    [Fact]
    public void A_disabled_component_makes_only_the_call_without_delay()
    {
        component.Enabled = false;
        // The counter is reset after each recorded frame, so these three timings do not disturb
        // one another.
        Assert.Equal("100000000", Timing(() => component.WaitFor(0.0001f, Call)));
        Assert.Equal("000000000", Timing(() => component.WaitFor(0.5f, Call)));
        Assert.Equal("000000000", Timing(() => component.WaitForFrame(0, Call)));
    }

    [Fact]
    public void Only_deactivating_the_object_stops_the_calls()
    {
        component.RepeatEvery(0.25f, Call, false);
        // Disabling after the start leaves the repetition running: two frames bring two calls.
        component.Enabled = false;
        Host.Step(2, 0.25);
        Assert.Equal(2, calls);

        // Deactivating ends the repetition for good; activating the object again does not resume
        // it.
        component.SceneObject.SetActive(false);
        component.SceneObject.SetActive(true);
        Host.Step(2, 0.25);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Repeating_without_an_interval_is_refused()
    {
        Assert.Equal("You can not repeat every '0' sec",
            Assert.Throws<Exception>(() => component.RepeatEvery(0, Call, true)).Message);
        // The exception comes from the call itself, before anything enumerates the routine. A
        // check inside an iterator body would wait for the first step.
        Assert.Throws<Exception>(() => component._RepeatEveryFrame(0, Call));
        Assert.Equal(0, calls);
    }

    [Fact]
    public void RepeatEvery_calls_at_once_on_an_inactive_object_too()
    {
        component.SceneObject.SetActive(false);
        // With true the first call is made directly, so it happens even though no routine can
        // start and null is returned.
        Assert.Null(component.RepeatEvery(1, Call, true));
        Assert.Equal(1, calls);
    }
}
