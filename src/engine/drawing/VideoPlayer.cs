namespace Vexa;

/// <summary>Keeps the place of a video: nothing decodes one here, so no picture ever comes and <see cref="Frame"/> stays 0.</summary>
public sealed class VideoPlayer : Behaviour
{
    /// <summary>The video's address.</summary>
    public string Url { get; set; } = "";

    public bool IsPlaying { get; private set; }

    /// <summary>The picture that is shown; 0 until the first one is there.</summary>
    public long Frame => 0;

    public void Play() => IsPlaying = true;
    public void Stop() => IsPlaying = false;
}
