/*
 * Gives the plane its vector type: arithmetic, lengths, turns and curves over two floats. The
 * named methods hold the arithmetic and the operators forward to them, so a change there reaches
 * both. Directions rest on GMath.Atan through Angle, in degrees, and right and left are meant with
 * y upwards. It is a mutable struct, so assigning it copies it, and changing the copy leaves the
 * source alone.
 */
using Vexa;

namespace Brenn.Basic.Math;

/// <summary>A point or direction in the plane. Dividing by (almost) zero leaves a component as it is.</summary>
public struct GVector2(float _x, float _y) : IEquatable<GVector2>
{
    public static readonly GVector2 Zero = new(0, 0);
    public static readonly GVector2 One = new(1, 1);
    public static readonly GVector2 UnitX = new(1, 0);
    public static readonly GVector2 UnitY = new(0, 1);

    /// <summary>
    /// What the indexer answers for an axis other than 0 and 1. It doesn't throw, so a wrong axis
    /// shows up only as this number.
    /// </summary>
    private const float NoSuchAxis = -999999;

    public float x = _x;
    public float y = _y;

    public GVector2(float v) : this(v, v) { }

    public GVector2(GVector2 origin) : this(origin.x, origin.y) { }

    /// <summary>
    /// Writing to an axis other than 0 and 1 does nothing.
    /// </summary>
    public float this[int axis]
    {
        readonly get => axis switch { 0 => x, 1 => y, _ => NoSuchAxis };
        set
        {
            switch (axis)
            {
                case 0: x = value; break;
                case 1: y = value; break;
            }
        }
    }

    public readonly float magnitude => GMath.Sqrt(Dot(this, this));

    /// <summary>The direction with length 1; zero for a vector that is too short to have one.</summary>
    public readonly GVector2 normal => magnitude > GMath.EPS ? this / magnitude : Zero;

    /// <summary>
    /// A quarter turn clockwise, at length 1: (0, 2) gives (1, 0), and Left gives (-1, 0). A vector
    /// too short for a direction gives zero.
    /// </summary>
    public readonly GVector2 Right => new GVector2(y, -x).normal;
    public readonly GVector2 Left => new GVector2(-y, x).normal;

    /// <summary>
    /// From (0, 1) the vector (1, 0) is 90 degrees to the right, while (-1, 0) comes out as 270.
    /// The same direction, 0, counts as right; the opposite one, 180, doesn't.
    /// </summary>
    public readonly bool isRight(GVector2 v) => Angle(this, v) < 180;
    /// <summary>
    /// Also accepts what is less than 5 degrees to the left, which Angle reports as more than 355.
    /// </summary>
    public readonly bool isNearRight(GVector2 v) => Angle(this, v) is < 180 or > 355;
    /// <summary>
    /// More than a quarter turn away; a perpendicular vector gives 0 and isn't at the back.
    /// </summary>
    public readonly bool isAtBack(GVector2 v) => Dot(this, v) < 0;

    public static GVector2 Add(GVector2 v1, GVector2 v2) => new(v1.x + v2.x, v1.y + v2.y);
    public static GVector2 Subtract(GVector2 v1, GVector2 v2) => new(v1.x - v2.x, v1.y - v2.y);
    public static GVector2 Negate(GVector2 v) => new(-v.x, -v.y);
    public static GVector2 Multiply(GVector2 v1, float factor) => new(v1.x * factor, v1.y * factor);
    public static GVector2 Multiply(GVector2 v1, GVector2 v2) => new(v1.x * v2.x, v1.y * v2.y);
    public static GVector2 Divide(GVector2 v1, float divider) => Divide(v1, new GVector2(divider));
    public static GVector2 Divide(GVector2 v1, GVector2 v2) => new(Divide(v1.x, v2.x), Divide(v1.y, v2.y));

    /// <summary>
    /// Keeps infinity and NaN from a zero divider out of the components. Each is checked alone: (6,
    /// 4) / (2, 0) is (3, 4).
    /// </summary>
    private static float Divide(float v, float divider) => GMath.Abs(divider) > GMath.EPS ? v / divider : v;

