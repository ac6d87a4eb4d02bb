/*
 * Makes rotations from Euler angles, an axis or a direction, and combines, blends and applies
 * them. Angles enter and leave in degrees; the components hold sines and cosines of half angles.
 * In a * b the rotation b acts first. Inverse, EulerAngles and the turning of vectors count on
 * length 1, which they don't check.
 */
namespace Vexa;

/// <summary>A rotation. As Euler angles in degrees it turns about z first, then x, then y.</summary>
public struct Quaternion(float x, float y, float z, float w) : IEquatable<Quaternion>
{
    public float x = x;
    public float y = y;
    public float z = z;
    public float w = w;

    /// <summary>
    /// Degrees to radians and halved in one step: 90 degrees become a quarter of pi.
    /// </summary>
    private const float HalfRadians = MathF.PI / 360;
    private const float Degrees = 180 / MathF.PI;

    /// <summary>
    /// The default value won't do here, since its w is 0 and its length too.
    /// </summary>
    public static Quaternion Identity => new(0, 0, 0, 1);

    public static Quaternion Euler(float x, float y, float z)
    {
        var (sx, cx) = MathF.SinCos(x * HalfRadians);
        var (sy, cy) = MathF.SinCos(y * HalfRadians);
        var (sz, cz) = MathF.SinCos(z * HalfRadians);
        // The product y * x * z of three single-axis rotations, multiplied out. Euler(0, 90, 0)
        // gives about (0, 0.707, 0, 0.707). EulerAngles relies on this same order.
        return new(
            cy * sx * cz + sy * cx * sz,
            sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz);
    }

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.x, degrees.y, degrees.z);

    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        axis = axis.Normalized;
        var (s, c) = MathF.SinCos(degrees * HalfRadians);
        return new(axis.x * s, axis.y * s, axis.z * s, c);
    }

    /// <summary>The rotation whose +z points along <paramref name="forward"/>.</summary>
    public static Quaternion LookRotation(Vector3 forward)
    {
        // A direction shorter than about 1e-5 has no usable heading.
        if (forward.SqrMagnitude < 1e-10f)
            return Identity;
        var yaw = MathF.Atan2(forward.x, forward.z) * Degrees;
        // A positive turn about x tips +z downwards, hence the minus: looking straight up gives a
        // pitch of -90.
        var pitch = MathF.Atan2(-forward.y, MathF.Sqrt(forward.x * forward.x + forward.z * forward.z)) * Degrees;
        return Euler(pitch, yaw, 0);
    }

    /// <summary>Each angle from 0 to 360.</summary>
    public readonly Vector3 EulerAngles
    {
        get
        {
            // Rows of the rotation matrix that the order y * x * z leaves readable.
            var sinX = Math.Clamp(2 * (w * x - y * z), -1, 1);
            var pitch = MathF.Asin(sinX);
            float yaw, roll;
            // Near a pitch of 90 or -90 degrees, yaw and roll turn about the same line and can't
            // be told apart. The other branch sets roll to 0 and lets yaw carry the whole turn.
            if (MathF.Abs(sinX) < 0.99999f)
            {
                yaw = MathF.Atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
                roll = MathF.Atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
            }
            else
            {
                yaw = MathF.Atan2(-2 * (x * z - w * y), 1 - 2 * (y * y + z * z));
                roll = 0;
            }
            return new(Positive(pitch * Degrees), Positive(yaw * Degrees), Positive(roll * Degrees));
        }
    }

    private static float Positive(float degrees)
    {
        // Rounding noise just below 0 would otherwise come out as almost 360.
        if (MathF.Abs(degrees) < 1e-4f)
            return 0;
        return degrees < 0 ? degrees + 360 : degrees;
    }

    /// <summary>
    /// Negating the vector part inverts a rotation only at length 1; otherwise a division by the
    /// squared length would be needed.
    /// </summary>
    public static Quaternion Inverse(Quaternion q) => new(-q.x, -q.y, -q.z, q.w);

    public static Quaternion Slerp(Quaternion a, Quaternion b, float t)
    {
        // The library takes the shorter way round, and the clamp keeps t from running past either
        // end.
        var q = System.Numerics.Quaternion.Slerp(new(a.x, a.y, a.z, a.w), new(b.x, b.y, b.z, b.w), Math.Clamp(t, 0, 1));
        return new(q.X, q.Y, q.Z, q.W);
    }

    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        var u = new Vector3(q.x, q.y, q.z);
        // Equals q * v * Inverse(q) for a unit q, with two cross products in place of two
        // quaternion products.
        var t = Vector3.Cross(u, v) * 2;
        return v + t * q.w + Vector3.Cross(u, t);
    }

    /// <summary>
    /// Compares components, not rotations: q and -q turn vectors alike but are unequal.
    /// </summary>
    public static bool operator ==(Quaternion a, Quaternion b) => a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
    public static bool operator !=(Quaternion a, Quaternion b) => !(a == b);
    public readonly bool Equals(Quaternion other) => this == other;
    public override readonly bool Equals(object? other) => other is Quaternion q && this == q;
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() => $"({x:F2}, {y:F2}, {z:F2}, {w:F2})";
}
