namespace Vexa;

/// <summary>All there is to one particle: written back into a system, it goes on as it would have. Equal ones are equal in everything.</summary>
public record struct Particle
{
    /// <summary>In the space that its system simulates in, as the velocity is.</summary>
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>Seconds since its birth; it is gone when they reach <see cref="Lifetime"/>.</summary>
    public float Age;
    public float Lifetime;

    /// <summary>Degrees, against the clock.</summary>
    public float Rotation;
    public float StartSize;
    public Color32 StartColor;

    /// <summary>From 0 to 1, drawn at its birth: where it stands in the ranges that hold over its life.</summary>
    public float Chance;

    /// <summary>0 at its birth, 1 at its end.</summary>
    public readonly float Progress => Age / Lifetime;

    /// <summary>Chance tells apart even those that share a place, so the rest isn't worth mixing in.</summary>
    public override readonly int GetHashCode() => HashCode.Combine(Chance, Position.x, Position.y);
}
