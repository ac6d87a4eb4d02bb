namespace Vexa;

public enum SimulationSpace
{
    /// <summary>Particles go wherever their object goes.</summary>
    Local,

    /// <summary>Particles stay behind when their object moves.</summary>
    World,
}

/// <summary>
/// How long a particle system runs and what its particles are born with. Lengths are in the units of its object, whatever the
/// space; the curves run over <see cref="Duration"/>.
/// </summary>
[Setting]
public sealed class MainModule
{
    /// <summary>Seconds of one round of emission.</summary>
    public float Duration = 5;
    public bool Loop = true;

    /// <summary>Plays each time it is switched on.</summary>
    public bool PlayOnAwake = true;

    public SimulationSpace SimulationSpace;

    /// <summary>While so many live, none is born.</summary>
    public int MaxParticles = 1000;

    public MinMaxCurve StartLifetime = 1;
    public MinMaxCurve StartSpeed = 1;
    public MinMaxCurve StartSize = 1;

    /// <summary>Degrees, against the clock.</summary>
    public MinMaxCurve StartRotation;
    public Color StartColor = Color.White;

    /// <summary>The speed gained in a second, downwards in the world.</summary>
    public float Gravity;
}
