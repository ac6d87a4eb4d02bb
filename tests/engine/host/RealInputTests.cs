/*
 * Tests a DesktopHost with input from outside the program. The first test starts a window manager
 * and then runs a script, an iterator whose steps each send xdotool commands and yield a name with
 * a condition. The FrameDrawn handler asks that condition after each frame and moves the script on
 * once it holds, so the assertions between two steps run inside the frame loop. The second test
 * fills SDL's event queue itself and lists the touches of each frame.
 */
using System.Diagnostics;
using SDL;
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>A window under a window manager, used through the X server as a user's mouse and keyboard would.</summary>
public class RealInputTests
{
    private sealed class Pad : ScriptComponent, IPointerClickHandler, IDragHandler, IEndDragHandler, IScrollHandler
    {
        public readonly List<string> Seen = [];
        /// <summary>
        /// A sum, so it doesn't matter over how many frames the wheel's steps are spread.
        /// </summary>
        public float Notches;

        public void OnPointerClick(PointerEventData e) => Seen.Add($"click {e.Position.x},{e.Position.y}");
        public void OnDrag(PointerEventData e) { }
        public void OnEndDrag(PointerEventData e) => Seen.Add($"drag {e.PressPosition.x},{e.PressPosition.y} to {e.Position.x},{e.Position.y}");
        public void OnScroll(PointerEventData e) => Notches += e.ScrollDelta;
        public override void OnPause(bool paused) => Seen.Add(paused ? "paused" : "back");
    }

    private const string Title = "real input";

