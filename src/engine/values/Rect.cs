/*
 * Describes an area by corner and size, works out its far edges and centre on demand, and tests it
 * against points and other areas.
 */
namespace Vexa;

/// <summary>A rectangle by its lower-left corner and its size.</summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float x = x;
    public float y = y;
    public float width = width;
    public float height = height;

    public readonly float XMax => x + width;
    public readonly float YMax => y + height;
    public readonly Vector2 Position => new(x, y);
    public readonly Vector2 Size => new(width, height);
    public readonly Vector2 Center => new(x + width / 2, y + height / 2);

    /// <summary>
    /// The lower edges belong to the rectangle and the upper ones don't: with x 0 and width 10, 0
    /// is inside and 10 is not. Neighbours that share an edge thus don't both claim a point on it.
    /// </summary>
    public readonly bool Contains(Vector2 p) => p.x >= x && p.x < XMax && p.y >= y && p.y < YMax;
    /// <summary>
    /// Strict comparisons, so rectangles that merely touch don't overlap.
    /// </summary>
    public readonly bool Overlaps(Rect other) => other.XMax > x && other.x < XMax && other.YMax > y && other.y < YMax;

    public static bool operator ==(Rect a, Rect b) => a.x == b.x && a.y == b.y && a.width == b.width && a.height == b.height;
    public static bool operator !=(Rect a, Rect b) => !(a == b);
    public readonly bool Equals(Rect other) => this == other;
    public override readonly bool Equals(object? other) => other is Rect r && this == r;
    public override readonly int GetHashCode() => HashCode.Combine(x, y, width, height);
    public override readonly string ToString() => $"(x:{x:F2}, y:{y:F2}, width:{width:F2}, height:{height:F2})";
}
