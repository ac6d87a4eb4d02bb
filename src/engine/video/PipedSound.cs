using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>A video's sound as ffmpeg writes it, then silence until the video stops it. Without a sound track, that is all.</summary>
internal sealed class PipedSound : SoundFile
{
    public static readonly string[] Format = ["-ac", "2", "-ar", $"{SoundMixer.SamplesPerSecond}", "-f", "f32le"];

    private readonly Stream pipe;

    public PipedSound(Stream pipe)
    {
        this.pipe = pipe;
        Describe(SoundMixer.SamplesPerSecond, 2, int.MaxValue);
    }

    public override SampleReader Open() => samples =>
    {
        var bytes = MemoryMarshal.AsBytes(samples);
        bytes[pipe.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false)..].Clear();
        return samples.Length;
    };
}
