/*
 * Gives space its vector type: basic arithmetic, length and distance over three floats. The
 * operators do the work themselves, and magnitude, normal and Distance are built on them and on
 * Dot. As a mutable struct it is copied on assignment, so a change to one copy doesn't reach
 * another.
 */
using Vexa;

namespace Brenn.Basic.Math;

/// <summary>A point or direction in space. Dividing by (almost) zero leaves it as it is.</summary>
public struct GVector3(float _x, float _y, float _z) : IEquatable<GVector3>
{
    public static readonly GVector3 Zero = new(0, 0, 0);
    public static readonly GVector3 One = new(1, 1, 1);

    /// <summary>
    /// Read from the indexer for an axis outside 0 to 2, in place of an exception.
    /// </summary>
    private const float NoSuchAxis = -999999;

    public float x = _x;
    public float y = _y;
    public float z = _z;

    public GVector3(GVector3 origin) : this(origin.x, origin.y, origin.z) { }

    /// <summary>
    /// Writing outside 0 to 2 is ignored.
    /// </summary>
    public float this[int i]
    {
        readonly get => i switch { 0 => x, 1 => y, 2 => z, _ => NoSuchAxis };
        set
        {
            switch (i)
            {
                case 0: x = value; break;
                case 1: y = value; break;
                case 2: z = value; break;
            }
        }
    }

    public readonly float magnitude => GMath.Sqrt(Dot(this, this));

    /// <summary>The direction with length 1; zero for a vector that is too short to have one.</summary>
    public readonly GVector3 normal => magnitude > GMath.EPS ? this / magnitude : Zero;

    public static GVector3 operator +(GVector3 v1, GVector3 v2) => new(v1.x + v2.x, v1.y + v2.y, v1.z + v2.z);
    public static GVector3 operator -(GVector3 v1, GVector3 v2) => new(v1.x - v2.x, v1.y - v2.y, v1.z - v2.z);
    public static GVector3 operator *(GVector3 v, float f) => new(v.x * f, v.y * f, v.z * f);
    public static GVector3 operator *(float f, GVector3 v) => v * f;
    /// <summary>
    /// The one divider is checked once, so the vector is divided as a whole or comes back
    /// unchanged.
    /// </summary>
    public static GVector3 operator /(GVector3 v, float f) =>
        GMath.Abs(f) > GMath.EPS ? new(v.x / f, v.y / f, v.z / f) : v;
    /// <summary>
    /// Compares exactly, without EPS; a vector holding NaN doesn't even equal itself.
    /// </summary>
    public static bool operator ==(GVector3 v1, GVector3 v2) => v1.x == v2.x && v1.y == v2.y && v1.z == v2.z;
    public static bool operator !=(GVector3 v1, GVector3 v2) => !(v1 == v2);

    public readonly bool Equals(GVector3 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is GVector3 other && this == other;
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);

    /// <summary>
    /// Zero for perpendicular vectors, negative for those more than 90 degrees apart; with itself
    /// it gives the squared length that magnitude takes the root of.
    /// </summary>
    public static float Dot(GVector3 v1, GVector3 v2) => v1.x * v2.x + v1.y * v2.y + v1.z * v2.z;
    public static float Distance(GVector3 v1, GVector3 v2) => (v1 - v2).magnitude;

    /// <summary>
    /// Keeps the axes as they are, unlike GVector2, which puts its y into z.
    /// </summary>
    public readonly Vector3 ToVector3() => new(x, y, z);

    /// <summary>
    /// Seven significant digits, with the decimal sign of the current culture.
    /// </summary>
    public override readonly string ToString() => $"x:{x:G7} y:{y:G7} z:{z:G7}";
}
