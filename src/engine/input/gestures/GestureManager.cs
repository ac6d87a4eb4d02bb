using Vexa.UI;

namespace Vexa;

/// <summary>
/// Recognises what the fingers do, anywhere on the screen. One finger taps, presses long, drags and swipes; a second one ends
/// that, and the two pinch and twist. Distances are pixels, times unscaled seconds.
/// </summary>
public sealed class GestureManager : Behaviour
{
    private enum State
    {
        Idle,
        Pressed,
        LongPressed,
        Dragging,
        TwoFingers,

        /// <summary>Fingers are left over from a gesture that has ended.</summary>
        Spent,
    }

    /// <summary>Fingers that come down on a canvas are left to it.</summary>
    public bool IgnoresCanvases = true;

    /// <summary>A finger that goes farther drags; two whose distance changes by more pinch.</summary>
    public float DragDistance = 10;

    public float LongPressSeconds = 0.5f;

    /// <summary>From the end of one tap to the end of the next.</summary>
    public float DoubleTapSeconds = 0.35f;

    public float DoubleTapDistance = 40;

    /// <summary>Pixels a second with which a dragging finger has to leave.</summary>
    public float SwipeSpeed = 500;

    /// <summary>Degrees by which two fingers turn before they twist.</summary>
    public float TwistAngle = 5;

    private readonly List<Finger> fingers = [];
    private readonly List<RaycastResult> hits = [];
    private readonly Gesture gesture = new();
    private State state;
    private (double Time, Vector2 Position)? lastTap;

    // Of two fingers: what was last told, or what they began with.
    private float toldDistance;
    private float toldAngle;
    private bool pinching;
    private bool twisting;

    /// <summary>Told at once, so also for the first tap of a double one.</summary>
    public event Action<Gesture>? Tapped;

    /// <summary>Told in place of the second tap.</summary>
    public event Action<Gesture>? DoubleTapped;

    /// <summary>Told once, while the finger is still down. No tap follows, but a drag may.</summary>
    public event Action<Gesture>? LongPressed;

    public event Action<Gesture>? DragBegan;
    public event Action<Gesture>? Dragged;

    /// <summary>Follows every begin, however the drag ends.</summary>
    public event Action<Gesture>? DragEnded;

    /// <summary>Told after the end of a drag whose finger left in full motion.</summary>
    public event Action<Gesture>? Swiped;

    public event Action<Gesture>? Pinched;
    public event Action<Gesture>? Twisted;

    public int FingerCount => fingers.Count;

    /// <summary>The fingers in the order in which they came down.</summary>
    public Finger GetFinger(int index) => fingers[index];

    /// <summary>While it runs, all fingers are reported, even in a game that otherwise wants only one.</summary>
    public override void OnEnable() => Input.GestureManagers++;

    public override void OnDisable()
    {
        Input.GestureManagers--;
        var dragging = state == State.Dragging ? fingers[0] : null;
        fingers.Clear();
        (state, lastTap) = (State.Idle, null);
        if (dragging is not null)
            Tell(DragEnded, gesture.Of(dragging));
    }

    public override void Update()
    {
        foreach (var finger in fingers)
            finger.Follow(Input.Touches, Time.UnscaledDeltaTime);
        if (state is State.Pressed or State.LongPressed or State.Dragging)
            FollowOne(fingers[0]);
        else if (state == State.TwoFingers)
            FollowTwo(fingers[0], fingers[1]);
        fingers.RemoveAll(static finger => finger.HasLeft);
        if (fingers.Count == 0)
            state = State.Idle;
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began && IsActiveAndEnabled)
                Add(touch);
        }
    }

    private void Add(Touch touch)
    {
        if (IgnoresCanvases && EventSystem.IsOverCanvas(touch.Position))
            return;
        EventSystem.RaycastAll(touch.Position, hits);
        fingers.Add(new(touch, hits.Count > 0 ? hits[0].SceneObject : null));
        if (fingers.Count == 1)
        {
            state = State.Pressed;
        }
        else if (fingers.Count == 2)
        {
            var wasDragging = state == State.Dragging;
            (state, pinching, twisting) = (State.TwoFingers, false, false);
            (toldDistance, toldAngle) = Between(fingers[0], fingers[1]);
            if (wasDragging)
                Tell(DragEnded, gesture.Of(fingers[0]));
        }
    }

    // The state is set before each callback and read again after it, since the callback may switch the manager off.

    private void FollowOne(Finger finger)
    {
        var step = finger.Delta;
        if (state != State.Dragging && Vector2.Distance(finger.Position, finger.StartPosition) > DragDistance)
        {
            (state, step) = (State.Dragging, finger.Position - finger.StartPosition);
            Tell(DragBegan, gesture.Of(finger));
        }
        if (state == State.Dragging && step != default)
            Tell(Dragged, gesture.Of(finger, step));
        if (finger.HasLeft)
        {
            Lift(finger);
        }
        else if (state == State.Pressed && finger.Seconds >= LongPressSeconds)
        {
            state = State.LongPressed;
            Tell(LongPressed, gesture.Of(finger));
        }
    }

    private void Lift(Finger finger)
    {
        var (ended, meant) = (state, finger.Phase == TouchPhase.Ended);
        state = State.Spent;
        if (ended == State.Pressed && meant)
            Tap(finger);
        if (ended != State.Dragging)
            return;
        Tell(DragEnded, gesture.Of(finger));
        if (meant && IsActiveAndEnabled && finger.Velocity.Magnitude >= SwipeSpeed)
            Tell(Swiped, gesture.Of(finger));
    }

    private void Tap(Finger finger)
    {
        var isSecond = lastTap is var (time, position)
            && Time.Realtime - time <= DoubleTapSeconds && Vector2.Distance(position, finger.Position) <= DoubleTapDistance;
        lastTap = isSecond ? null : (Time.Realtime, finger.Position);
        Tell(isSecond ? DoubleTapped : Tapped, gesture.Of(finger));
    }

    private void FollowTwo(Finger first, Finger second)
    {
        if (first.HasLeft || second.HasLeft)
        {
            state = State.Spent;
            return;
        }
        var (distance, angle) = Between(first, second);
        // Two fingers on one spot have no direction, and nothing can be scaled from there.
        if (distance == 0)
            return;
        if (toldDistance == 0)
            (toldDistance, toldAngle) = (distance, angle);
        var (scale, turn) = (distance / toldDistance, MathF.IEEERemainder(angle - toldAngle, 360));
        pinching |= MathF.Abs(distance - toldDistance) > DragDistance;
        twisting |= MathF.Abs(turn) > TwistAngle;
        if (pinching && scale != 1)
        {
            toldDistance = distance;
            Tell(Pinched, gesture.Of(first, second, scale, 0));
        }
        if (twisting && turn != 0 && state == State.TwoFingers)
        {
            toldAngle = angle;
            Tell(Twisted, gesture.Of(first, second, 1, turn));
        }
    }

    private static (float Distance, float Angle) Between(Finger first, Finger second)
    {
        var line = second.Position - first.Position;
        return (line.Magnitude, float.RadiansToDegrees(MathF.Atan2(line.y, line.x)));
    }

    /// <summary>A callback that fails must not leave the fingers half followed.</summary>
    private void Tell(Action<Gesture>? callbacks, Gesture told)
    {
        if (callbacks is not null)
            Guard.Run(this, (callbacks, told), static (_, call) => call.callbacks(call.told), nameof(Tell));
    }
}
