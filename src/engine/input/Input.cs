using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>
/// What pointer, fingers and keys do in this frame. It stands still from one frame's start to the next. Events are taken in
/// their order, and one that would hide an earlier one of the same frame waits for the next: none is lost, however short, and
/// a press, a release or a turn of the wheel is seen where it happened.
/// </summary>
public static class Input
{
    private enum Kind
    {
        Move,
        Press,
        Release,
        Scroll,
        KeyPress,
        KeyRepeat,
        KeyRelease,
        Text,
        LetGo,
    }

    private readonly record struct Event(Kind Kind, int Finger = 0, Vector2 Position = default, KeyCode Key = default, float Notches = 0, string Text = "");

    /// <summary>Pixels that the pointer may stray in a frame in which the wheel turned; a hand that scrolls is never still.</summary>
    private const float WheelSlack = 16;

    private static readonly Queue<Event> events = new();
    private static readonly List<Touch> touches = [];

    /// <summary>Where each finger was last; a press does not say where it is.</summary>
    private static readonly Dictionary<int, Vector2> positions = [];

    private static readonly HashSet<KeyCode> heldKeys = [];
    private static readonly HashSet<KeyCode> pressedKeys = [];
    private static readonly HashSet<KeyCode> releasedKeys = [];
    private static Vector2 wheelPosition;

    /// <summary>The one key that was struck or repeated in this frame; Shift and its like don't count.</summary>
    private static KeyCode stroke;

    /// <summary>The pointer went down in this frame: the left mouse button or the first finger.</summary>
    public static bool PointerDown { get; private set; }

    /// <summary>The pointer is down, also in the frame in which it went down.</summary>
    public static bool PointerHeld { get; private set; }

    public static bool PointerUp { get; private set; }

    /// <summary>The pointer is up since it was taken away, as by minimising the window: that is no click.</summary>
    public static bool PointerCanceled { get; private set; }

    /// <summary>Pixels from the lower-left corner of the screen.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>How far the wheel turned: 0.1 a notch, positive away from the user.</summary>
    public static float Wheel { get; private set; }

    /// <summary>All fingers on the screen, those that left in this frame included.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(touches);

    public static int TouchCount => touches.Count;

    public static Touch GetTouch(int index) => touches[index];

    /// <summary>Off: while one finger is on the screen, others are not seen. It is on as long as gestures are recognised.</summary>
    public static bool MultiTouch { get => field || GestureManagers > 0; set; } = true;

    /// <summary>How many are running.</summary>
    internal static int GestureManagers { get; set; }

    /// <summary>The key went down in this frame.</summary>
    public static bool KeyDown(KeyCode key) => pressedKeys.Contains(key);

    public static bool KeyHeld(KeyCode key) => heldKeys.Contains(key);

    public static bool KeyUp(KeyCode key) => releasedKeys.Contains(key);

    /// <summary>The key went down or, being held, repeats itself: for editing text.</summary>
    public static bool KeyTyped(KeyCode key) => key != KeyCode.None && key == stroke;

    /// <summary>The characters typed in this frame; they came before a key that <see cref="KeyTyped"/> tells of.</summary>
    public static string TypedText { get; private set; } = "";

    internal static void Move(int finger, Vector2 position) => events.Enqueue(new(Kind.Move, finger, position));
    internal static void Press(int finger) => events.Enqueue(new(Kind.Press, finger));
    internal static void Release(int finger) => events.Enqueue(new(Kind.Release, finger));
    internal static void Scroll(float notches) => events.Enqueue(new(Kind.Scroll, Notches: notches));
    internal static void PressKey(KeyCode key) => events.Enqueue(new(Kind.KeyPress, Key: key));
    internal static void RepeatKey(KeyCode key) => events.Enqueue(new(Kind.KeyRepeat, Key: key));
    internal static void ReleaseKey(KeyCode key) => events.Enqueue(new(Kind.KeyRelease, Key: key));
    internal static void Type(string text) => events.Enqueue(new(Kind.Text, Text: text));

    /// <summary>Lifts everything that is held, when the user turned to something else.</summary>
    internal static void LetGo() => events.Enqueue(new(Kind.LetGo));

    /// <summary>Takes what happened since the last frame. A tap that began and ended between two frames takes two.</summary>
    internal static void Advance()
    {
        PointerDown = PointerUp = PointerCanceled = false;
        (Wheel, TypedText, stroke) = (0, "", KeyCode.None);
        pressedKeys.Clear();
        releasedKeys.Clear();
        touches.RemoveAll(static touch => touch.IsOver);
        foreach (ref var touch in CollectionsMarshal.AsSpan(touches))
            touch.Phase = TouchPhase.Stationary;
        while (events.TryPeek(out var next) && !MustWait(next))
            Apply(events.Dequeue());
    }

