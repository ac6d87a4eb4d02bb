/*
 * Checks playback, mixer groups, snapshots and looping without a sound device. Most tests play
 * clips of a constant 0.5, so the level that Heard reads is 0.5 times the volume of the groups.
 * Time passes either by Host.Step or by the frames that Listener.Hear takes, and both move a
 * source on.
 */
using Vexa;
using Xunit;

namespace Tests;

public class SoundTests : TestWorld
{
    /// <summary>
    /// Two samples, left and right, for each of the 24000 frames of a second.
    /// </summary>
    private static AudioClip Tone(float seconds) => new([.. Enumerable.Repeat(0.5f, (int)(seconds * 24000) * 2)], 24000);

    private readonly AudioSource source = new SceneObject("source").AddComponent<AudioSource>();

    [Fact]
    public void A_sound_ends_after_its_length_without_a_device()
    {
        source.Clip = Tone(2);
        source.Play();
        // At 1.9 of 2 seconds it still plays; the next step brings it to 2.1.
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
        // One frame of two samples. The source still loops from above, so it must wrap round and
        // not end.
        source.Clip = new([1, 1], 192000);
        source.Play();
        Host.Step();
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Volumes_in_decibels_multiply_along_the_groups()
    {
        var mixer = new AudioMixer("Master = all\nMaster/music = musicVolume\nMaster/voice");
        // The match includes the group itself and the groups below it.
        Assert.Equal(["Master", "music", "voice"], mixer.FindMatchingGroups("Master").Select(g => g.Name));
        source.OutputGroup = mixer.FindMatchingGroups("music")[0];
        source.PlayOneShot(Tone(1));
        Assert.Equal(0.5f, Heard(), 3);
        mixer.SetFloat("musicVolume", -20);
        // -20 decibels are a factor of 0.1.
        Assert.Equal(0.05f, Heard(), 3);
        mixer.SetFloat("all", -80);
        var buffer = new float[64];
        SoundMixer.Mix(buffer);
        // At -80 the result is exactly zero, not merely faint, and a silent source goes on
        // playing.
        Assert.True(source.IsPlaying && buffer.All(sample => sample == 0));
        Assert.False(mixer.SetFloat("nothing", 0));
    }

    [Fact]
    public void A_snapshot_fades_in_on_top_of_the_chosen_volumes()
    {
        var mixer = new AudioMixer("Master\nMaster/music = musicVolume\n[usual]\nMaster: -20\n[dialogue]\nMaster/music: -60");
        (source.OutputGroup, source.Clip, source.Loop) = (mixer.FindMatchingGroups("music")[0], Tone(1), true);
        source.Play();
        mixer.SetFloat("musicVolume", 20);
        // The first snapshot holds from the start: its -20 on Master and the chosen +20 on music
        // cancel out.
        Assert.Equal(0.5f, Heard(), 3);
        mixer.FindSnapshot("dialogue")!.TransitionTo(2);
        Host.Step(1, 1);
        // Half way, in decibels, Master is at -10 and the snapshot's music at -30. With the chosen
        // +20 that makes -20, a tenth of 0.5. Master is not named in "dialogue" and so goes to 0.
        Assert.Equal(0.05f, Heard(), 3);

        // Turned back half way, it goes on from where it stands.
        mixer.FindSnapshot("usual")!.TransitionTo(1);
        Assert.Equal(0.05f, Heard(), 3);
        Host.Step(1, 5);
        Assert.Equal(0.5f, Heard(), 3);
        Assert.Throws<FormatException>(() => new AudioMixer("Master\n[usual]\nMaster/musik: -3"));
    }

    [Fact]
    public void A_template_names_a_group_and_its_copies_keep_it()
    {
        var mixer = new AudioMixer("Master\nMaster/music\nMaster/voice");
        var template = TreeFile.Read("- radio\n  AudioSource\n    outputGroup: mixer/main#Master/voice", "radio").Build((path, _) => path == "mixer/main" ? mixer : null)[0];
        // The copy must refer to the mixer's own group, or later volume changes would not reach
        // it.
        Assert.Same(mixer.FindMatchingGroups("voice")[0], EngineObject.Instantiate(template).GetComponent<AudioSource>()!.OutputGroup);
    }

    [Fact]
    public void Long_music_loops_without_a_gap_and_is_never_decoded_whole()
    {
        const int Frames = 1_000_003;
        // The clip has the mixer's own rate, so frames come through unconverted and can be
        // compared exactly.
        source.Clip = new([.. Enumerable.Range(0, 2 * Frames).Select(i => Sample(i / 2))], SoundMixer.SamplesPerSecond);
        source.Loop = true;
        var before = GC.GetAllocatedBytesForCurrentThread();
        source.Play();
        // The samples take about 8 MB as floats, so a limit of 3 MiB shows that they are not
        // unpacked at once.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 3 << 20);
        var heard = Listener.Hear(2 * Frames + 1000);
        // Finds the first frame that differs, or -1 for none. The comparison runs over two loop
        // points.
        Assert.Equal(-1, Enumerable.Range(0, heard.Count).FirstOrDefault(i => heard[i].Left != Sample(i % Frames), -1));

        // Without its loop it ends with the round that it is in.
        source.Loop = false;
        // Playback was 1000 frames into the third round, so it stops at the end of that round, and
        // Hear returns fewer frames than asked.
        Assert.Equal(3 * Frames, heard.Count + Listener.Hear(2 * Frames).Count);

        // Starts above zero, so silence at a loop point cannot pass for a sample.
        static float Sample(int frame) => (frame + 1f) / Frames;
    }

    private static float Heard() => Listener.Hear(1)[0].Left;
}
