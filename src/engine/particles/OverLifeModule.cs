namespace Vexa;

/// <summary>How a particle changes from its birth, at 0, to its end, at 1.</summary>
[Setting]
public sealed class OverLifeModule
{
    /// <summary>Multiplies the size it was born with.</summary>
    public MinMaxCurve Size = 1;

    /// <summary>Degrees a second, against the clock.</summary>
    public MinMaxCurve Spin;

    /// <summary>Multiplies the colour it was born with.</summary>
    public Gradient? Color;
}
