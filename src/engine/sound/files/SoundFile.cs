namespace Vexa;

/// <summary>Fills a buffer with the next samples, all channels in turn; the number written, 0 at the end.</summary>
internal delegate int SampleReader(Span<float> samples);

/// <summary>
/// A sound as it is stored. Making one checks what can be checked without decoding, quickly enough for a frame, and raises
/// <see cref="InvalidDataException"/> for a damaged file.
/// </summary>
internal abstract class SoundFile
{
    public int SamplesPerSecond { get; private set; }
    public int Channels { get; private set; }

    /// <summary>The length, in samples of one channel.</summary>
    public long FrameCount { get; private set; }

    /// <summary>Tells the format by the first bytes: endings lie.</summary>
    public static SoundFile Read(byte[] bytes) =>
        bytes.AsSpan().StartsWith("RIFF"u8) ? new WaveFile(bytes)
        : bytes.AsSpan().StartsWith("OggS"u8) ? new VorbisFile(bytes)
        : new Mp3File(bytes);

    /// <summary>Begins to decode from the start; too slow for a frame.</summary>
    public abstract SampleReader Open();

    protected void Describe(int samplesPerSecond, int channels, long frameCount)
    {
        Require(samplesPerSecond is >= 1000 and <= 384_000, "its sample rate can't be right");
        Require(channels is >= 1 and <= 8, "its number of channels can't be right");
        Require(frameCount > 0, "it has no samples");
        (SamplesPerSecond, Channels, FrameCount) = (samplesPerSecond, channels, frameCount);
    }

    internal static void Require(bool condition, string fault)
    {
        if (!condition)
            throw new InvalidDataException(fault);
    }
}
