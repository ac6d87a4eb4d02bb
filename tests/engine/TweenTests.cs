/*
 * Checks tweens by running them on a scene object, or on plain values, and reading what they leave
 * behind. Each test sets up tweens, moves the clock with Host.Step (a number of frames, then the
 * seconds each one takes) and compares positions, scales, texts or Elapsed. Callbacks write words
 * into Steps, and TakeSteps hands them back in one string, which shows their order as well as
 * their number. Nothing moves between two calls of Host.Step unless a test completes, kills or
 * advances a tween itself.
 */
using Vexa;
using Vexa.Tweens;
using Vexa.UI;
using Xunit;

namespace Tests;

public class TweenTests : TestWorld
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no case sees a box that
    /// another has moved.
    /// </summary>
    private readonly Transform box = new SceneObject("box").Transform;

    [Fact]
    public void A_tween_goes_from_its_start_to_its_end_and_reports()
    {
        box.LocalPosition = new(10, 0, 0);
        box.TweenMove(new(5, 0, 0), 1).SetRelative().SetEase(Ease.Linear)
            .OnComplete(() => Steps.Add("complete")).OnKill(() => Steps.Add("kill"));
        // The start was read when the tween was made, so this reset has no effect on it: at half
        // time the box stands at 10 + 5 * 0.5 = 12.5, not at 2.5.
        box.LocalPosition = default;
        Host.Step(1, 0.5);
        Assert.Equal(12.5f, box.LocalPosition.x);
        // This goes 0.1 seconds past the end, and the value must stop at 10 + 5 = 15.
        Host.Step(1, 0.6);
        Assert.Equal(15, box.LocalPosition.x);
        Assert.Equal("complete kill", TakeSteps());
    }

    [Fact]
    public void A_zero_length_tween_completes_at_the_next_update()
    {
        var tween = box.TweenScale(new(1, 1, 0), 0);
        Assert.False(tween.IsComplete);
        Host.Step();
        Assert.True(tween.IsComplete);
        Assert.Equal(new Vector3(1, 1, 0), box.LocalScale);
    }

    [Fact]
    public void A_destroyed_target_ends_it_silently_and_the_newest_tween_wins()
    {
        var gone = new SceneObject("gone");
        gone.Transform.TweenScale(Vector3.Zero, 1).OnKill(() => Steps.Add("kill"));
        // The target dies before the first update, so the tween ends without its kill callback,
        // and Steps stays empty.
        EngineObject.DestroyImmediate(gone);
        box.TweenScale(Vector3.Zero, 1);
        // Both tweens write the same scale and end in the same frame; the later one must have the
        // last word, so 2 stands and not 0.
        box.TweenScale(Vector3.One * 2, 1);
        Host.Step(1, 1);
        Assert.Equal(2, box.LocalScale.x);
        Assert.Equal("", TakeSteps());
    }

    [Fact]
    public void Digits_roll_in_behind_what_is_there()
    {
        var text = "12";
        Animate.To(() => text, value => text = value, "34", 1, ScrambleMode.Numerals).SetRelative().SetEase(Ease.Linear);
        Host.Step(1, 0.5);
        // Relative text is appended: at half time one of the two new characters is settled, and a
        // random digit holds the place of the other.
        Assert.Matches("^123[0-9]$", text);
        Host.Step(1, 0.5);
        Assert.Equal("1234", text);
    }

    [Fact]
    public void Every_ease_arrives()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            box.LocalPosition = default;
            box.TweenLocalMove(new(10, 0, 0), 1).SetEase(ease);
            Host.Step(1, 0.3);
            // Some eases swing past their ends, so the range leaves half the distance free on
            // either side.
            Assert.InRange(box.LocalPosition.x, -5, 15);
            // Slightly more than the remaining 0.7, so that rounding can't leave the tween just
            // short of its end.
            Host.Step(1, 0.7001);
            Assert.Equal(10, box.LocalPosition.x, 3);
        }
    }

    [Theory]
    [InlineData(LoopType.Restart, 10)]
    [InlineData(LoopType.Yoyo, 0)]
    [InlineData(LoopType.Incremental, 20)]
    public void An_endless_tween_that_is_completed_ends_with_its_round(LoopType type, float end)
    {
        var tween = box.TweenLocalMove(new(10, 0), 1).SetLoops(-1, type).OnLoop(() => Steps.Add("loop")).OnComplete(() => Steps.Add("complete"));
        Host.Step(1, 1.25);
        // A quarter into the second round. That round ends at 10 when it starts over, at 0 when it
        // runs back, and at 20 when it builds on the first. The loop callback has come once, for
        // the round that ran out by itself.
        tween.Complete();
        Assert.Equal((end, true, "loop complete"), (box.LocalPosition.x, tween.IsKilled, TakeSteps()));
    }

    [Fact]
    public void A_kept_tween_can_be_completed_after_it_has_gone_back_and_from_its_own_callback()
    {
        var tween = box.TweenLocalMove(new(10, 0), 1).SetAutoKill(false);
        Host.Step(1, 0.5);
        tween.Reverse();
        Host.Step(1, 1);
        Assert.Equal(0, box.LocalPosition.x);
        // Complete goes to the far end even though the tween was last played backwards and stands
        // at its start.
        tween.Complete();
        Assert.Equal(10, box.LocalPosition.x);

        // The callbacks are added only now, so the completion above leaves no step. Killing from
        // within its own update must still report completion and end once each, without calling
        // itself again.
        tween.OnUpdate(() => tween.Kill(complete: true)).OnComplete(() => Steps.Add("complete")).OnKill(() => Steps.Add("kill")).Restart();
        Host.Step();
        Assert.Equal((10, "complete kill"), (box.LocalPosition.x, TakeSteps()));
    }

    [Fact]
    public void Back_at_its_start_a_tween_waits_and_starts_anew()
    {
        var tween = box.TweenLocalMove(new(10, 0), 1).SetDelay(1).SetAutoKill(false).OnStart(() => Steps.Add("start"));
        Host.Step(1, 1.5);
        tween.PlayBackwards();
        Host.Step(1, 0.5);
        tween.PlayForward();
        // The delay of one second counts anew after the way back: 0.75 of it is gone, so Elapsed
        // is still 0. The next 0.5 seconds make 1.25, which leaves 0.25 for the tween.
        Host.Step(1, 0.75);
        Assert.Equal((0, "start"), (tween.Elapsed, TakeSteps()));
        Host.Step(1, 0.5);
        Assert.Equal((0.25f, "start"), (tween.Elapsed, TakeSteps()));
    }

    [Theory]
    [InlineData("a long text", "ab", true, 1, "ab")]
    [InlineData("", "<b>ab</b>cd", true, 0.25, "<b>a")]
    [InlineData("", "<b>ab</b>cd", true, 0.75, "<b>ab</b>c")]
    [InlineData("", "<b>a", false, 0.5, "<b")]
    [InlineData("", "😀😀😀😀", false, 0.25, "😀")]
    public void A_text_arrives_in_whole_characters_and_tags(string start, string end, bool richText, double seconds, string shown)
    {
        var text = box.SceneObject.AddComponent<Text>();
        text.Content = start;
        // Tags take no time in rich text: "<b>ab</b>cd" has four characters to show, so a quarter
        // gives "<b>a" and three quarters "<b>ab</b>c". Without rich text the brackets count like
        // letters. Each emoji is two UTF-16 units, which must not be parted.
        text.TweenText(end, 1, richText).SetEase(Ease.Linear);
        Host.Step(1, seconds);
        Assert.Equal(shown, text.Content);
    }

    [Fact]
    public void Tweens_of_different_axes_move_one_object_together()
    {
        // Each tween writes only its own axis, so neither 99 arrives.
        box.TweenLocalMove(new(10, 99), 1).SetAxes(TweenAxes.X);
        box.TweenLocalMove(new(99, 20), 1).SetAxes(TweenAxes.Y);
        Host.Step(1, 1);
        Assert.Equal(new Vector3(10, 20), box.LocalPosition);
    }

    /// <summary>The box begins turned by 90 degrees about z, so that its x points up.</summary>
    [Theory]
    [InlineData(TurnMode.Whole, 0, 450, 0, -1, 0)]
    [InlineData(TurnMode.Shortest, 0, 450, 0, 1, 0)]
    [InlineData(TurnMode.AboutWorldAxes, 180, 0, 0, 0, 1)]
    [InlineData(TurnMode.AboutOwnAxes, 180, 0, 0, 1, 0)]
    public void Halfway_through_a_turn(TurnMode mode, float aboutX, float aboutZ, float x, float y, float z)
    {
        box.LocalEulerAngles = new(0, 0, 90);
        // Whole goes from 90 to 450 and is at 270 halfway, x pointing down. Shortest finds 450
        // equal to 90 and stays. A quarter turn about the world's x takes up to forward, while one
        // about the box's own x leaves that axis where it was.
        box.TweenRotate(new(aboutX, 0, aboutZ), 1, mode).SetEase(Ease.Linear);
        Host.Step(1, 0.5);
        AssertNear(new(x, y, z), box.Right);
    }

    [Theory]
    [InlineData(PathShape.Straight, 0.25, 0, 7.5f)]
    [InlineData(PathShape.Bezier, 0.5, -5, 7.5f)]
    [InlineData(PathShape.Smooth, 0.5, -5, 11.25f)]
    public void A_path_is_followed_at_an_even_speed(PathShape shape, double seconds, float x, float y)
    {
        var start = box.Position = new(100, 0);
        // The straight path is 30 long, so a quarter of the time is 7.5 up its first side. For
        // Bezier the first two points are handles: 10 * (3 + 3) / 8 = 7.5. The smooth curve passes
        // through all points and bulges to (9 * 10 + 9 * 10) / 16 = 11.25 between the upper two.
        box.TweenPath([new(0, 10), new(-10, 10), new(-10, 0)], 1, shape).SetRelative().SetEase(Ease.Linear);
        Host.Step(1, seconds);
        AssertNear(start + new Vector3(x, y), box.Position);
        Host.Step(1, 1);
        Assert.Equal(new Vector3(90, 0), box.Position);
    }

    [Theory]
    [InlineData(PathFacing.Forward, 0, 0, 1)]
    [InlineData(PathFacing.TopDown, 0, 1, 0)]
    [InlineData(PathFacing.Sideways, 1, 0, 0)]
    public void An_object_on_a_path_looks_ahead(PathFacing facing, float x, float y, float z)
    {
        box.TweenLocalPath([new(-4, 3)], 1, PathShape.Straight, facing);
        Host.Step();
        // The way to (-4, 3) is 5 long, so its direction is (-0.8, 0.6); x, y and z name the box's
        // own axis that must point along it.
        AssertNear(new(-0.8f, 0.6f), box.TransformDirection(new(x, y, z)));
        Assert.True(facing == PathFacing.TopDown || box.Up.y > 0);
    }

    [Fact]
    public void Each_phase_has_its_own_clock()
    {
        var shared = new TweenParameters { Ease = Ease.Linear };
        var (normal, unscaled, fixedStep, manual) = (Clock(), Clock().SetUnscaled(), Clock().SetPhase(TweenPhase.Fixed), Clock().SetPhase(TweenPhase.Manual));
        Time.TimeScale = 0.5f;
        Host.Step(1, 0.05);
        Animate.Advance(0.5f);
        // At half speed 0.05 seconds count as 0.025, which holds one fixed step of 0.02. The
        // unscaled clock sees all 0.05, and the manual one moves only by Advance.
        Assert.Equal([0.025f, 0.05f, 0.02f, 0.5f], [normal.Elapsed, unscaled.Elapsed, fixedStep.Elapsed, manual.Elapsed]);

        // Made first but reported last: the phase decides the order, not the age.
        VirtualTweens.DelayedCall(0, () => Steps.Add("late")).SetPhase(TweenPhase.Late);
        VirtualTweens.DelayedCall(0, () => Steps.Add("normal"));
        Host.Step();
        Assert.Equal("normal late", TakeSteps());

        Tween Clock() => box.TweenScale(Vector3.One * 2, 1).SetAs(shared);
    }

    [Fact]
    public void Tweens_are_steered_by_id_by_target_and_all_at_once()
    {
        Animate.AutoPlay = AutoPlay.Sequences;
        var named = VirtualTweens.Float(0, 1, 1, static _ => { }).SetId("glow");
        var sequence = Animate.Sequence().Append(box.TweenScale(Vector3.One * 2, 1)).AppendCallback(static () => { });
        Assert.Equal((false, true), (named.IsPlaying, sequence.IsPlaying));
        // The tween inside the sequence counts as a tweener too, beside the named one.
        Assert.Equal([2, 1, 1], Enum.GetValues<TweenKind>().Select(Animate.Count));

        // Null matches nothing, not even tweens without an id. A scene object also finds tweens
        // whose target is its transform.
        Assert.Equal((0, 1, 1), (Animate.Kill(null), Animate.Play("glow"), Animate.Pause(box.SceneObject)));
        Assert.Equal((true, false), (Animate.IsPlaying("glow"), Animate.IsPlaying(box)));
        named.OnKill(() => box.TweenLocalMove(Vector3.One, 1));
        // Two are ended, as the sequence takes its inner tween along. The move made by the kill
        // callback is not caught by the same sweep: it is still counted below and has not been
        // completed.
        Assert.Equal(2, Animate.KillAll(complete: true));
        Assert.Equal((2, 0, 1), (box.LocalScale.x, box.LocalPosition.x, Animate.Count(TweenKind.Tweener)));
    }

    [Theory]
    [InlineData(TweenLogging.ErrorsOnly, 0)]
    [InlineData(TweenLogging.Warnings, 1)]
    [InlineData(TweenLogging.Verbose, 2)]
    public void The_log_says_as_much_as_it_is_asked_to(TweenLogging logging, int lines)
    {
        Animate.Logging = logging;
        Assert.Equal(lines, Logged(() =>
        {
            Animate.Sequence(box).Append(null);
            EngineObject.DestroyImmediate(box.SceneObject);
            // Two frames, so that a message repeated in each would raise the count.
            Host.Step(2);
        }).Count);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        var text = "";
        Animate.Sequence().Append(box.TweenPath([new(1, 1), new(2, 0)], 0.1f, PathShape.Smooth, PathFacing.TopDown)).Join(box.TweenPunchScale(Vector3.One, 0.1f))
            .Append(box.TweenRotate(new(0, 0, 90), 0.1f).SetEase(Eases.Spring(2))).AppendCallback(static () => { }).SetLoops(-1);
        Animate.To(() => text, value => text = value, "slowly", 1000);
        // Warms up first, so that what is allocated once, on first use, is not counted. The text
        // is so slow that no new string falls due while measuring.
        Host.Step(30);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Step(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");
}
