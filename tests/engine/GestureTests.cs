using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class GestureTests : TestWorld
{
    private readonly GestureManager manager;

    public GestureTests()
    {
        Input.MultiTouch = false;
        manager = new SceneObject("gestures").AddComponent<GestureManager>();
        manager.Tapped += _ => Steps.Add("tap");
        manager.DoubleTapped += _ => Steps.Add("double");
        manager.LongPressed += _ => Steps.Add("long");
        manager.DragBegan += _ => Steps.Add("begin");
        manager.Dragged += gesture => Steps.Add($"{gesture.Delta.x},{gesture.Delta.y}");
        manager.DragEnded += _ => Steps.Add("end");
        manager.Swiped += gesture => Steps.Add(gesture.Direction.ToString());
        manager.Pinched += gesture => Steps.Add($"x{gesture.Scale:0.##}");
        manager.Twisted += gesture => Steps.Add($"{gesture.Angle:0}°");
    }

    /// <summary>A frame for each step: "down X Y", "to X Y", "up", with "2" in front for the second finger; "wait FRAMES".</summary>
    private void Play(string steps)
    {
        foreach (var step in steps.Split(", "))
        {
            var finger = step[0] == '2' ? 1 : 0;
            var words = step[finger..].Split(' ');
            if (words is [_, var x, var y])
                Host.MovePointer(new(500 + int.Parse(x), 500 + int.Parse(y)), finger);
            if (words[0] == "down")
                Host.Press(finger);
            if (words[0] == "up")
                Host.Release(finger);
            if (words[0] == "cancel")
                Input.LetGo();
            Host.Step(words is ["wait", var frames] ? int.Parse(frames) : 1);
        }
    }

    [Theory]
    [InlineData("down 0 0, to 6 0, up", "tap")]
    [InlineData("down 0 0, up, down 9 9, up, down 0 0, up", "tap double tap")]
    [InlineData("down 0 0, up, wait 30, down 0 0, up, down 99 0, up", "tap tap tap")]
    [InlineData("down 0 0, wait 90, up", "long")]
    [InlineData("down 0 0, wait 40, to 0 12, wait 9, up", "long begin 0,12 end")]
    [InlineData("down 0 0, to 6 0, to 12 0, to 14 1, wait 60, up", "begin 12,0 2,1 end")]
    [InlineData("down 0 0, to -40 10, to -80 10, up", "begin -40,10 -40,0 end Left")]
    [InlineData("down 0 0, to 200 0, wait 30, to 200 90, up", "begin 200,0 0,90 end Up")]
    [InlineData("down 0 0, to 90 0, cancel, down 0 0, cancel", "begin 90,0 end")]
    [InlineData("down 0 0, 2down 100 0, 2to 105 0, 2to 200 0, 2to 198 0, 2to 99 0, up, 2up", "x2 x0.99 x0.5")]
    [InlineData("down 0 0, 2down -100 3, 2to -100 -3, 2to 0 -100, 2up, up", "92°")]
    [InlineData("down 0 0, to 20 0, 2down 120 0, 2up, to 90 0, wait 60, up, down 0 0, up", "begin 20,0 end tap")]
    [InlineData("down 0 0, 2down 0 0, 2to 50 0, 2to 100 0, 2to 0 0", "x2")]
    public void Fingers_make_gestures(string steps, string expected)
    {
        Play(steps);
        Assert.Equal(expected, TakeSteps());
    }

    [Fact]
    public void Two_taps_between_two_frames_are_a_double_one()
    {
        foreach (var step in new[] { Host.Press, Host.Release, Host.Press, Host.Release })
            step(0);
        Host.Step(4);
        Assert.Equal("tap double", TakeSteps());
    }

    [Fact]
    public void A_manager_that_is_switched_off_ends_its_drag_and_leaves_the_input_as_it_was()
    {
        var other = new SceneObject("other").AddComponent<GestureManager>();
        manager.DragBegan += _ => manager.Enabled = false;
        Play("down 0 0, to 50 0");
        Assert.True(Input.MultiTouch);
        other.Enabled = false;
        Assert.False(Input.MultiTouch);
        manager.Enabled = true;
        Play("to 99 0, up, down 0 0, up");
        Assert.Equal("begin end tap", TakeSteps());
    }

    [Fact]
    public void Fingers_on_a_canvas_are_left_to_it_unless_they_are_wanted()
    {
        var image = new SceneObject("cover", typeof(Image));
        image.Transform.SetParent(new SceneObject("canvas", typeof(Canvas)).Transform, false);
        manager.Tapped += gesture => Steps.Add(gesture.Finger.Target!.Name);
        Play("wait 1, down 40 460, up");
        manager.IgnoresCanvases = false;
        Play("down 40 460, up");
        Assert.Equal("tap cover", TakeSteps());
    }
}
