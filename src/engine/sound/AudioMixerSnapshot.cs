namespace Vexa;

/// <summary>Levels for all groups of a mixer under one name, such as quiet music behind a dialogue.</summary>
public sealed class AudioMixerSnapshot : EngineObject
{
    internal AudioMixerSnapshot(AudioMixer mixer, string name) => (AudioMixer, Name) = (mixer, name);

    public AudioMixer AudioMixer { get; }

    /// <summary>Decibels; a group that isn't named stands at 0.</summary>
    internal Dictionary<AudioMixerGroup, float> Levels { get; } = [];

    /// <summary>Fades the mixer from where it stands to these levels, in real time: also while the game is paused.</summary>
    public void TransitionTo(float seconds) => AudioMixer.FadeTo(this, seconds);
}
