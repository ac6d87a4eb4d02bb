namespace Vexa;

/// <summary>When particles are born.</summary>
[Setting]
public sealed class EmissionModule
{
    /// <summary>Many at once, at a time in each round.</summary>
    [Setting]
    public sealed class Burst
    {
        public float Time;
        public MinMaxCurve Count;
    }

    /// <summary>Particles a second; a curve runs over the round.</summary>
    public MinMaxCurve Rate;

    public List<Burst> Bursts = [];
}
