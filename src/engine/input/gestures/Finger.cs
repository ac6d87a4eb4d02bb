namespace Vexa;

/// <summary>A finger from its coming down to its leaving, in pixels of the screen and unscaled seconds.</summary>
public sealed class Finger
{
    /// <summary>About so many seconds of the past go into the velocity: one uneven frame neither makes a swipe nor spoils it.</summary>
    private const float VelocityMemory = 0.05f;

    internal Finger(Touch touch, SceneObject? target) => (Id, StartPosition, Position, Target) = (touch.FingerId, touch.Position, touch.Position, target);

    public int Id { get; }
    public Vector2 StartPosition { get; }
    public Vector2 Position { get; private set; }

    /// <summary>The way since the last frame.</summary>
    public Vector2 Delta { get; private set; }

    public Vector2 Velocity { get; private set; }

    /// <summary>How long it has been down.</summary>
    public float Seconds { get; private set; }

    /// <summary>The graphic or collider that it came down on, or null.</summary>
    public SceneObject? Target { get; }

    /// <summary>Still on the screen, or how it left.</summary>
    internal TouchPhase Phase { get; private set; }

    internal bool HasLeft => Phase is TouchPhase.Ended or TouchPhase.Canceled;

    /// <summary>Takes this frame's touch; a finger that is no longer reported counts as cancelled.</summary>
    internal void Follow(ReadOnlySpan<Touch> touches, float seconds)
    {
        (Phase, Delta) = (TouchPhase.Canceled, default);
        foreach (var touch in touches)
        {
            if (touch.FingerId == Id && touch.Phase != TouchPhase.Began)
                (Phase, Delta, Position) = (touch.Phase, touch.Position - Position, touch.Position);
        }
        Seconds += seconds;
        if (seconds > 0)
            Velocity = Vector2.Lerp(Velocity, Delta / seconds, seconds / (seconds + VelocityMemory));
    }
}
