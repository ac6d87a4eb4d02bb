namespace Vexa;

/// <summary>A sound. It keeps its file; the samples are decoded when it plays, and never inside a frame.</summary>
public sealed class AudioClip : EngineObject
{
    private readonly SoundFile file;
    private SampleBuffer? whole;

    /// <param name="samples">Left and right in turn.</param>
    /// <param name="samplesPerSecond">Of one channel.</param>
    public AudioClip(float[] samples, int samplesPerSecond) : this(new RawSound(samples, samplesPerSecond))
    {
    }

    internal AudioClip(SoundFile file) => this.file = file;

    public int SamplesPerSecond => file.SamplesPerSecond;

    /// <summary>Seconds.</summary>
    public float Length => (float)file.FrameCount / SamplesPerSecond;

    /// <summary>Reads WAV, OGG or MP3; anything else is null and an error in the log.</summary>
    public static AudioClip? Read(string name, byte[] bytes)
    {
        try
        {
            return new(SoundFile.Read(bytes)) { Name = name };
        }
        catch (Exception e)
        {
            // Decoders fail in any way at all.
            Report(name, e.Message);
            return null;
        }
    }

    /// <summary>The samples for one more voice.</summary>
    internal SampleBuffer OpenSamples()
    {
        var samples = whole ?? new(file);
        if (samples.IsWhole)
            whole = samples;
        return samples;
    }

    /// <summary>Damage that shows only while decoding makes the clip a missing one too.</summary>
    internal void Fail(string fault)
    {
        Report(Name, fault);
        DestroyImmediate(this);
    }

    private static void Report(string name, string fault) => EngineLog.Error($"The sound \"{name}\" is damaged: {fault}");
}