    [Fact]
    public void The_window_takes_all_that_a_user_does()
    {
        Assert.SkipWhen(string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "there is no display");
        // wmctrl -m succeeds only where a window manager already runs, and there the test would
        // take over the mouse and keyboard.
        Assert.SkipWhen(Run("wmctrl -m"), "the display is somebody's desktop");
        // A window that is still flying back to its place can't be aimed at.
        var settings = Path.GetTempFileName();
        File.WriteAllText(settings, "<openbox_config><theme><animateIconify>no</animateIconify></theme></openbox_config>");
        using var manager = Process.Start(new ProcessStartInfo("openbox", ["--config-file", settings]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        try
        {
            Assert.True(Run("timeout 30 sh -c 'until wmctrl -m; do sleep 0.05; done'"), "the window manager did not start");
            using var host = new DesktopHost(Title, 180, 320);
            using var script = Use(host).GetEnumerator();
            // Done at once, so the first frame starts the script.
            var step = (What: "the start", IsDone: (Func<bool>)(() => true));
            host.FrameDrawn += () =>
            {
                if (step.IsDone() && script.MoveNext())
                    step = script.Current;
            };
            var isLate = false;
            // Ends the run after 90 seconds if a step never comes true; the name of that step then
            // goes into the message.
            using (new Timer(_ => (isLate, Application.IsQuitting) = (true, true), null, 90_000, Timeout.Infinite))
                host.Run();
            // The last step's condition is never true, so only the closing of the window can end
            // the run there in time.
            Assert.True(!isLate && step.What == "the close request", $"it went no further than {step.What}");
        }
        finally
        {
            manager.Kill();
            File.Delete(settings);
        }
    }

    /// <summary>The window's upper half takes the pointer; a field lies below. Each step names what it waits for.</summary>
    private static IEnumerable<(string, Func<bool>)> Use(DesktopHost host)
    {
        var canvas = new SceneObject("Canvas", typeof(Canvas)).Transform;
        var pad = Place<Image>(canvas, 80).SceneObject.AddComponent<Pad>();
        var field = Place<Image>(canvas, -80).SceneObject.AddComponent<InputField>();
        field.TextComponent = Place<Text>(field.Transform, 0);
        Application.TargetFrameRate = 200;
        yield return Do("the window's focus", "windowactivate --sync $w");

        // The window manager looks at each press first, and the X server drops or shifts what comes meanwhile: so one at a time.
        for (var i = 0; i < 50; i++)
            yield return Do("an instant click", $"{To(10 + i, 200)} click --delay 0 1", () => pad.Seen.Count > i);
        // Sent to the window itself, clicks pass the manager by: many in a frame, the pointer gone at once after each.
        yield return Do("a burst of clicks", string.Join(' ', Enumerable.Range(50, 50).Select(i => $"{To(10 + i, 200)} click --delay 0 --window $w 1 {To(5, 5)}")));
        // All hundred must arrive in order, each at the place where it was made, though the
        // pointer had left for the lower half right after each of the last fifty.
        Assert.Equal(Enumerable.Range(0, 100).Select(i => $"click {10 + i},200"), Take(pad));

        yield return Do("a press", $"{To(20, 300)} mousedown 1", () => Input.PointerHeld);
        // 250 lies outside the window, which is 180 wide, yet the drag must go on and end there.
        yield return Do("a drag out of the window", $"{To(60, 280)} {To(250, 260)} mouseup 1");
        Assert.Equal(["drag 20,300 to 250,260"], Take(pad));

        // Button 5 turns the wheel down and 4 up. The single turn up happens over the field, so
        // the pad counts only -3.
        yield return Do("the wheel", $"{To(90, 240)} click --repeat 3 --delay 0 5 {To(90, 20)} click --delay 0 4");
        Assert.Equal(-3, pad.Notches, 3);

        yield return Do("a press to be cancelled", $"{To(30, 200)} mousedown 1", () => Input.PointerHeld);
        // The button is released while the window is away. The lost press must give neither a
        // click nor the end of a drag.
        yield return Do("minimising", "windowminimize --sync $w; xdotool sleep 0.3 mouseup 1 windowactivate --sync $w");
        yield return Do("the first click after minimising", $"{To(40, 200)} click 1", () => pad.Seen.Count > 2);
        Assert.Equal(["paused", "back", "click 40,200"], Take(pad));

        var typed = "";
        host.FrameDrawn += () => typed += Input.TypedText;
        // The x is sent before the click that focuses the field, so it must not count as typed
        // text.
        yield return Do("a key without a field", $"key x {To(90, 80)} click 1", () => field.IsFocused);
        Assert.Equal("", typed);
        host.Clipboard = "精灵";
        // Helx, Hel, Hello; Left and Delete take the o, Home and Delete the H, which leaves ell.
        // The pasted text and the 1 follow at the end.
        yield return Do("typing", "key --delay 0 H e l x BackSpace l o Left Delete Home Delete End ctrl+v 1");
        Assert.Equal("ell精灵1", field.Text);
        // Only pressed, not released: the X server's own repeats have to empty the field.
        Assert.True(Run("xdotool keydown BackSpace"));
        yield return ("a held key's repeats", () => field.Text.Length == 0);
        yield return Do("the end of typing", "keyup BackSpace key Return");
        yield return Do("a key after it", "key x");
        // Typed text holds what the keys wrote, not the pasted part or the editing keys. Return
        // has taken the focus away, so the last x is missing too.
        Assert.Equal(("Helxlo1", false), (typed, field.IsFocused));

        // As a tiling manager does. The picture stays in the lower-left corner.
        yield return Do("a forced size", "set_window --overrideredirect 1 $w windowsize --sync $w 240 400");
        // Counted from the top of a window now 400 high, so 200 is also 200 from the bottom. To
        // would reckon with 320.
        yield return Do("a click at that size", "mousemove --window $w 50 200 click 1", () => pad.Seen.Count > 0);
        Assert.Equal(["click 50,200"], Take(pad));

        Assert.True(Run($"wmctrl -F -c '{Title}'"));
        yield return ("the close request", () => false);
    }

    /// <summary>A virtual screen has no touch screen, so these events are put into the window's queue by hand.</summary>
    [Fact]
    public void Fingers_get_the_lowest_free_numbers()
    {
        Assert.SkipWhen(string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "there is no display");
        using var host = new DesktopHost("fingers", 90, 160);
        var seen = new List<string>();
        host.FrameDrawn += () =>
        {
            seen.Add(string.Join(", ", Input.Touches.ToArray().Select(t => $"{t.FingerId} {t.Phase} {t.Position.x}:{t.Position.y}")));
            // Quits after the fourth frame, which is as many as the six events need.
            Application.IsQuitting = seen.Count == 4;
        };
        Push(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0.5f);
        Push(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72, 0.25f);
        Push(SDL_EventType.SDL_EVENT_FINGER_MOTION, 72, 0);
        Push(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 0.5f);
        Push(SDL_EventType.SDL_EVENT_FINGER_DOWN, 73, 1);
        Push(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 73, 1);
        host.Run();
        // A second event for the same finger waits for the next frame, so no phase is lost. Finger
        // 73 gets number 0, free since 71 ended. One cancelled finger cancels all that are down.
        // Heights are turned round: 0.25 from the top of 160 is 120 from the bottom.
        Assert.Equal(
            ["0 Began 45:80, 1 Began 45:120", "0 Ended 45:80, 1 Moved 45:160", "1 Stationary 45:160, 0 Began 45:0", "1 Canceled 45:160, 0 Canceled 45:0"],
            seen);

        static unsafe void Push(SDL_EventType type, ulong finger, float y)
        {
            var e = new SDL_Event { tfinger = new() { type = type, fingerID = (SDL_FingerID)finger, x = 0.5f, y = y } };
            SDL3.SDL_PushEvent(&e);
        }
    }

    private static T Place<T>(Transform parent, float y) where T : Graphic
    {
        var graphic = new SceneObject(typeof(T).Name, typeof(RectTransform)).AddComponent<T>();
        // False keeps the local values instead of the place in the world. The size set next is the
        // window's full width and half its height.
        graphic.Transform.SetParent(parent, false);
        (graphic.RectTransform.AnchoredPosition, graphic.RectTransform.SizeDelta) = (new(0, y), new(180, 160));
        return graphic;
    }

    /// <summary>
    /// xdotool counts rows from the top, the script from the bottom of the 320.
    /// </summary>
    private static string To(int x, int y) => $"mousemove --window $w {x} {320 - y}";

    private static string[] Take(Pad pad)
    {
        var seen = pad.Seen.ToArray();
        // Emptied, so each check sees only what came since the last one.
        pad.Seen.Clear();
        return seen;
    }

    /// <summary>Runs xdotool beside the frames. Events keep their order, so all have come when a last key has, but for a press that the manager still holds.</summary>
    private static (string, Func<bool>) Do(string what, string commands, Func<bool>? isDone = null)
    {
        // Not waited for: the window must go on drawing frames to receive the events. Dispose only
        // lets go of the handle.
        Process.Start("sh", ["-c", $"w=$(xdotool search --sync --onlyvisible --name '^{Title}$'); xdotool {commands}; xdotool key F12"]).Dispose();
        var hasEnded = false;
        // KeyUp holds for a single frame, so it is remembered; the step's own condition may come
        // true later.
        return (what, () => (hasEnded |= Input.KeyUp(KeyCode.F12)) && (isDone?.Invoke() ?? true));
    }

    /// <summary>
    /// Blocks until the command has ended, so no frame is drawn meanwhile. Success is an exit code
    /// of 0.
    /// </summary>
    private static bool Run(string command)
    {
        using var process = Process.Start("sh", ["-c", $"{command} >/dev/null 2>&1"]);
        process.WaitForExit();
        return process.ExitCode == 0;
    }
}
