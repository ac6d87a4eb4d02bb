using Vexa;
using Xunit;

namespace Tests;

public class InputTests : TestWorld
{
    private static string State() =>
        $"{(Input.PointerDown ? "down " : "")}{(Input.PointerHeld ? "held " : "")}{(Input.PointerUp ? "up " : "")}"
        + string.Join(" ", Input.Touches.ToArray().Select(t => $"{t.FingerId}:{t.Phase}"));

    [Fact]
    public void A_tap_between_two_frames_is_seen_whole()
    {
        Host.MovePointer(new(10, 20));
        Host.Press();
        Host.Release();
        Host.Press();
        var seen = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            Host.Step();
            seen.Add(State());
        }
        Assert.Equal(["down held 0:Began", "up 0:Ended", "down held 0:Began", "held 0:Stationary"], seen);
        Assert.Equal(new Vector2(10, 20), Input.PointerPosition);
    }

    [Fact]
    public void Further_fingers_are_seen_only_with_multi_touch()
    {
        Host.Press(0);
        Host.Press(1);
        Host.Step();
        Assert.Equal("down held 0:Began 1:Began", State());
        Host.Release(1);
        Host.MovePointer(new(5, 5));
        Host.Step();
        Assert.Equal("held 0:Moved 1:Ended", State());
        Input.MultiTouch = false;
        Host.Press(1);
        Host.Step();
        Assert.Equal("held 0:Stationary", State());
    }

    [Fact]
    public void Keys_wheel_and_text_last_one_frame()
    {
        Host.PressKey(KeyCode.Escape);
        Host.Scroll(-2);
        Host.TypeText("精灵");
        Host.Step();
        Assert.True(Input.KeyDown(KeyCode.Escape) && Input.KeyHeld(KeyCode.Escape));
        Assert.Equal((-0.2f, "精灵"), (Input.Wheel, Input.TypedText));
        Host.Step();
        Assert.True(!Input.KeyDown(KeyCode.Escape) && Input.KeyHeld(KeyCode.Escape));
        Assert.Equal((0, ""), (Input.Wheel, Input.TypedText));
    }
}
