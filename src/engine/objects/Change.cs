namespace Vexa;

/// <summary>What has to be worked out again before the next picture.</summary>
[Flags]
public enum Change
{
    /// <summary>What is drawn: shape, colour, texture, material.</summary>
    Look = 1,

    /// <summary>The size that a rectangle has or asks for, or how it arranges its children.</summary>
    Layout = 2,

    /// <summary>Where it is drawn and hit.</summary>
    Place = 4,

    /// <summary>What is there at all, and in which order.</summary>
    Order = 8,
}
