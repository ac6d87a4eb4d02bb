using Vexa;
using Xunit;

namespace Tests;

public class SoundTests : TestWorld
{
    private static AudioClip Tone(float seconds) => new([.. Enumerable.Repeat(0.5f, (int)(seconds * 24000) * 2)], 24000);

    private readonly AudioSource source = new SceneObject("source").AddComponent<AudioSource>();

    [Fact]
    public void A_sound_ends_after_its_length_without_a_device()
    {
        source.Clip = Tone(2);
        source.Play();
        Host.Step(1, 1.9);
        Assert.True(source.IsPlaying);
        Host.Step(1, 0.2);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        Host.Step(10, 1);
        Assert.True(source.IsPlaying);
        source.Enabled = false;
        Assert.False(source.IsPlaying);

        // Shorter than the way to the next sample.
        source.Enabled = true;
        source.Clip = new([1, 1], 192000);
        source.Play();
        Host.Step();
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Volumes_in_decibels_multiply_along_the_groups()
    {
        var mixer = new AudioMixer("Master = all\nMaster/music = musicVolume\nMaster/voice");
        Assert.Equal(["Master", "music", "voice"], mixer.FindMatchingGroups("Master").Select(g => g.Name));
        source.OutputGroup = mixer.FindMatchingGroups("music")[0];
        source.PlayOneShot(Tone(1));
        Assert.Equal(0.5f, Heard(), 3);
        mixer.SetFloat("musicVolume", -20);
        Assert.Equal(0.05f, Heard(), 3);
        mixer.SetFloat("all", -80);
        Assert.Equal(0, Heard());
        Assert.False(mixer.SetFloat("nothing", 0));
    }

    private static float Heard()
    {
        var buffer = new float[64];
        SoundMixer.Mix(buffer);
        return buffer[10];
    }

    [Fact]
    public void A_wave_file_reads()
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        short[] samples = [0, 16384, -16384, 0];
        writer.Write("RIFF"u8);
        writer.Write(36 + samples.Length * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(8000);
        writer.Write(16000);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples)
            writer.Write(sample);
        var clip = AudioClip.Read(".wav", file.ToArray())!;
        Assert.Equal(4 / 8000f, clip.Length);
        Assert.Equal(0.5f, clip.Samples[3], 2);
        Assert.Null(AudioClip.Read(".ogg", [1, 2, 3]));
    }
}
