using Raylib_cs;

namespace Vexa;

/// <summary>A sound in memory: samples for left and right in turn.</summary>
public sealed class AudioClip : EngineObject
{
    // The decoder reports every file that it reads.
    static AudioClip() => Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

    public AudioClip(float[] samples, int samplesPerSecond)
    {
        Samples = samples;
        SamplesPerSecond = samplesPerSecond;
    }

    internal float[] Samples { get; }
    public int SamplesPerSecond { get; }
    internal int FrameCount => Samples.Length / 2;

    /// <summary>Seconds.</summary>
    public float Length => (float)FrameCount / SamplesPerSecond;

    /// <summary>Reads WAV, OGG or MP3; null for anything else.</summary>
    /// <param name="ending">The file's ending with its dot; it says which of them it is.</param>
    /// <param name="bytes">The whole file.</param>
    public static unsafe AudioClip? Read(string ending, byte[] bytes)
    {
        var wave = Raylib.LoadWaveFromMemory(ending, bytes);
        if (wave.SampleCount == 0 || wave.SampleRate == 0)
            return null;
        var read = Raylib.LoadWaveSamples(wave);
        var samples = new float[wave.SampleCount * 2];
        for (var i = 0; i < wave.SampleCount; i++)
        {
            samples[2 * i] = read[i * wave.Channels];
            samples[2 * i + 1] = read[i * wave.Channels + (wave.Channels > 1 ? 1 : 0)];
        }
        Raylib.UnloadWaveSamples(read);
        Raylib.UnloadWave(wave);
        return new(samples, (int)wave.SampleRate);
    }
}
