/*
 * Checks that sound files of several formats play as recorded and that damaged ones give one
 * logged error and no clip. Tones has ffmpeg make a real file; Damage overwrites bytes in it and
 * renews the checksums of Ogg pages, so that the fault reaches the code behind the checksum test.
 * Most damage is found by AudioClip.Read, but one test covers damage that only shows during
 * playback.
 */
using System.Buffers.Binary;
using Vexa;
using Xunit;

namespace Tests;

public class SoundFileTests : TestWorld
{
    private readonly AudioSource source = new SceneObject("source").AddComponent<AudioSource>();

    /// <summary>One second: 400 Hz at a half on the left, 1000 Hz at a quarter on the right.</summary>
    private static byte[] Tones(string ending, string options = "") =>
        Ffmpeg.Make(ending, $"-f lavfi -i aevalsrc=sin(2*PI*400*t)/2|sin(2*PI*1000*t)/4:d=1:s=44100 {options}");

    [Theory]
    [InlineData(".wav", "-c:a pcm_u8")]
    [InlineData(".wav", "-c:a pcm_s16le -af pan=mono|c0=c0")]
    [InlineData(".wav", "-c:a pcm_s24le")]
    [InlineData(".wav", "-c:a pcm_f32le")]
    [InlineData(".ogg", "")]
    [InlineData(".mp3", "-q:a 2 -write_id3v1 1 -metadata title=tones")]
    [InlineData(".mp3", "-ar 22050 -b:a 64k -write_xing 0 -af pan=mono|c0=c0")]
    public void A_file_sounds_as_it_was_recorded(string ending, string options)
    {
        source.Clip = AudioClip.Read("tones", Tones(ending, options));
        // An MP3 may come out up to a tenth of a second longer than the recording.
        Assert.InRange(source.Clip!.Length, 1, ending == ".mp3" ? 1.1 : 1);
        source.Play();
        // The start is left out, and the 24000 frames kept are half a second.
        var half = Listener.Hear(36000)[12000..36000];
        AssertTone(400, 0.5f, [.. half.Select(frame => frame.Left)]);
        // The mono files keep only the left channel, so both sides must play its 400 Hz.
        var mono = options.Contains("mono");
        AssertTone(mono ? 400 : 1000, mono ? 0.5f : 0.25f, [.. half.Select(frame => frame.Right)]);

        static void AssertTone(int hertz, float peak, float[] samples)
        {
            Assert.Equal(peak, samples.Max(), 0.04);
            // Counts the steps from below zero upwards, one to a wave: 400 Hz gives 200 in half a
            // second, give or take two.
            Assert.Equal(hertz / 2.0, samples.Zip(samples[1..]).Count(pair => pair is ( < 0, >= 0)), 2.0);
        }
    }

    [Theory]
    [InlineData(".wav", "cut", 0, "")]
    [InlineData(".wav", "data", 4, "0000f07f")]
    [InlineData(".wav", "fmt ", 10, "ffff")]
    [InlineData(".wav", "fmt ", 12, "00000000")]
    [InlineData(".ogg", "cut", 0, "")]
    [InlineData(".ogg", "OggS", 162, "63")]
    [InlineData(".ogg", "\u0001vorbis", 11, "ff")]
    [InlineData(".ogg", "\u0005vorbis", 11, "ffffffffff")]
    [InlineData(".ogg", "OggS\0\u0004", 6, "ffffffffffff0000")]
    [InlineData(".mp3", "cut", 0, "")]
    [InlineData(".mp3", "ID3", 6, "7f7f7f7f")]
    [InlineData(".mp3", "Info", 8, "00ffffff")]
    [InlineData(".mp3", "ID3", 0, "3c68746d6c3e")]
    public void A_damaged_file_is_no_clip_and_one_error(string ending, string place, int offset, string written)
    {
        var file = Tones(ending);
        // A cut file keeps nine tenths of its bytes, so its beginning is intact and only the end
        // is missing.
        file = place == "cut" ? file[..(file.Length * 9 / 10)] : Damage(file, place, offset, written);
        // Taken after the file is made, so only reading counts. A damaged length must not lead to
        // more than 1 MiB.
        var before = GC.GetAllocatedBytesForCurrentThread();
        var lines = Logged(() => Assert.Null(AudioClip.Read("elf", file)));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        Assert.StartsWith("The sound \"elf\" is damaged", Assert.Single(lines));
    }

    [Fact]
    public void Damage_that_only_the_decoder_finds_ends_the_clip()
    {
        // It claims ten seconds.
        var clip = AudioClip.Read("elf", Damage(Tones(".ogg"), "OggS\0\u0004", 6, "a8ba06"));
        (source.Clip, source.Loop) = (clip, true);
        source.Play();
        // The clip now plays twice at once, and yet its damage is to be reported only once.
        source.PlayOneShot(clip);
        var lines = Logged(() => SpinWait.SpinUntil(() =>
        {
            // No game time passes, so the source cannot stop by reaching the claimed end; only the
            // damage can stop it.
            Host.Step(1, 0);
            return !source.IsPlaying;
        }, 10_000));
        Assert.StartsWith("The sound \"elf\" is damaged", Assert.Single(lines));
        Assert.True(clip == null);
    }

    /// <summary>Writes over what follows a mark. Damage at the very beginning is by chance; any other has its checksums forged.</summary>
    private static byte[] Damage(byte[] file, string mark, int offset, string written)
    {
        var place = file.AsSpan().IndexOf(System.Text.Encoding.Latin1.GetBytes(mark));
        // A missing mark would give -1 and put the bytes in a wrong place unnoticed.
        Assert.NotEqual(-1, place);
        Convert.FromHexString(written).CopyTo(file, place + offset);
        // Goes from page to page by each page's own length. Files that do not begin with "OggS"
        // skip the loop.
        for (var rest = file.AsSpan(); place > 0 && rest.StartsWith("OggS"u8); rest = rest[OggStream.PageLength(rest)..])
            BinaryPrimitives.WriteUInt32LittleEndian(rest[OggChecksum.Place..], OggChecksum.Of(rest[..OggStream.PageLength(rest)]));
        return file;
    }
}
