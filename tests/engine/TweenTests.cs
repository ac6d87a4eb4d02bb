using Vexa;
using Vexa.Tweens;
using Xunit;

namespace Tests;

public class TweenTests : TestWorld
{
    private readonly Transform box = new SceneObject("box").Transform;

    [Fact]
    public void A_tween_goes_from_its_start_to_its_end_and_reports()
    {
        box.LocalPosition = new(10, 0, 0);
        box.TweenMove(new(5, 0, 0), 1).SetRelative().SetEase(Ease.Linear)
            .OnComplete(() => Steps.Add("complete")).OnKill(() => Steps.Add("kill"));
        box.LocalPosition = default;
        Host.Step(1, 0.5);
        Assert.Equal(12.5f, box.LocalPosition.x);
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
        EngineObject.DestroyImmediate(gone);
        box.TweenScale(Vector3.Zero, 1);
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
            Assert.InRange(box.LocalPosition.x, -5, 15);
            Host.Step(1, 0.7001);
            Assert.Equal(10, box.LocalPosition.x, 3);
        }
    }
}
