/*
 * Runs SoundManager as a game module against small generated bundles and checks which sources
 * play, through which mixer group, at what level, and when they return to their pool. The
 * constructor writes the music list and the bundles before it enters the game, since the manager
 * works from them, and Dispose undoes this in reverse. Tests start sounds with Play and read the
 * mixer in decibels with Level.
 */
using System.Text;
using Orlith;
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public sealed class SoundTests : IDisposable
{
    private readonly RunningClient client;
    private readonly BundleTree bundles;

    public SoundTests(RunningClient client)
    {
        this.client = client;
        client.Write("android/Doc/store/ConfigMusicList.txt", """{"MusicList":["music/a.mp3","music/b.mp3"]}""");
        // The bundles hold .wav files while the tests and the music list ask for .mp3, so a sound
        // is found whatever its extension.
        bundles = new(client, "",
            ("mixer.ab", [("AudioMixer.mixer", "Master\nMaster/music = musicVolume\nMaster/sound = soundVolume\nMaster/voice = voiceVolume")]),
            ("music.ab", [("a.wav", Wave(10)), ("b.wav", Wave(10))]),
            ("sounds.ab", [("click.wav", Wave(0.5f)), ("hello.wav", Wave(1))]),
            ("prefabs/sound.ab", [("soundDevice.tree", "- soundDevice\n  SoundDevice")]));
        ConfigMusicList.Reload();
        RunningClient.UseModules(SoundManager.Ins);
        GameInitObject.Ins.DoOnEnterGame();
        client.Host.Step(2);
        SoundManager.Ins.InitSoundData();
        // Drops what the start logged, so that the tests' checks of the log see their own lines.
        client.Log.Clear();
    }

    public void Dispose()
    {
        // The exit has to come while SoundManager is still the installed module, and before its
        // bundles go.
        GameInitObject.Ins.DoModuleOnExitGame();
        RunningClient.UseOwnModules();
        bundles.Dispose();
    }

    /// <summary>A silent file of 8000 bytes a second.</summary>
    private static string Wave(float seconds)
    {
        var length = (int)(seconds * 8000);
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        // The size counts what follows this field: 4 bytes for WAVE, 24 for the format chunk, 8
        // for the data header, then the samples. Half a second gives 36 + 4000.
        writer.Write(36 + length);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write([1, 0, 1, 0]);
        writer.Write(8000);
        writer.Write(8000);
        writer.Write([1, 0, 8, 0]);
        writer.Write("data"u8);
        writer.Write(length);
        // In unsigned 8-bit sound 128 is the middle, hence silence.
        writer.Write(Enumerable.Repeat((byte)128, length).ToArray());
        // Latin-1 maps each byte to the character of the same number, so the binary file survives
        // as the text that the bundle takes.
        return Encoding.Latin1.GetString(stream.ToArray());
    }

    private static AudioSource? Play(MAudioType type, string path, bool loop = false) => SoundManager.Ins.PlaySound(type, path, loop, null, null);

    private static float Level(string parameter)
    {
        PrefabCacheUtil.GetAssetsFromMapWithT<AudioMixer>("Mixer/AudioMixer.mixer")!.GetFloat(parameter, out var level);
        return level;
    }

    [Fact]
    public void At_most_one_piece_of_music_sounds()
    {
        var a = Play(MAudioType.MUSIC, "music/a.mp3")!;
        client.Host.Step(5);
        var b = Play(MAudioType.MUSIC, "music/b.mp3")!;
        Assert.Equal((false, true), (a.IsPlaying, b.IsPlaying));
        // Asking for the piece that is already playing returns its source instead of starting
        // another.
        Assert.Same(b, Play(MAudioType.MUSIC, "music/b.mp3"));
        Assert.Equal("music", b.OutputGroup!.Name);

        SoundManager.Ins.StopSoundEffect(b);
        Assert.False(b.IsPlaying);
        Assert.True(Play(MAudioType.MUSIC, "music/b.mp3")!.IsPlaying);
        Assert.Null(Play(MAudioType.MUSIC, "music/c.mp3"));
        Assert.Contains(client.Log, line => line.Contains("The Music[music/c.mp3] Don't exist"));
    }

    [Fact]
    public void Effects_go_back_to_their_pool_once()
    {
        var pool = PoolUtil.GetDefault().GetPoolItems(SoundDevice.Template)!;
        var first = Play(MAudioType.SOUND, "sounds/click.mp3")!;
        var second = Play(MAudioType.SOUND, "sounds/click.mp3")!;
        Assert.Equal((false, 1), (first == second, pool.poolItemObjects.Count));
        // Two sources play this name, and one call stops the earlier one alone: its device goes
        // back, and the count rises from 1 to 2.
        SoundManager.Ins.StopSoundByName("sounds/click.mp3");
        Assert.Equal((false, true, 2), (first.IsPlaying, second.IsPlaying, pool.poolItemObjects.Count));
        client.Host.Step(40);
        // The second source has run out by now and gone back by itself. The first went back
        // before, so stopping it again must not return it twice, which would make 4.
        SoundManager.Ins.StopSoundEffect(first);
        Assert.Equal(3, pool.poolItemObjects.Count);

        var loop = Play(MAudioType.SOUND, "sounds/click.mp3", loop: true)!;
        client.Host.Step(100);
        Assert.True(loop.IsPlaying);
        SoundManager.Ins.StopSoundByName("sounds/click.mp3");
        Assert.Equal((false, 3), (loop.IsPlaying, pool.poolItemObjects.Count));
        Assert.DoesNotContain(client.Log, line => line.Contains("DeSpawn"));
    }

    [Fact]
    public void Volumes_are_kept_and_a_voice_is_heard_at_the_chosen_one()
    {
        // The level is half the volume less 50, so 50 gives -25 and 1 gives -49.5. At 0.3 that
        // would be -49.85, but so small a volume is muted at -80.
        foreach (var (volume, level) in new (float, float)[] { (100, 0), (50, -25), (0.3f, -80), (1, -49.5f) })
        {
            SoundValueConfig.VoiceVolume = volume;
            Assert.Equal((volume, level), (SoundValueConfig.VoiceVolume, Level("voiceVolume")));
        }
        SoundValueConfig.VoiceVolume = 80;
        // Moves the mixer away from the chosen volume, so that -10 below can come from nothing but
        // Play setting it again.
        PrefabCacheUtil.GetAssetsFromMapWithT<AudioMixer>("Mixer/AudioMixer.mixer")!.SetFloat("voiceVolume", 0);
        var voice = Play(MAudioType.VOICE, "sounds/hello.mp3")!;
        Assert.Equal((true, -10, "voice"), (voice.IsPlaying, Level("voiceVolume"), voice.OutputGroup!.Name));
        Assert.Null(Play(MAudioType.VOICE, "sounds/none.mp3"));
    }

    [Theory]
    [InlineData("other.mixer", null)]
    [InlineData("AudioMixer.mixer", "music")]
    public void The_game_is_entered_and_heard_without_a_whole_mixer(string mixerFile, string? musicGroup)
    {
        GameInitObject.Ins.DoModuleOnExitGame();
        AssetsModule.Ins.OnExitGame();
        // One case has no mixer under the expected name, so music plays without a group; the other
        // has a music group but no voice group and no volume parameters.
        _ = new BundleTree(client, "", ("mixer.ab", [(mixerFile, "Master\nMaster/music")]));
        GameInitObject.Ins.DoOnEnterGame();
        client.Host.Step(2);
        SoundManager.Ins.InitSoundData();
        var music = Play(MAudioType.MUSIC, "music/a.mp3")!;
        Assert.Equal((true, musicGroup, true), (music.IsPlaying, music.OutputGroup?.Name, Play(MAudioType.VOICE, "sounds/hello.mp3")!.IsPlaying));
        Assert.DoesNotContain(client.Log, line => line.StartsWith("Exception"));
    }

    [Fact]
    public void Scripts_find_a_snapshot_and_go_over_to_it()
    {
        using var game = new ScriptedGame(client);
        // The name comes back only if both checks before it hold, as Lua's "and" would otherwise
        // return false. The mixer is used after the source that led to it is destroyed.
        Assert.Equal("quiet", ScriptedGame.Run("""
            local source = Vexa.SceneObject('radio'):AddComponent(Vexa.AudioSource)
            source.OutputGroup = Vexa.AudioMixer('Master\n[usual]\n[quiet]\nMaster: -20'):FindMatchingGroups('Master')[0]
            local mixer = source.OutputGroup.AudioMixer
            Vexa.EngineObject.DestroyImmediate(source.SceneObject)
            local quiet = mixer:FindSnapshot('quiet')
            quiet:TransitionTo(0.5)
            return quiet.AudioMixer == mixer and mixer:FindSnapshot('loud') == nil and quiet.Name
            """));
    }
}
