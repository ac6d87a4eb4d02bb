namespace Vexa.Quillon;

/// <summary>One animation of a skeleton.</summary>
public sealed class SkeletonClip
{
    /// <summary>Gives the pose's number at <paramref name="Index"/> the value offset + factor * curve.</summary>
    internal readonly record struct Channel(int Index, AnimationCurve Curve, float Offset = 0, float Factor = 1);

    private readonly Channel[] channels;

    internal SkeletonClip(string name, float length, Channel[] channels) => (Name, Length, this.channels) = (name, length, channels);

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    /// <summary>Writes the values that it has keys for, and leaves the others.</summary>
    internal void Apply(Span<float> pose, float time)
    {
        foreach (ref readonly var channel in channels.AsSpan())
            pose[channel.Index] = channel.Offset + channel.Factor * channel.Curve.Evaluate(time);
    }
}
