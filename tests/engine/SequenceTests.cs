/*
 * Checks sequences of tweens on one box: where it is after a given time, and which callbacks were
 * made in which order. Walk builds the four-second sequence that most tests share; its callbacks
 * write words into Steps through Note. Long single frames stand in for many short ones, so steps
 * that are passed over must still take effect.
 */
using Vexa;
using Vexa.Tweens;
using Xunit;

namespace Tests;

public class SequenceTests : TestWorld
{
    private readonly Transform box = new SceneObject("box").Transform;

    private float X => box.LocalPosition.x;

    /// <summary>
    /// Lasts one second and is linear, so half the time is half the way and positions can be
    /// compared exactly.
    /// </summary>
    private Tween Move(float x) => box.TweenLocalMove(new(x, 0), 1).SetEase(Ease.Linear);

    private static Action Note(string word) => () => Steps.Add(word);

    /// <summary>Four seconds: to 10, a rest, to 30 while growing, and 1 further.</summary>
    private Sequence Walk() => Animate.Sequence()
        .AppendCallback(Note("first"))
        .Append(Move(10).OnComplete(Note("there")))
        .AppendInterval(1)
        .Append(Move(30)).Join(box.TweenScale(Vector3.One * 3, 1).SetEase(Ease.Linear))
        .Append(Animate.Sequence().Append(Move(1).SetRelative().OnStart(Note("inner"))))
        .AppendCallback(Note("last"))
        .InsertCallback(1.5, Note("resting"));

    [Fact]
    public void Each_step_goes_on_from_where_the_last_one_ended()
    {
        var walk = Walk().OnComplete(Note("complete"));
        Host.Step(5, 0.5);
        // At 2.5 seconds the first move and the rest are over and the second move is halfway from
        // 10 to 30, with the scale halfway from 1 to 3.
        Assert.Equal((20, 2, "first there resting"), (X, box.LocalScale.x, TakeSteps()));
        Host.Step(1, 9);
        // The relative move starts from 30, not from 0, and ends at 31.
        Assert.Equal((31, "inner last complete", true), (X, TakeSteps(), walk.IsKilled));
        Assert.Equal(0, Animate.Count(TweenKind.Tweener));
    }

    [Theory]
    [InlineData(LoopType.Restart, 5, "first there resting inner last first there resting inner last first")]
    [InlineData(LoopType.Yoyo, 5, "first there resting inner last first")]
    public void One_long_frame_leaves_out_no_call(LoopType type, float x, string calls)
    {
        // 8.5 seconds are two rounds and half a second of the third. In both modes the box is at
        // 5; with Yoyo the second round runs backwards and makes no calls.
        Walk().SetLoops(-1, type);
        Host.Step(1, 8.5);
        Assert.Equal((x, 1, calls), (X, box.LocalScale.x, TakeSteps()));
    }

    [Fact]
    public void Jumps_and_the_way_back_are_silent_and_restore_the_start()
    {
        // Keeps the sequence alive at its end, so it can be played back and restarted below.
        var walk = Walk().SetAutoKill(false);
        walk.Goto(3.5f);
        Assert.Equal(30.5f, X);
        walk.PlayBackwards();
        Host.Step(1, 1);
        Assert.Equal(20, X);
        Host.Step(1, 9);
        // Going back past the start leaves the box as it was before the sequence, and no word has
        // been written by the jump or the way back.
        Assert.Equal((0, 1, ""), (X, box.LocalScale.x, TakeSteps()));
        walk.Restart();
        walk.Complete();
        Assert.Equal((31, "first there resting inner last"), (X, TakeSteps()));
    }

    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 0)]
    public void A_call_may_kill_or_restart_its_sequence(bool kills, float x)
    {
        var sequence = Animate.Sequence();
        // The callback comes at 1 second of a 5-second frame. After a kill the box stays at 10;
        // after a restart it is back at 0, and the rest of the frame is not used up.
        sequence.Append(Move(10)).AppendCallback(kills ? () => sequence.Kill() : sequence.Restart).Append(Move(20)).OnComplete(Note("complete"));
        Host.Step(1, 5);
        Assert.Equal((x, !kills, ""), (X, sequence.IsPlaying, TakeSteps()));
    }

    [Fact]
    public void Steps_of_a_destroyed_object_drop_out_and_take_an_endless_sequence_along()
    {
        Animate.Sequence().Append(Move(10)).AppendCallback(Note("goes on"));
        var endless = Animate.Sequence().Append(Move(10)).AppendCallback(Note("for ever")).SetLoops(-1);
        EngineObject.DestroyImmediate(box.SceneObject);
        Host.Step(3, 1);
        // The ordinary sequence loses its move but still makes its call. The endless one is killed
        // without a call, as it could otherwise repeat for ever.
        Assert.Equal(("goes on", true), (TakeSteps(), endless.IsKilled));
    }
}