    private static bool MustWait(in Event e)
    {
        TouchPhase? phase = IndexOf(e.Finger) is >= 0 and var index ? touches[index].Phase : null;
        var isOver = phase is TouchPhase.Ended or TouchPhase.Canceled;
        return e.Kind switch
        {
            Kind.Move => (phase == TouchPhase.Began || isOver) && e.Position != positions.GetValueOrDefault(e.Finger)
                || Wheel != 0 && e.Finger == 0 && Vector2.Distance(e.Position, wheelPosition) > WheelSlack,
            // A press may take the focus from the field that the keys were meant for.
            Kind.Press => isOver || !MultiTouch && touches is [{ IsOver: true }] || stroke != KeyCode.None || TypedText.Length > 0,
            Kind.Release => phase == TouchPhase.Began,
            Kind.KeyPress => stroke != KeyCode.None || releasedKeys.Contains(e.Key),
            // Repeats that slow frames can't keep up with count once, or the key would go on after it was let go.
            Kind.KeyRepeat => stroke != KeyCode.None && stroke != e.Key,
            Kind.KeyRelease => stroke != KeyCode.None || pressedKeys.Contains(e.Key),
            // These keys edit, and what is typed after them must find the text edited.
            Kind.Text => stroke is >= KeyCode.Return and <= KeyCode.End or KeyCode.KeypadEnter,
            Kind.LetGo => pressedKeys.Count > 0 || touches.Exists(static touch => touch.Phase == TouchPhase.Began),
            _ => false,
        };
    }

    private static void Apply(in Event e)
    {
        switch (e.Kind)
        {
            case Kind.Move:
                MoveFinger(e.Finger, e.Position);
                break;
            case Kind.Press when IndexOf(e.Finger) < 0 && (MultiTouch || touches.Count == 0):
                touches.Add(new() { FingerId = e.Finger, Position = positions.GetValueOrDefault(e.Finger), Phase = TouchPhase.Began });
                if (e.Finger == 0)
                    PointerDown = PointerHeld = true;
                break;
            case Kind.Release when IndexOf(e.Finger) is >= 0 and var index:
                Lift(index, TouchPhase.Ended);
                break;
            case Kind.Scroll:
                if (Wheel == 0)
                    wheelPosition = PointerPosition;
                Wheel += e.Notches * 0.1f;
                break;
            case Kind.KeyPress when heldKeys.Add(e.Key):
                pressedKeys.Add(e.Key);
                Strike(e.Key);
                break;
            case Kind.KeyRepeat:
                Strike(e.Key);
                break;
            case Kind.KeyRelease when heldKeys.Remove(e.Key):
                releasedKeys.Add(e.Key);
                break;
            case Kind.Text:
                TypedText += e.Text;
                break;
            case Kind.LetGo:
                for (var i = 0; i < touches.Count; i++)
                    Lift(i, TouchPhase.Canceled);
                releasedKeys.UnionWith(heldKeys);
                heldKeys.Clear();
                break;
        }
    }

    private static void Strike(KeyCode key)
    {
        if (key is < KeyCode.LeftShift or > KeyCode.RightSuper)
            stroke = key;
    }

    private static void MoveFinger(int finger, Vector2 position)
    {
        positions[finger] = position;
        if (finger == 0)
            PointerPosition = position;
        if (IndexOf(finger) is not (>= 0 and var index) || touches[index].Position == position)
            return;
        touches[index] = touches[index] with { Position = position, Phase = TouchPhase.Moved };
    }

    private static void Lift(int index, TouchPhase how)
    {
        if (touches[index].IsOver)
            return;
        touches[index] = touches[index] with { Phase = how };
        if (touches[index].FingerId == 0)
            (PointerUp, PointerHeld, PointerCanceled) = (true, false, how == TouchPhase.Canceled);
    }

    private static int IndexOf(int finger)
    {
        var index = touches.Count - 1;
        while (index >= 0 && touches[index].FingerId != finger)
            index--;
        return index;
    }

    internal static void Reset()
    {
        events.Clear();
        heldKeys.Clear();
        touches.Clear();
        positions.Clear();
        Advance();
        (PointerHeld, PointerPosition, MultiTouch, GestureManagers) = (false, default, true, 0);
    }
}
