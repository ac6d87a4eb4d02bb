namespace Vexa;

/// <summary>One playing of a clip. Only the mixer touches it, under its lock.</summary>
/// <param name="owner">Who may stop it; an audio source gives it its volume too.</param>
/// <param name="clip">What it plays.</param>
/// <param name="isOwnClip">False for what a source plays once beside its own clip.</param>
internal sealed class Voice(Behaviour owner, AudioClip clip, bool isOwnClip)
{
    private readonly SampleBuffer samples = clip.OpenSamples();
    private readonly double step = (double)clip.SamplesPerSecond / SoundMixer.SamplesPerSecond;

    /// <summary>In frames of the clip, counted on through all rounds of a loop.</summary>
    private double position;

    private long roundStart;

    public Behaviour Owner => owner;
    public AudioClip Clip => clip;
    public bool IsOwnClip => isOwnClip;
    public string? Fault => samples.Fault;

    private bool Loops => isOwnClip && owner is AudioSource { Loop: true };
    private long RoundEnd => roundStart + samples.File.FrameCount;

    /// <summary>Adds its next samples to a buffer, and waits where the decoder is behind. False once it has ended.</summary>
    public bool AddTo(Span<float> output)
    {
        var gain = (owner as AudioSource)?.Gain ?? 1;
        var last = Loops ? long.MaxValue : RoundEnd - 1;
        var ready = samples.ReadyUntil;
        for (var i = 0; i < output.Length; i += 2, position += step)
        {
            var frame = (long)position;
            var next = Math.Min(frame + 1, last);
            if (frame > last || next >= ready)
                break;
            var (from, to, share) = (samples[frame], samples[next], (float)(position - frame));
            output[i] += gain * float.Lerp(from.Left, to.Left, share);
            output[i + 1] += gain * float.Lerp(from.Right, to.Right, share);
        }
        return GoOn();
    }

    /// <summary>Goes on unheard. False once it has ended.</summary>
    public bool Skip(double seconds)
    {
        position += seconds * clip.SamplesPerSecond;
        return GoOn();
    }

    public void End() => samples.Release();

    private bool GoOn()
    {
        var frame = (long)position;
        samples.Consume(frame);
        if (Loops)
            roundStart = frame - frame % samples.File.FrameCount;
        return frame < RoundEnd && !clip.IsDestroyed;
    }
}
