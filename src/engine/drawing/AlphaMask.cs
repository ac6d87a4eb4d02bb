namespace Vexa;

/// <summary>A rectangle that fades each pixel drawn through it, whatever that one's shader.</summary>
public sealed class AlphaMask
{
    /// <summary>A further one around it, which fades as well.</summary>
    public AlphaMask? Outer { get; internal set; }

    /// <summary>These take a point (x, y, 1) of the screen into the rectangle, which goes from 0 to 1.</summary>
    public (Vector3 Across, Vector3 Up) Axes { get; internal set; }

    /// <summary>How far the fade reaches in from the edges, as shares of width and height.</summary>
    public Vector2 Softness { get; internal set; }

    /// <summary>Its opacity is laid over the rectangle.</summary>
    public Texture Texture { get; internal set; } = Texture.White;

    /// <summary>The part of the texture, in its coordinates.</summary>
    public Rect Part { get; internal set; }
}
