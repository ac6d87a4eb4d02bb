/*
 * Checks the message box through real presses on its buttons, through the back key and through its
 * timed callback. Callbacks write words with Tell, which AssertTold compares, and whether a box
 * still exists is read by using it as a bool. A closed box is gone after the next frame, so a test
 * steps once before it looks.
 */
using Vexa;
using XKit.UI;
using Xunit;

namespace Tests;

public class MessageBoxTests(RunningClient client) : ScreenTest(client)
{
    private void Click(Component button)
    {
        // The button's position is in screen pixels, while Press counts from the middle of the
        // 1080 by 1920 screen.
        Vector2 place = button.Transform.Position;
        Press(place.x - 540, place.y - 960);
        Release();
    }

    [Fact]
    public void A_box_answers_its_buttons_and_closes_as_it_was_told()
    {
        var box = MessageBox.Create("?", _ => Tell("yes"), _ => Tell("no"), null, autoClose: false, listenPhoneBack: false);
        Client.Host.Step(2);
        Click(box.btnCancel);
        AssertTold("no");
        Assert.False(box.objTitle!.ActiveSelf);
        box.SetTitle("!").SetConfirmText("好").SetCancelText("");
        Assert.Equal((true, true, false), (box.objTitle.ActiveSelf, box.btnConfirm.SceneObject.ActiveSelf, box.btnCancel.SceneObject.ActiveSelf));
        Client.Host.Step();
        Click(box.btnConfirm);
        AssertTold("yes");
        // Both buttons have answered by now, and without autoClose the box still stands.
        Assert.True(box);
        box.autoClose = true;
        Click(box.btnConfirm);
        AssertTold("yes");
        Client.Host.Step();
        Assert.False(box);
    }

    [Fact]
    public void The_back_key_closes_every_box_that_listens()
    {
        var boxes = new[] { true, false, true }.Select(listens => MessageBox.Create("?", null, _ => Tell("no"), null, true, listens)).ToArray();
        Client.Host.PressKey(KeyCode.Escape);
        Client.Host.Step(2);
        Client.Host.ReleaseKey(KeyCode.Escape);
        Assert.Equal([false, true, false], boxes.Select(box => (bool)box));
        // Closing by the back key does not call the cancel handler.
        AssertTold("");
        boxes[1].Close();
        // A second Close before the frame has passed must do no harm.
        boxes[1].Close();
        Client.Host.Step();
        Assert.False(boxes[1]);
    }

    [Fact]
    public void A_box_calls_back_at_its_interval()
    {
        // The clock is first brought to twice the interval, so that the number of ticks does not
        // depend on how early in the client's life the test runs.
        while (Time.Now < 1)
            Client.Host.Step();
        var box = MessageBox.Create("?", null, null, _ => Tell("tick"), true, false).SetUpdateInterval(0.5f);
        Client.Host.Step(100);
        AssertTold("tick tick tick tick");
        box.Close();
    }
}
