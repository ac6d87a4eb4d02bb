/*
 * Supplies two-component vectors with arithmetic, length, blending and exact equality. The
 * operators and helpers return new values; an existing vector changes through its fields or the
 * indexer's setter. Distance and Normalized go through Magnitude, which is the root of
 * SqrMagnitude. Implicit conversions lead to Vector3 and back.
 */
using System.Runtime.CompilerServices;

namespace Vexa;

public struct Vector2(float x, float y) : IEquatable<Vector2>
{
    public float x = x;
    public float y = y;

    public static Vector2 Zero => default;
    public static Vector2 One => new(1, 1);
    public static Vector2 Up => new(0, 1);
    public static Vector2 Right => new(1, 0);

    public readonly float Magnitude => MathF.Sqrt(SqrMagnitude);
    /// <summary>
    /// Spares the root where lengths are only compared; the limit must then be squared as well.
    /// </summary>
    public readonly float SqrMagnitude => x * x + y * y;

    /// <summary>This direction with length 1; zero stays zero.</summary>
    public readonly Vector2 Normalized
    {
        get
        {
            var length = Magnitude;
            // Dividing by a length of 0 would give NaN. At 1e-5 or less the result is zero, so
            // callers can't count on length 1; (3, 4) gives (0.6, 0.8).
            return length > 1e-5f ? this / length : default;
        }
    }

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Magnitude;
    /// <summary>
    /// A t outside 0 to 1 stops at the nearer end. From (0, 0) to (10, 20), 0.25 gives (2.5, 5).
    /// </summary>
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);
    public static Vector2 Min(Vector2 a, Vector2 b) => new(MathF.Min(a.x, b.x), MathF.Min(a.y, b.y));
    public static Vector2 Max(Vector2 a, Vector2 b) => new(MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
    public static Vector2 Scale(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);

    /// <summary>The component along an axis: 0 is x, 1 is y.</summary>
    public float this[int axis]
    {
        readonly get => axis switch { 0 => x, 1 => y, _ => throw new IndexOutOfRangeException() };
        set
        {
            switch (axis)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                default: throw new IndexOutOfRangeException();
            }
        }
    }

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);
    public static Vector2 operator *(Vector2 a, float s) => new(a.x * s, a.y * s);
    public static Vector2 operator *(float s, Vector2 a) => a * s;
    public static Vector2 operator /(Vector2 a, float s) => new(a.x / s, a.y / s);
    /// <summary>
    /// Exact, with no tolerance: results that differ by rounding are unequal, and a NaN component
    /// makes a vector unequal even to itself.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static bool operator ==(Vector2 a, Vector2 b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(Vector2 a, Vector2 b) => !(a == b);

    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);
    /// <summary>
    /// Drops z without a cast, so a Vector3 handed to a Vector2 parameter loses its depth
    /// unnoticed.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);

    public readonly bool Equals(Vector2 other) => this == other;
    public override readonly bool Equals(object? other) => other is Vector2 v && this == v;
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => $"({x:F2}, {y:F2})";
}
