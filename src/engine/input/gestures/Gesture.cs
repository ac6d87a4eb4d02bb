namespace Vexa;

public enum SwipeDirection
{
    Left,
    Right,
    Up,
    Down,
}

/// <summary>What a <see cref="GestureManager"/> has recognised, in pixels of the screen. It is used again: read it within the callback.</summary>
public sealed class Gesture
{
    /// <summary>The finger that made it; of two the earlier one.</summary>
    public Finger Finger { get; private set; } = null!;

    /// <summary>The other finger of a pinch or a twist, else null.</summary>
    public Finger? SecondFinger { get; private set; }

    /// <summary>Where the finger is, or the middle between the two.</summary>
    public Vector2 Position => SecondFinger is null ? Finger.Position : (Finger.Position + SecondFinger.Position) / 2;

    /// <summary>How far the position moved since the gesture was last told; the steps of a drag add up to the finger's whole way.</summary>
    public Vector2 Delta { get; private set; }

    /// <summary>Of a pinch: the fingers' distance as a multiple of the one that was last told.</summary>
    public float Scale { get; private set; }

    /// <summary>Of a twist: degrees against the clock since it was last told.</summary>
    public float Angle { get; private set; }

    /// <summary>Of a swipe: where the finger was mostly going when it left.</summary>
    public SwipeDirection Direction => Finger.Velocity switch
    {
        var v when MathF.Abs(v.x) >= MathF.Abs(v.y) => v.x < 0 ? SwipeDirection.Left : SwipeDirection.Right,
        var v => v.y < 0 ? SwipeDirection.Down : SwipeDirection.Up,
    };

    internal Gesture Of(Finger finger, Vector2 delta = default)
    {
        (Finger, SecondFinger, Delta, Scale, Angle) = (finger, null, delta, 1, 0);
        return this;
    }

    internal Gesture Of(Finger first, Finger second, float scale, float angle)
    {
        (Finger, SecondFinger, Delta, Scale, Angle) = (first, second, (first.Delta + second.Delta) / 2, scale, angle);
        return this;
    }
}
