namespace Vexa;

public enum EmitterShape
{
    /// <summary>Flat, facing the camera; particles fly outwards. Without a radius it is a point.</summary>
    Circle,

    /// <summary>Particles fly outwards in depth too.</summary>
    Sphere,

    /// <summary>Where a particle is born says nothing of where it flies.</summary>
    Box,
}

/// <summary>Where particles are born, and in which direction they set out.</summary>
[Setting]
public sealed class ShapeModule
{
    public EmitterShape Kind;

    /// <summary>Of a circle or sphere.</summary>
    public float Radius;

    /// <summary>Of a box.</summary>
    public Vector3 Size = Vector3.One;

    /// <summary>Degrees that the directions spread over, around the object's up. Below 360 a circle is a fan and a sphere a cone.</summary>
    public float Angle = 360;

    /// <summary>Every place in the shape is as likely as any other.</summary>
    internal (Vector3 Position, Vector3 Direction) Pick(Random random)
    {
        var spread = float.DegreesToRadians(Math.Clamp(Angle, 0, 360));
        if (Kind == EmitterShape.Sphere)
        {
            var up = float.Lerp(1, MathF.Cos(spread / 2), random.NextSingle());
            var aside = MathF.Sqrt(Math.Max(0, 1 - up * up));
            var (z, x) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var outwards = new Vector3(x * aside, up, z * aside);
            return (outwards * (Radius * MathF.Cbrt(random.NextSingle())), outwards);
        }
        var (sin, cos) = MathF.SinCos(Centered(random) * spread);
        var direction = new Vector3(sin, cos);
        return Kind == EmitterShape.Circle
            ? (direction * (Radius * MathF.Sqrt(random.NextSingle())), direction)
            : (Vector3.Scale(Size, new(Centered(random), Centered(random), Centered(random))), direction);
    }

    private static float Centered(Random random) => random.NextSingle() - 0.5f;
}
