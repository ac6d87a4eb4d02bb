/*
 * Plays small clips made by ffmpeg and checks pictures, sound, log lines and what is left on the
 * system. Play serves a clip from a local server, starts the player and waits for a condition; the
 * player shows its pictures on the RawImage beside it. Video time and decoding are kept apart:
 * Host.Step with seconds moves the clock, then WaitUntil runs frames of no length until the
 * decoder has caught up.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class VideoTests : TestWorld
{
    /// <summary>Three seconds at ten pictures each: the upper half turns from red to green after one, the lower stays blue.</summary>
    private const string Pictures = "-f lavfi -i color=blue:64x96:10:3,drawbox=h=48:c=red:t=fill,drawbox=h=48:c=lime:t=fill:enable='gte(t,1)'";

    /// <summary>
    /// Made once for all tests. The left channel is a tone of half the full height, the right one
    /// is silent.
    /// </summary>
    private static readonly byte[] clip = Ffmpeg.Make(".mp4", Pictures + " -f lavfi -i aevalsrc=sin(2*PI*400*t)/2|0:d=3");

    private readonly VideoPlayer player;
    private readonly RawImage surface;

    public VideoTests()
    {
        var screen = new SceneObject("video", typeof(RectTransform));
        (surface, player) = (screen.AddComponent<RawImage>(), screen.AddComponent<VideoPlayer>());
    }

    private static string[] Files => Directory.GetFiles(Application.TemporaryCachePath, "video-*.mp4");

    /// <summary>Frames in which no time passes: the decoder takes its own.</summary>
    private void WaitUntil(Func<bool> reached) => Assert.True(SpinWait.SpinUntil(() =>
    {
        Host.Step(1, 0);
        return reached();
    }, 20_000));

    private void Play(byte[]? file, Func<bool> until)
    {
        // The server goes as soon as the wait is over, so the player has to finish without it. A
        // null file is answered as missing.
        using var server = new FileServer(file);
        player.Url = server.Url;
        player.Play();
        // The player counts as playing at once, while no picture has come yet.
        Assert.Equal((true, 0), (player.IsPlaying, player.Frame));
        WaitUntil(until);
    }

    /// <summary>
    /// The limits leave room for what compression does to a colour. Rows count from the bottom, so
    /// 80 lies in the upper half and 10 in the lower. Any other colour is returned as text, to be
    /// read in the failure.
    /// </summary>
    private string ColorAt(int y) => surface.Texture!.GetPixel(32, y) switch
    {
        { r: > 0.9f, g: < 0.1f } => "red",
        { g: > 0.9f, b: < 0.1f } => "green",
        { b: > 0.9f, r: < 0.1f } => "blue",
        var other => other.ToString(),
    };

    [Fact]
    public void Pictures_come_upright_at_their_own_pace_with_their_sound()
    {
        Play(clip, until: () => player.Frame > 0);
        Assert.Equal((1, 64, 96, "red", "blue"), (player.Frame, surface.Texture!.Width, surface.Texture.Height, ColorAt(80), ColorAt(10)));
        var sound = Listener.Hear(12000)[6000..];
        Assert.Equal(0.5, sound.Max(frame => frame.Left), 0.05);
        Assert.Equal(0, sound.Max(frame => frame.Right), 0.05);

        // Video doesn't follow the time scale. Picture n is due at (n - 1) / 10 seconds, so 0.95
        // shows the tenth, still red, and 1.05 the eleventh, the first green one.
        Time.TimeScale = 0;
        Host.Step(1, 0.95);
        WaitUntil(() => player.Frame >= 10);
        Assert.Equal((10, "red"), (player.Frame, ColorAt(80)));
        // Asked to play what it plays, it goes on.
        player.Play();
        Host.Step(1, 0.1);
        WaitUntil(() => player.Frame >= 11);
        Assert.Equal((11, "green"), (player.Frame, ColorAt(80)));

        // Past the three seconds: the last picture stays, the sound is over and nothing is logged.
        Host.Step(1, 2);
        Assert.Empty(Logged(() => WaitUntil(() => !player.IsPlaying)));
        Assert.Equal((30, "green", false), (player.Frame, ColorAt(80), SoundMixer.IsPlaying(player)));

        // Again, and one without a sound track.
        Assert.Empty(Logged(() => Play(Ffmpeg.Make(".mp4", Pictures), until: () => player.Frame > 0)));
        Assert.Equal((true, true, "red"), (player.IsPlaying, surface.Enabled, ColorAt(80)));
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("destroy")]
    [InlineData("quit")]
    public void No_child_and_no_file_outlives_the_video(string end)
    {
        // Files that were there before are left out, so only this player's own can match.
        var others = Files;
        Play(clip, until: () => player.Frame > 0);
        var file = Assert.Single(Files.Except(others), file => ChildrenReading(file) > 0);
        if (end == "stop")
            player.Stop();
        else if (end == "destroy")
            EngineObject.DestroyImmediate(player.SceneObject);
        else
            Host.Dispose();
        // The file must be gone when the call returns; the child process gets some seconds more.
        Assert.Equal((false, 0, false), (player.IsPlaying, player.Frame, File.Exists(file)));
        Assert.True(SpinWait.SpinUntil(() => ChildrenReading(file) == 0, 10_000));
    }

    private static int ChildrenReading(string file) => Directory.GetDirectories("/proc").Count(process =>
    {
        // A process may end between the listing and the reading, and some directories in /proc are
        // no processes. The line break after the id keeps 12 from matching 123.
        try
        {
            return File.ReadAllText(process + "/cmdline").Contains(file) && File.ReadAllText(process + "/status").Contains($"PPid:\t{Environment.ProcessId}\n");
        }
        catch (IOException)
        {
            return false;
        }
    });

    [Fact]
    public void A_video_that_is_cut_between_two_pictures_plays_so_far_and_says_so()
    {
        // Its index comes first, and its pictures are all of one size.
        var whole = Ffmpeg.Make(".mp4", "-f lavfi -i color=blue:64x96:10:3 -c:v png -movflags +faststart");
        // Counts the bytes after the "mdat" mark. Half of them cut away leaves 15 of the 30 equal
        // pictures.
        var pictures = whole.Length - whole.AsSpan().IndexOf("mdat"u8) - 4;
        Play(whole[..^(pictures / 2)], until: () => player.Frame > 0);
        Assert.Contains("partial file", Assert.Single(Logged(() =>
        {
            Host.Step(1, 3);
            WaitUntil(() => !player.IsPlaying);
        })));
        Assert.Equal(15, player.Frame);
    }

    [Theory]
    [InlineData("missing", "404")]
    [InlineData("cut", "moov")]
    [InlineData("playlist", "moov")]
    [InlineData("no ffmpeg", "ffmpeg is not installed")]
    public void What_can_not_be_played_is_one_line_and_no_picture(string fault, string reason)
    {
        // The index of clip lies at its end, so the first half lacks it. The playlist names a
        // local file and must fail as a broken mp4, not be followed. Reading clip here also has it
        // made before PATH changes.
        var file = fault switch
        {
            "missing" => null,
            "cut" => clip[..(clip.Length / 2)],
            "playlist" => "#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\nfile:///etc/passwd\n#EXT-X-ENDLIST\n"u8.ToArray(),
            _ => clip,
        };
        var path = Environment.GetEnvironmentVariable("PATH");
        Environment.SetEnvironmentVariable("PATH", fault == "no ffmpeg" ? "/nowhere" : path);
        try
        {
            Assert.Contains(reason, Assert.Single(Logged(() => Play(file, until: () => !player.IsPlaying))));
        }
        finally
        {
            // PATH belongs to the whole process, so it is put back even when the test fails.
            Environment.SetEnvironmentVariable("PATH", path);
        }
        Assert.Equal((0, null), (player.Frame, surface.Texture));
    }
}
