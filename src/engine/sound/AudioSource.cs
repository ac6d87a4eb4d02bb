namespace Vexa;

/// <summary>A place that sounds come from. Switching it off stops it.</summary>
public sealed class AudioSource : Behaviour
{
    [Setting] private AudioClip? clip;
    [Setting] private float volume = 1;
    [Setting] private float spatialBlend;
    [Setting] private AudioMixerGroup? outputGroup;

    /// <summary>What <see cref="Play"/> plays. A new one silences the old one, not what is played beside it.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value)
                return;
            SoundMixer.StopClip(this);
            clip = value;
        }
    }

    public bool Loop;

    /// <summary>Whether it plays as soon as it is created.</summary>
    public bool PlayOnAwake = true;

    public float Volume
    {
        get => volume;
        set => volume = Math.Clamp(value, 0, 1);
    }

    /// <summary>0 sounds the same everywhere; the engine plays every sound so.</summary>
    public float SpatialBlend { get => spatialBlend; set => spatialBlend = value; }

    /// <summary>A template names it as "mixer/AudioMixer#Master/music".</summary>
    public AudioMixerGroup? OutputGroup { get => outputGroup; set => outputGroup = value; }

    /// <summary>What its samples are multiplied by on their way out.</summary>
    internal float Gain => volume * (outputGroup?.Gain ?? 1);

    public bool IsPlaying => SoundMixer.IsPlaying(this);

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        SoundMixer.StopClip(this);
        if (CanPlay(clip))
            SoundMixer.Start(this, clip!, isOwnClip: true);
    }

    /// <summary>Plays a clip once beside whatever else the source plays.</summary>
    public void PlayOneShot(AudioClip? oneShot)
    {
        if (CanPlay(oneShot))
            SoundMixer.Start(this, oneShot!, isOwnClip: false);
    }

    public void Stop() => SoundMixer.StopAll(this);

    private bool CanPlay(AudioClip? played) => played && IsActiveAndEnabled;

    public override void OnEnable()
    {
        if (PlayOnAwake)
            Play();
    }

    public override void OnDisable() => Stop();
}
