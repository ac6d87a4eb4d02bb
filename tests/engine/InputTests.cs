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
    public void What_happens_between_two_frames_is_seen_in_its_order_and_at_its_place()
    {
        Host.MovePointer(new(1, 0));
        Host.Press();
        Host.MovePointer(new(2, 0));
        Host.Release();
        Host.MovePointer(new(3, 0));
        Host.Scroll(1);
        Host.MovePointer(new(4, 0));
        Host.Scroll(1);
        Host.MovePointer(new(500, 0));
        Host.TypeText("a");
        Host.PressKey(KeyCode.Backspace);
        Host.TypeText("b");
        Host.Press();
        Host.LetGo();
        Host.Release();
        var seen = new List<string>();
        for (var i = 0; i < 7; i++)
        {
            Host.Step();
            seen.Add($"{Input.PointerPosition.x} {State()}{(Input.Wheel == 0 ? "" : Input.Wheel)}{Input.TypedText}{(Input.KeyTyped(KeyCode.Backspace) ? "<" : "")}");
        }
        Assert.Equal(["1 down held 0:Began", "2 up 0:Ended", "4 0.2", "500 a<", "500 b", "500 down held 0:Began", "500 up 0:Canceled"], seen);
        Assert.False(Input.KeyHeld(KeyCode.Backspace));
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
