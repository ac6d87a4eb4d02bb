namespace Vexa;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled,
}

/// <summary>A finger on the screen, as it is in this frame. The left mouse button is finger 0.</summary>
public struct Touch
{
    public int FingerId;

    /// <summary>Pixels from the lower-left corner of the screen.</summary>
    public Vector2 Position;

    public TouchPhase Phase;

    public readonly bool IsOver => Phase is TouchPhase.Ended or TouchPhase.Canceled;
}
