namespace Vexa;

/// <summary>Samples that the program has made itself, left and right in turn.</summary>
internal sealed class RawSound : SoundFile
{
    private readonly float[] all;

    public RawSound(float[] samples, int samplesPerSecond)
    {
        all = samples;
        Describe(samplesPerSecond, 2, samples.Length / 2);
    }

    public override SampleReader Open()
    {
        var next = 0;
        return samples =>
        {
            var count = Math.Min(samples.Length, all.Length - next);
            all.AsSpan(next, count).CopyTo(samples);
            next += count;
            return count;
        };
    }
}
