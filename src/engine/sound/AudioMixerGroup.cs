namespace Vexa;

/// <summary>One way that sounds take to the loudspeaker, with a volume of its own.</summary>
public sealed class AudioMixerGroup : EngineObject
{
    private const float Silence = -80;

    private readonly AudioMixerGroup? above;

    internal AudioMixerGroup(AudioMixer mixer, string path, AudioMixerGroup? above)
    {
        (AudioMixer, this.above, Path) = (mixer, above, path);
        Name = path[(path.LastIndexOf('/') + 1)..];
    }

    public AudioMixer AudioMixer { get; }

    /// <summary>The names from the first group down, joined by "/".</summary>
    public string Path { get; }

    /// <summary>The exposed volume in decibels; the snapshot's level is added to it.</summary>
    internal float Volume { get; set; }

    /// <summary>What a sample is multiplied by: a sound passes its own group and all above it.</summary>
    internal float Gain
    {
        get
        {
            var decibels = Volume + AudioMixer.LevelOf(this);
            return (decibels > Silence ? MathF.Pow(10, decibels / 20) : 0) * (above?.Gain ?? 1);
        }
    }
}
