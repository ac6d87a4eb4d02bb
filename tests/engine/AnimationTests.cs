/*
 * Checks how keyed clips, the events in them, animators with named states and tweens change a
 * scene object as time passes. xUnit makes a new instance for each case, so every test starts with
 * a fresh root that holds the player and has a child called picture. A test writes its clip as
 * text, starts it, moves the clock with Host.Step(frames, seconds per frame) and compares what the
 * objects then show. Event handlers write into Steps, which TakeSteps gives back as one string.
 */
using Vexa;
using Vexa.Tweens;
using Vexa.UI;
using Xunit;

namespace Tests;

public class AnimationTests : TestWorld
{
    private readonly SceneObject root = new("root", typeof(RectTransform), typeof(Animation));
    private readonly Image picture;

    public AnimationTests()
    {
        picture = new SceneObject("picture", typeof(Image)).GetComponent<Image>()!;
        // Clips address this child by its name, so it has to hang below the object that carries
        // the player; a line without a name, such as at.x, moves the root itself.
        picture.Transform.SetParent(root.Transform, false);
    }

    private Animation Player => root.GetComponent<Animation>()!;

    [Fact]
    public void A_clip_moves_what_it_names_and_stops_at_its_end()
    {
        Player.AddClip(new("""
            at.x: linear 0:0, 1:100
            picture alpha: linear 0:1, 1:0
            picture active: 0:1, 0.75:0
            """), "out");
        Assert.False(Player.Play("in"));
        Player.Play("out");
        Host.Step(1, 0.5);
        // Half way the linear keys give 50 and 0.5, while the switch keyed at 0.75 has not been
        // reached.
        Assert.Equal((50, 0.5f, true), (root.Transform.LocalPosition.x, picture.Color.a, picture.SceneObject.ActiveSelf));
        Host.Step(1, 0.7);
        // The clock is now at 1.2, past the last key, so values rest on their last keys. The alpha
        // reaches 0 although the picture was switched off in the same step.
        Assert.Equal((100, 0, false, false), (root.Transform.LocalPosition.x, picture.Color.a, picture.SceneObject.ActiveSelf, Player.IsPlaying));

        // Play goes on from the time set in the state: from 1 at speed -2, a step of 0.25 arrives
        // at 0.5, and the next one passes 0, where the clip stops.
        var state = Player.GetState("out")!;
        (state.Speed, state.NormalizedTime) = (-2, 1);
        Player.Play("out");
        Host.Step(1, 0.25);
        Assert.Equal((50, 0.5f), (root.Transform.LocalPosition.x, state.NormalizedTime));
        Host.Step(1, 0.5);
        Assert.Equal((0, false), (root.Transform.LocalPosition.x, Player.IsPlaying));
    }

    /// <summary>
    /// All cases stop the clock at 1.25 of a clip of length 1: Loop starts over and is at 0.25,
    /// PingPong has turned round and is at 0.75, and both others hold 100, but only ClampForever
    /// still counts as playing.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Loop, 1.25, 25, true)]
    [InlineData(WrapMode.PingPong, 1.25, 75, true)]
    [InlineData(WrapMode.ClampForever, 1.25, 100, true)]
    [InlineData(WrapMode.Default, 1.25, 100, false)]
    public void Beyond_its_end_a_clip_wraps(WrapMode mode, double seconds, float expected, bool goesOn)
    {
        Player.WrapMode = mode;
        Player.AddClip(new("at.x: linear 0:0, 1:100"), "a");
        Player.Play("a");
        Host.Step(1, seconds);
        Assert.Equal((expected, goesOn), (root.Transform.LocalPosition.x, Player.IsPlaying));
    }

    [Fact]
    public void A_looping_clip_goes_on_without_what_has_been_destroyed()
    {
        Player.AddClip(new("wrap: loop\npicture at.y: 0:0, 1:1\npicture alpha: 0:1, 1:0\npicture active: 0:1\nat.x: linear 0:0, 1:100"), "a");
        Player.Play("a");
        Host.Step(1, 0.25);
        // The clip is bound to the picture by now, so the next step meets three tracks whose
        // target is gone and must still move the root.
        EngineObject.DestroyImmediate(picture.SceneObject);
        Host.Step(1, 0.25);
        Assert.Equal(50, root.Transform.LocalPosition.x);
    }

    public sealed class Listener : ScriptComponent
    {
        public Action? Then;

        public void OnEvent(int i)
        {
            // The step is noted before Then runs, so it counts even if Then destroys this object.
            Steps.Add($"{i}");
            Then?.Invoke();
        }
    }

