using System.Runtime.InteropServices;
using System.Text;

namespace Vexa;

/// <summary>What pointer, fingers and keys do in this frame. It stands still from one frame's start to the next.</summary>
public static class Input
{
    private enum Kind
    {
        Move,
        Press,
        Release,
        Cancel,
        KeyPress,
        KeyRepeat,
        KeyRelease,
    }

    private readonly record struct Event(Kind Kind, int Code, Vector2 Position = default);

    private static readonly Queue<Event> events = new();
    private static readonly List<Touch> touches = [];

    /// <summary>Where each finger was last; a press does not say where it is.</summary>
    private static readonly Dictionary<int, Vector2> positions = [];

    private static readonly HashSet<KeyCode> heldKeys = [];
    private static readonly HashSet<KeyCode> pressedKeys = [];
    private static readonly HashSet<KeyCode> repeatedKeys = [];
    private static readonly HashSet<KeyCode> releasedKeys = [];
    private static readonly StringBuilder nextText = new();
    private static float nextWheel;

    /// <summary>The pointer went down in this frame: the left mouse button or the first finger.</summary>
    public static bool PointerDown { get; private set; }

    /// <summary>The pointer is down, also in the frame in which it went down.</summary>
    public static bool PointerHeld { get; private set; }

    public static bool PointerUp { get; private set; }

    /// <summary>Pixels from the lower-left corner of the screen.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>How far the wheel turned: 0.1 a notch, positive away from the user.</summary>
    public static float Wheel { get; private set; }

    /// <summary>All fingers on the screen, those that left in this frame included.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(touches);

    public static int TouchCount => touches.Count;

    public static Touch GetTouch(int index) => touches[index];

    /// <summary>Off: while one finger is on the screen, others are not seen.</summary>
    public static bool MultiTouch { get; set; } = true;

    /// <summary>The key went down in this frame.</summary>
    public static bool KeyDown(KeyCode key) => pressedKeys.Contains(key);

    public static bool KeyHeld(KeyCode key) => heldKeys.Contains(key);

    public static bool KeyUp(KeyCode key) => releasedKeys.Contains(key);

    /// <summary>The key went down or, being held, repeats itself: for editing text.</summary>
    public static bool KeyTyped(KeyCode key) => KeyDown(key) || repeatedKeys.Contains(key);

    /// <summary>The characters typed since the last frame.</summary>
    public static string TypedText { get; private set; } = "";

    internal static void Move(int finger, Vector2 position) => events.Enqueue(new(Kind.Move, finger, position));
    internal static void Press(int finger) => events.Enqueue(new(Kind.Press, finger));
    internal static void Release(int finger) => events.Enqueue(new(Kind.Release, finger));
    internal static void PressKey(KeyCode key) => events.Enqueue(new(Kind.KeyPress, (int)key));
    internal static void RepeatKey(KeyCode key) => events.Enqueue(new(Kind.KeyRepeat, (int)key));
    internal static void ReleaseKey(KeyCode key) => events.Enqueue(new(Kind.KeyRelease, (int)key));
    internal static void Scroll(float notches) => nextWheel += notches * 0.1f;
    internal static void Type(string text) => nextText.Append(text);

    /// <summary>Lifts everything that is held, when the user turned to something else.</summary>
    internal static void LetGo()
    {
        foreach (var touch in touches)
            events.Enqueue(new(Kind.Cancel, touch.FingerId));
        foreach (var key in heldKeys)
            ReleaseKey(key);
    }

    /// <summary>Takes what happened since the last frame. A tap that began and ended between two frames takes two.</summary>
    internal static void Advance()
    {
        PointerDown = PointerUp = false;
        (Wheel, nextWheel) = (nextWheel, 0);
        TypedText = nextText.Length == 0 ? "" : nextText.ToString();
        nextText.Clear();
        pressedKeys.Clear();
        repeatedKeys.Clear();
        releasedKeys.Clear();
        touches.RemoveAll(static touch => touch.IsOver);
        foreach (ref var touch in CollectionsMarshal.AsSpan(touches))
            touch.Phase = TouchPhase.Stationary;
        while (events.TryPeek(out var next) && Apply(next))
            events.Dequeue();
    }

    /// <summary>False when the event has to wait, since its finger or key has begun something in this frame already.</summary>
    private static bool Apply(Event e)
    {
        var key = (KeyCode)e.Code;
        switch (e.Kind)
        {
            case Kind.KeyPress:
                if (releasedKeys.Contains(key))
                    return false;
                if (heldKeys.Add(key))
                    pressedKeys.Add(key);
                return true;
            case Kind.KeyRepeat:
                repeatedKeys.Add(key);
                return true;
            case Kind.KeyRelease:
                if (pressedKeys.Contains(key))
                    return false;
                if (heldKeys.Remove(key))
                    releasedKeys.Add(key);
                return true;
            default:
                return ApplyToFinger(e);
        }
    }

    private static bool ApplyToFinger(Event e)
    {
        var index = touches.Count - 1;
        while (index >= 0 && touches[index].FingerId != e.Code)
            index--;
        if (index >= 0 && touches[index].IsOver)
            return false;
        switch (e.Kind)
        {
            case Kind.Press:
                if (index >= 0 || !MultiTouch && touches.Count > 0)
                    return true;
                touches.Add(new() { FingerId = e.Code, Position = positions.GetValueOrDefault(e.Code), Phase = TouchPhase.Began });
                if (e.Code == 0)
                    PointerDown = PointerHeld = true;
                return true;
            case Kind.Move:
                positions[e.Code] = e.Position;
                if (e.Code == 0)
                    PointerPosition = e.Position;
                if (index < 0)
                    return true;
                ref var moved = ref CollectionsMarshal.AsSpan(touches)[index];
                if (moved.Phase == TouchPhase.Stationary && moved.Position != e.Position)
                    moved.Phase = TouchPhase.Moved;
                moved.Position = e.Position;
                return true;
            default:
                if (index < 0)
                    return true;
                ref var ended = ref CollectionsMarshal.AsSpan(touches)[index];
                if (ended.Phase == TouchPhase.Began)
                    return false;
                ended.Phase = e.Kind == Kind.Cancel ? TouchPhase.Canceled : TouchPhase.Ended;
                if (e.Code == 0)
                {
                    PointerUp = true;
                    PointerHeld = false;
                }
                return true;
        }
    }

    internal static void Reset()
    {
        events.Clear();
        heldKeys.Clear();
        touches.Clear();
        positions.Clear();
        Advance();
        (PointerHeld, PointerPosition, MultiTouch) = (false, default, true);
    }
}
