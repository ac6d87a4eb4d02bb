namespace Vexa;

/// <summary>
/// Adds up everything that sounds. The sound device asks for samples on a thread of its own; without one the engine's clock
/// asks for them and throws them away, so that a two-second clip has ended after two seconds either way.
/// </summary>
internal static class SoundMixer
{
    public const int SamplesPerSecond = 48000;

    private sealed class Voice
    {
        public required AudioSource Source;
        public required AudioClip Clip;
        public required bool IsOwnClip;
        public double Position;
    }

    private static readonly Lock gate = new();
    private static readonly List<Voice> voices = [];
    private static readonly float[] unheard = new float[4096];
    private static double owed;

    /// <summary>True while a device asks for the samples.</summary>
    public static bool HasDevice { get; set; }

    public static void Start(AudioSource source, AudioClip clip, bool isOwnClip)
    {
        lock (gate)
            voices.Add(new Voice { Source = source, Clip = clip, IsOwnClip = isOwnClip });
    }

    public static void StopClip(AudioSource source)
    {
        lock (gate)
            voices.RemoveAll(v => v.IsOwnClip && ReferenceEquals(v.Source, source));
    }

    public static void StopAll(AudioSource source)
    {
        lock (gate)
            voices.RemoveAll(v => ReferenceEquals(v.Source, source));
    }

    public static bool IsPlaying(AudioSource source)
    {
        lock (gate)
        {
            foreach (var voice in voices)
            {
                if (ReferenceEquals(voice.Source, source))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Lets time pass for the sounds when no device does.</summary>
    public static void Advance(double seconds)
    {
        if (HasDevice)
            return;
        owed += seconds * SamplesPerSecond;
        while (owed >= 1)
        {
            var frames = (int)Math.Min(owed, unheard.Length / 2);
            Mix(unheard.AsSpan(0, frames * 2));
            owed -= frames;
        }
    }

    /// <summary>Fills a buffer with the next samples, left and right in turn.</summary>
    public static void Mix(Span<float> output)
    {
        output.Clear();
        lock (gate)
        {
            for (var i = voices.Count - 1; i >= 0; i--)
            {
                if (!Add(voices[i], output))
                    voices.RemoveAt(i);
            }
        }
    }

    /// <summary>False when the voice has come to its end.</summary>
    private static bool Add(Voice voice, Span<float> output)
    {
        if (voice.Clip.IsDestroyed || voice.Clip.FrameCount == 0)
            return false;
        var samples = voice.Clip.Samples;
        var step = (double)voice.Clip.SamplesPerSecond / SamplesPerSecond;
        var gain = voice.Source.Volume * (voice.Source.OutputGroup?.Gain ?? 1);
        var end = voice.Clip.FrameCount;
        for (var i = 0; i < output.Length; i += 2)
        {
            if (voice.Position >= end)
            {
                if (!voice.IsOwnClip || !voice.Source.Loop)
                    return false;
                voice.Position %= end;
            }
            var frame = (int)voice.Position;
            var next = frame + 1 < end ? frame + 1 : frame;
            var share = (float)(voice.Position - frame);
            output[i] += gain * float.Lerp(samples[2 * frame], samples[2 * next], share);
            output[i + 1] += gain * float.Lerp(samples[2 * frame + 1], samples[2 * next + 1], share);
            voice.Position += step;
        }
        return voice.Position < end || voice.IsOwnClip && voice.Source.Loop;
    }

    public static void Reset()
    {
        lock (gate)
            voices.Clear();
        owed = 0;
    }
}
