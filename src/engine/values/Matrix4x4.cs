/*
 * Builds a transform from position, rotation and scale, chains transforms with * and applies them
 * to points or directions. Vectors stand on the right, so in a * b the transform b acts first.
 * MultiplyPoint and MultiplyVector skip the bottom row and don't divide by w, which suits the 0 0
 * 0 1 that Placement leaves there.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>Maps column vectors; <c>m03 m13 m23</c> is the translation.</summary>
public struct Matrix4x4 : IEquatable<Matrix4x4>
{
    /// <summary>
    /// The first digit is the row, the second the column. Equality compares the raw memory of these
    /// fields, so a field added here would count in it too.
    /// </summary>
    public float m00, m01, m02, m03;
    public float m10, m11, m12, m13;
    public float m20, m21, m22, m23;
    public float m30, m31, m32, m33;

    public static Matrix4x4 Identity => new() { m00 = 1, m11 = 1, m22 = 1, m33 = 1 };

    /// <summary>Scale, then rotate, then move.</summary>
    public static Matrix4x4 Placement(Vector3 position, Quaternion q, Vector3 scale)
    {
        // These products feed the usual quaternion-to-matrix formula, which gives a pure rotation
        // only if q has length 1. Half a turn about z, (0, 0, 1, 0), has zz = 1 and so m00 = m11 =
        // -1 at scale 1.
        float xx = q.x * q.x, yy = q.y * q.y, zz = q.z * q.z;
        float xy = q.x * q.y, xz = q.x * q.z, yz = q.y * q.z;
        float wx = q.w * q.x, wy = q.w * q.y, wz = q.w * q.z;
        // One scale component multiplies a whole column of the rotation, which is what makes the
        // scale act first. The bottom row's other three fields stay 0.
        return new()
        {
            m00 = (1 - 2 * (yy + zz)) * scale.x,
            m01 = 2 * (xy - wz) * scale.y,
            m02 = 2 * (xz + wy) * scale.z,
            m03 = position.x,
            m10 = 2 * (xy + wz) * scale.x,
            m11 = (1 - 2 * (xx + zz)) * scale.y,
            m12 = 2 * (yz - wx) * scale.z,
            m13 = position.y,
            m20 = 2 * (xz - wy) * scale.x,
            m21 = 2 * (yz + wx) * scale.y,
            m22 = (1 - 2 * (xx + yy)) * scale.z,
            m23 = position.z,
            m33 = 1,
        };
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly Vector3 MultiplyPoint(Vector3 p) => new(
        m00 * p.x + m01 * p.y + m02 * p.z + m03,
        m10 * p.x + m11 * p.y + m12 * p.z + m13,
        m20 * p.x + m21 * p.y + m22 * p.z + m23);

    /// <summary>
    /// Leaves out the fourth column, so moving an object doesn't alter its directions; scale still
    /// changes their length.
    /// </summary>
    public readonly Vector3 MultiplyVector(Vector3 v) => new(
        m00 * v.x + m01 * v.y + m02 * v.z,
        m10 * v.x + m11 * v.y + m12 * v.z,
        m20 * v.x + m21 * v.y + m22 * v.z);

    public static Matrix4x4 operator *(in Matrix4x4 a, in Matrix4x4 b) => new()
    {
        m00 = a.m00 * b.m00 + a.m01 * b.m10 + a.m02 * b.m20 + a.m03 * b.m30,
        m01 = a.m00 * b.m01 + a.m01 * b.m11 + a.m02 * b.m21 + a.m03 * b.m31,
        m02 = a.m00 * b.m02 + a.m01 * b.m12 + a.m02 * b.m22 + a.m03 * b.m32,
        m03 = a.m00 * b.m03 + a.m01 * b.m13 + a.m02 * b.m23 + a.m03 * b.m33,
        m10 = a.m10 * b.m00 + a.m11 * b.m10 + a.m12 * b.m20 + a.m13 * b.m30,
        m11 = a.m10 * b.m01 + a.m11 * b.m11 + a.m12 * b.m21 + a.m13 * b.m31,
        m12 = a.m10 * b.m02 + a.m11 * b.m12 + a.m12 * b.m22 + a.m13 * b.m32,
        m13 = a.m10 * b.m03 + a.m11 * b.m13 + a.m12 * b.m23 + a.m13 * b.m33,
        m20 = a.m20 * b.m00 + a.m21 * b.m10 + a.m22 * b.m20 + a.m23 * b.m30,
        m21 = a.m20 * b.m01 + a.m21 * b.m11 + a.m22 * b.m21 + a.m23 * b.m31,
        m22 = a.m20 * b.m02 + a.m21 * b.m12 + a.m22 * b.m22 + a.m23 * b.m32,
        m23 = a.m20 * b.m03 + a.m21 * b.m13 + a.m22 * b.m23 + a.m23 * b.m33,
        m30 = a.m30 * b.m00 + a.m31 * b.m10 + a.m32 * b.m20 + a.m33 * b.m30,
        m31 = a.m30 * b.m01 + a.m31 * b.m11 + a.m32 * b.m21 + a.m33 * b.m31,
        m32 = a.m30 * b.m02 + a.m31 * b.m12 + a.m32 * b.m22 + a.m33 * b.m32,
        m33 = a.m30 * b.m03 + a.m31 * b.m13 + a.m32 * b.m23 + a.m33 * b.m33,
    };

    /// <summary>
    /// Views the matrix in place, without a copy. Compared as bytes, 0 and -0 differ, while a NaN
    /// equals one with the same bits.
    /// </summary>
    private static ReadOnlySpan<byte> BytesOf(in Matrix4x4 matrix) => MemoryMarshal.AsBytes(new ReadOnlySpan<Matrix4x4>(in matrix));

    /// <summary>Bit for bit.</summary>
    public readonly bool Equals(Matrix4x4 other) => BytesOf(this).SequenceEqual(BytesOf(other));
    public override readonly bool Equals(object? other) => other is Matrix4x4 matrix && Equals(matrix);
    /// <summary>
    /// Six fields are enough: matrices that differ only elsewhere share a hash, and Equals tells
    /// them apart.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(m00, m11, m22, m03, m13, m23);
}