    public static GVector2 operator +(GVector2 v1, GVector2 v2) => Add(v1, v2);
    public static GVector2 operator -(GVector2 v1, GVector2 v2) => Subtract(v1, v2);
    public static GVector2 operator -(GVector2 v) => Negate(v);
    public static GVector2 operator *(GVector2 v1, float factor) => Multiply(v1, factor);
    public static GVector2 operator *(float factor, GVector2 v1) => Multiply(v1, factor);
    /// <summary>
    /// Component by component: (2, 3) * (4, 5) is (8, 15). For the scalar product use Dot.
    /// </summary>
    public static GVector2 operator *(GVector2 v1, GVector2 v2) => Multiply(v1, v2);
    public static GVector2 operator /(GVector2 v1, float v) => Divide(v1, v);
    public static GVector2 operator /(GVector2 v1, GVector2 v2) => Divide(v1, v2);
    /// <summary>
    /// Exact, with no EPS, so results of different calculations may differ in the last digit.
    /// Equals goes through here too, and GetHashCode uses the same two fields, as hashed
    /// collections need.
    /// </summary>
    public static bool operator ==(GVector2 v1, GVector2 v2) => v1.x == v2.x && v1.y == v2.y;
    public static bool operator !=(GVector2 v1, GVector2 v2) => !(v1 == v2);

    public readonly bool Equals(GVector2 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is GVector2 other && this == other;
    public override readonly int GetHashCode() => HashCode.Combine(x, y);

    public static float Dot(GVector2 v1, GVector2 v2) => v1.x * v2.x + v1.y * v2.y;
    /// <summary>
    /// Positive when the second vector points to the left of the first: (1, 0) and (0, 1) give 1.
    /// BrennAlgorithm relies on this sign to tell outward corners and inside points.
    /// </summary>
    public static float Cross(GVector2 v1, GVector2 v2) => v1.x * v2.y - v1.y * v2.x;
    public static float Distance(GVector2 v1, GVector2 v2) => (v1 - v2).magnitude;

    /// <summary>The square of the distance.</summary>
    public static float Distance2(GVector2 v1, GVector2 v2) => Dot(v1 - v2, v1 - v2);

    /// <summary>The turn from the second direction to the first, from 0 up to 360 degrees.</summary>
    public static float Angle(GVector2 v1, GVector2 v2)
    {
        // The order matters: (0, 1) and (1, 0) give 90, swapped they give 270. It is thus not the
        // smallest angle between them. A zero vector counts as pointing to 0 degrees.
        var turn = GMath.Atan(v1.x, v1.y) - GMath.Atan(v2.x, v2.y);
        return turn < 0 ? turn + 360 : turn;
    }

    // ---- Between points; the weight isn't held between 0 and 1

    public static GVector2 Lerp(GVector2 v1, GVector2 v2, float lerp) => v1 + (v2 - v1) * lerp;

    /// <summary>
    /// Starts and ends gently: a weight of 0.25 becomes 0.15625. Beyond the ends the curve turns
    /// back, as a weight of 2 becomes -4.
    /// </summary>
    public static GVector2 SmoothStep(GVector2 v1, GVector2 v2, float lerp) =>
        Lerp(v1, v2, lerp * lerp * (3 - 2 * lerp));

    /// <summary>The curve through the two middle points; the outer ones bend it.</summary>
    public static GVector2 CatmullRom(GVector2 v1, GVector2 v2, GVector2 v3, GVector2 v4, float lerp)
    {
        // At 0 the terms leave v2, at 1 they leave v3. The slopes there are (v3 - v1) / 2 and (v4
        // - v2) / 2, so curves over successive points join without a kink.
        var t = lerp;
        return 0.5f * (2 * v2
            + (v3 - v1) * t
            + (2 * v1 - 5 * v2 + 4 * v3 - v4) * (t * t)
            + (3 * v2 - 3 * v3 + v4 - v1) * (t * t * t));
    }

    public static GVector2 Hermite(GVector2 value1, GVector2 tangent1, GVector2 value2, GVector2 tangent2, float lerp)
    {
        // The weights of the two values add up to 1, and those of the tangents vanish at both
        // ends. Halfway they are 0.5, 0.5, 0.125 and -0.125.
        float t = lerp, t2 = t * t, t3 = t2 * t;
        return value1 * (2 * t3 - 3 * t2 + 1)
            + value2 * (3 * t2 - 2 * t3)
            + tangent1 * (t3 - 2 * t2 + t)
            + tangent2 * (t3 - t2);
    }

    /// <summary>On the ground of the scene: y becomes the depth.</summary>
    public readonly Vector3 ToVector3() => new(x, 0, y);

    public override readonly string ToString() => $"x:{x:G7} y:{y:G7}";
}