    /// <summary>
    /// Each case runs 2.25 seconds over a clip of length 1. Looping forwards from 0 passes events
    /// at 0, 0.5, 1, again 1 (as the new 0), 1.5, 2 and 2, hence seven calls. Looping backwards
    /// from 0 begins with the event at the end, not with the one at 0.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Once, 0, 1, "1 2 3")]
    [InlineData(WrapMode.Once, 0, 0, "")]
    [InlineData(WrapMode.Once, 1, -1, "3 2 1")]
    [InlineData(WrapMode.ClampForever, 0.25f, 1, "2 3")]
    [InlineData(WrapMode.Loop, 0, 1, "1 2 3 1 2 3 1")]
    [InlineData(WrapMode.Loop, 0, -1, "3 2 1 3 2 1 3")]
    [InlineData(WrapMode.PingPong, 0, 1, "1 2 3 2 1")]
    public void Events_are_called_once_each_time_they_are_passed(WrapMode mode, float start, float speed, string expected)
    {
        root.AddComponent<Listener>();
        // The same stretch is cut into 1, 2 or 9 frames, because the calls must not depend on how
        // many events or turns fall into one frame.
        foreach (var frames in (int[])[1, 2, 9])
        {
            // The events are written out of order on purpose of the check: they have to be called
            // by time.
            Player.AddClip(new("events: 0:OnEvent(1), 1:OnEvent(3), 0.5:OnEvent(2)"), "a");
            var state = Player.GetState("a")!;
            (state.WrapMode, state.Time, state.Speed) = (mode, start, speed);
            Player.Play("a");
            Host.Step(frames, 2.25 / frames);
            Assert.Equal(expected, TakeSteps());
        }
    }

    [Fact]
    public void An_event_may_play_its_clip_again_or_destroy_its_object()
    {
        var listener = root.AddComponent<Listener>();
        Player.AddClip(new("events: 0.5:OnEvent(1), 1:OnEvent(2)"), "a");
        Player.Play("a");
        listener.Then = () => Player.Play("a");
        Host.Step(3, 0.625);
        // Playing the clip in mid-run does not restart it, or 2 would never come. Playing it from
        // the event at its end does, so the third frame reaches 0.625 and calls 1 again.
        Assert.Equal("1 2 1", TakeSteps());
        Player.Stop();
        Player.Play("a");
        listener.Then = () => EngineObject.DestroyImmediate(root);
        // One frame of a second spans both events; the first destroys the root, so the second must
        // not be called.
        Host.Step(2, 1);
        Assert.Equal("1", TakeSteps());
    }

    [Fact]
    public void An_animator_begins_with_its_first_state_whenever_it_is_switched_on()
    {
        AnimationClip Find(string path) => new($"scale: linear 0:{(path == "big" ? 2 : 1)}, 1:{(path == "big" ? 3 : 1)}") { Name = path };
        // Each line of the controller maps a state to a clip path, which the reader resolves
        // through Find: big grows from 2 to 3, small stays at 1.
        var controller = (AnimatorController)AssetReader.Read("a.controller", "start: big\nrest: small"u8.ToArray(), typeof(AnimatorController), (path, _) => Find(path))!;
        Assert.Equal(["big", "small"], controller.Clips.Select(c => c.Name));
        var animator = root.AddComponent<Animator>();
        animator.Controller = controller;
        Host.Step(1, 0.5);
        Assert.Equal(2.5f, root.Transform.LocalScale.x);
        Assert.True(animator.Play("rest", 1));
        Host.Step();
        Assert.Equal((1, "rest"), (root.Transform.LocalScale.x, animator.CurrentState));
        root.SetActive(false);
        root.SetActive(true);
        // 2.5 again shows that both the state and its time went back to the beginning.
        Host.Step(1, 0.5);
        Assert.Equal(2.5f, root.Transform.LocalScale.x);
        animator.Controller = null;
        Assert.False(animator.Play("rest"));
    }

    [Fact]
    public void A_tween_set_up_on_a_template_can_be_played_both_ways()
    {
        var tween = root.AddComponent<TweenAnimation>();
        (tween.Value, tween.EndValue, tween.From, tween.Duration, tween.Delay) = (TweenAnimation.Kind.Move, new(100, 0), true, 1, 0.5f);
        (tween.Ease, tween.AutoPlay, tween.AutoKill) = (Ease.Linear, false, false);
        tween.Prepare();
        // Prepare alone puts the object at 100, as the tween runs from its value, and without
        // AutoPlay ten frames leave it there.
        Host.Step(10);
        float X() => root.Transform.LocalPosition.x;
        Assert.Equal(100, X());
        // The second round works only because AutoKill is off and the tween outlives its first
        // run. Restart includes the delay: 0.5 seconds at 100, then 0.5 seconds down to 50; 0.25
        // seconds backwards give 75.
        for (var round = 0; round < 2; round++)
        {
            tween.Tween!.Restart();
            Host.Step(1, 0.5);
            Assert.Equal(100, X());
            Host.Step(1, 0.5);
            Assert.Equal(50, X());
            tween.Tween!.PlayBackwards();
            Host.Step(1, 0.25);
            Assert.Equal(75, X());
        }
    }
}
