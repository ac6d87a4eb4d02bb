using Vexa;

namespace Orlith;

/// <summary>A clip and what is to happen with it.</summary>
public class AudioData(AudioClip audioClip, Action<AudioData> action)
{
    public AudioClip audioClip = audioClip;
    public Action<AudioData> action = action;
}
