using System.Numerics;

namespace Vexa.Quillon;

/// <param name="Name">What slots and keys call it.</param>
/// <param name="Parent">Its index among the bones; -1 for none.</param>
/// <param name="First">Where its numbers begin in a pose.</param>
internal sealed record Bone(string Name, int Parent, int First)
{
    public const int X = 0, Y = 1, Turn = 2, ScaleX = 3, ScaleY = 4;

    /// <summary>How it stands in a pose, seen from its parent.</summary>
    public Matrix3x2 Place(ReadOnlySpan<float> pose)
    {
        var own = pose.Slice(First, ScaleY + 1);
        return Place(new(own[X], own[Y]), own[Turn], new(own[ScaleX], own[ScaleY]));
    }

    public static Matrix3x2 Place(Vector2 at, float degrees, Vector2 scale)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(cos * scale.x, sin * scale.x, -sin * scale.y, cos * scale.y, at.x, at.y);
    }

    public void Blend(Span<float> pose, ReadOnlySpan<float> other, float share)
    {
        for (var i = First; i <= First + ScaleY; i++)
        {
            var way = other[i] - pose[i];
            // After a somersault it must not turn all the way back.
            pose[i] += (i == First + Turn ? way - 360 * MathF.Round(way / 360) : way) * share;
        }
    }
}
