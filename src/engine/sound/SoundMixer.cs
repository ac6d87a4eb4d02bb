namespace Vexa;

/// <summary>
/// Adds up everything that sounds. The sound device asks for samples on a thread of its own; without one the engine's clock
/// moves the sounds on, so that a two-second clip has ended after two seconds either way.
/// </summary>
internal static class SoundMixer
{
    public const int SamplesPerSecond = 48000;

    private static readonly Lock gate = new();
    private static readonly List<Voice> voices = [];

    /// <summary>True while a device asks for the samples.</summary>
    public static bool HasDevice { get; set; }

    public static void Start(Behaviour owner, AudioClip clip, bool isOwnClip)
    {
        var voice = new Voice(owner, clip, isOwnClip);
        lock (gate)
            voices.Add(voice);
    }

    public static void StopClip(Behaviour owner) => KeepOnly(owner, static (voice, owner) => !voice.IsOwnClip || !ReferenceEquals(voice.Owner, owner));

    public static void StopAll(Behaviour owner) => KeepOnly(owner, static (voice, owner) => !ReferenceEquals(voice.Owner, owner));

    public static bool IsPlaying(Behaviour owner)
    {
        lock (gate)
        {
            foreach (var voice in voices)
            {
                if (ReferenceEquals(voice.Owner, owner))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Once a frame: reports what the decoders gave up on, and lets time pass for the sounds when no device does.</summary>
    public static void Advance(double seconds)
    {
        while (FindFaulty() is { } faulty)
            faulty.Clip.Fail(faulty.Fault!);
        if (!HasDevice)
            KeepOnly(seconds, static (voice, seconds) => voice.Skip(seconds));
    }

    /// <summary>Fills a buffer with the next samples, left and right in turn.</summary>
    public static void Mix(Span<float> output)
    {
        output.Clear();
        KeepOnly(output, static (voice, output) => voice.AddTo(output));
    }

    public static void Reset() => KeepOnly(0, static (_, _) => false);

    private static Voice? FindFaulty()
    {
        lock (gate)
            return voices.Find(static voice => voice.Fault is not null && voice.Clip);
    }

    private static void KeepOnly<T>(T argument, Func<Voice, T, bool> goesOn) where T : allows ref struct
    {
        lock (gate)
        {
            for (var i = voices.Count - 1; i >= 0; i--)
            {
                if (goesOn(voices[i], argument))
                    continue;
                voices[i].End();
                voices.RemoveAt(i);
            }
        }
    }
}
