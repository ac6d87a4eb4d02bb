using Vexa.UI;

namespace Vexa;

/// <summary>
/// Fetches an MP4 file and plays it once, in real time and with its sound, on the <see cref="RawImage"/> beside it, which is
/// switched on for as long as there is a picture. The last one stays. What goes wrong is one line in the log and ends it.
/// </summary>
public sealed class VideoPlayer : Behaviour
{
    [Setting] private string url = "";

    private string playedUrl = "";
    private WebRequest? download;
    private VideoDecoder? decoder;
    private Texture? picture;
    private double startedAt;

    /// <summary>The video's address; it counts from the next <see cref="Play"/> on.</summary>
    public string Url { get => url; set => url = value; }

    /// <summary>From <see cref="Play"/> until the video has ended, failed or been stopped.</summary>
    public bool IsPlaying => download is not null || decoder is not null;

    /// <summary>The number of the picture that is shown; 0 until the first one is there.</summary>
    public long Frame { get; private set; }

    /// <summary>Starts from the beginning, unless that video is playing already.</summary>
    public void Play()
    {
        if (!IsActiveAndEnabled || IsPlaying && playedUrl == url)
            return;
        Stop();
        download = WebRequest.Get(playedUrl = url);
        download.SizeLimit = WebRequest.LargeFileLimit;
        download.Send();
    }

    public void Stop()
    {
        Release();
        Frame = 0;
        if (picture is null)
            return;
        Show(null);
        DestroyImmediate(picture);
        picture = null;
    }

    public override void Update()
    {
        if (download is { IsDone: true })
            Decode(download);
        if (decoder is not null)
            KeepPace(decoder);
    }

    public override void OnDisable() => Stop();

    private void Decode(WebRequest done)
    {
        if (done.Error is { } error)
        {
            Fail(error);
            return;
        }
        decoder = new(done.Body);
        done.Dispose();
        download = null;
    }

    private void KeepPace(VideoDecoder video)
    {
        // Asked first: once it has ended, no further picture slips in.
        var ended = video.HasEnded;
        if (Frame == 0 && video.HasPicture)
            Begin(video);
        var due = (long)((Time.Realtime - startedAt) * video.FramesPerSecond) + 1;
        if (picture is not null)
            Frame += video.Take(due - Frame, picture);
        if (!ended || video.HasPicture)
            return;
        if (video.Fault is { } fault)
            Fail(fault);
        else if (due > Frame)
            Release();
    }

    private void Begin(VideoDecoder video)
    {
        startedAt = Time.Realtime;
        picture = new(video.Width, video.Height) { Name = "video" };
        Show(picture);
        SoundMixer.Start(this, new(video.SoundTrack) { Name = "video" }, isOwnClip: false);
    }

    private void Show(Texture? texture)
    {
        if (Owner is { IsDestroyed: false } owner && owner.GetComponent<RawImage>() is { } surface)
            (surface.Texture, surface.Enabled) = (texture, texture is not null);
    }

    private void Fail(string reason)
    {
        Release();
        EngineLog.Error($"The video \"{playedUrl}\" can not be played: {reason}");
    }

    private void Release()
    {
        SoundMixer.StopAll(this);
        download?.Dispose();
        decoder?.Dispose();
        (download, decoder) = (null, null);
    }
}
