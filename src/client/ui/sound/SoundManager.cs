using System.Collections;
using Vexa;
using XKit;

namespace Orlith;

/// <summary>
/// Plays music, sound effects and voices, each through its own group of the mixer. Of the music at most one piece sounds;
/// effects come from pooled devices; all voices share one source.
/// </summary>
public class SoundManager : IAppModule
{
    private const string MixerPath = "Mixer/AudioMixer.mixer";
    private const string MusicParameter = "musicVolume";
    private const string SoundParameter = "soundVolume";
    private const string VoiceParameter = "voiceVolume";
    private const float Silence = -80;

    /// <summary>So far the voices may be from the player's choice, in decibels, before it is set again.</summary>
    private const float VoiceTolerance = 5;

    private readonly Dictionary<string, AudioSource> MusicSources = [];
    private AudioSource? voiceAudio;
    private AudioMixer? audioMixer;
    private AudioMixerGroup? musicMixerGroup;
    private AudioMixerGroup? soundMixerGroup;
    private AudioMixerGroup? voiceMixerGroup;

    /// <summary>Effects and voices by path; of two that play the same, the first.</summary>
    private readonly Dictionary<string, AudioSource> SoundNameDic = [];

    private float musicVolume;
    private float soundVolume;
    private float voiceVolume;

    public static SoundManager Ins { get; } = new();

    // ---- Coming and going

    public void OnAppStart()
    {
    }

    public IEnumerator OnEnterGame()
    {
        InitMixerData();
        for (var i = 0; i < ConfigMusicList.MusicCount; i++)
            MusicSources[ConfigMusicList.GetMusic(i)] = AddSource(loop: true);
        voiceAudio = AddSource(loop: false);
        PreGameLoader.ModuleEntered();
        yield return null;
    }

    private void InitMixerData()
    {
        if (audioMixer)
            return;
        audioMixer = PrefabCacheUtil.GetAssetsFromMapWithT<AudioMixer>(MixerPath);
        var groups = audioMixer?.FindMatchingGroups("Master") ?? [];
        // What has no group is heard all the same, at its own volume.
        (musicMixerGroup, soundMixerGroup, voiceMixerGroup) = (groups.ElementAtOrDefault(1), groups.ElementAtOrDefault(2), groups.ElementAtOrDefault(3));
        if (voiceMixerGroup is null)
            LogMgr.LogDebug("The mixer is missing or has too few groups:", MixerPath);
    }

    private static AudioSource AddSource(bool loop)
    {
        var source = DefaultSceneObjectInfo.SoundsManager!.SceneObject.AddComponent<AudioSource>();
        (source.Loop, source.PlayOnAwake, source.SpatialBlend) = (loop, false, 0);
        return source;
    }

    public void OnExitGame()
    {
        foreach (var source in MusicSources.Values)
        {
            if (source)
                source.Stop();
            EngineObject.Destroy(source);
        }
        MusicSources.Clear();
    }

    // ---- Volumes, from 0 to 100

    public float MusicVolume
    {
        set => ChangeVolume(ref musicVolume, MusicParameter, value);
    }

    public float SoundVolume
    {
        set => ChangeVolume(ref soundVolume, SoundParameter, value);
    }

    public float VoiceVolume
    {
        set => ChangeVolume(ref voiceVolume, VoiceParameter, value);
    }

    /// <summary>Makes the player's volumes heard; the scripts call it once the mixer is there.</summary>
    public void InitSoundData()
    {
        MusicVolume = SoundValueConfig.MusicVolume;
        SoundVolume = SoundValueConfig.SoundVolume;
        VoiceVolume = SoundValueConfig.VoiceVolume;
        SetVolume(SoundParameter, SoundValueConfig.SoundVolume);
        SetVolume(MusicParameter, SoundValueConfig.MusicVolume);
        SetVolume(VoiceParameter, SoundValueConfig.VoiceVolume);
    }

    private void ChangeVolume(ref float volume, string parameter, float value)
    {
        if (volume == value)
            return;
        volume = value;
        SetVolume(parameter, value);
    }

    private void SetVolume(string parameter, float volume)
    {
        LogMgr.LogDebug($"SetVolume mixterName[{parameter}] value[{volume}]");
        if (audioMixer)
            audioMixer.SetFloat(parameter, ToDecibels(volume));
    }

    private static float ToDecibels(float volume)
    {
        var decibels = volume * 0.5f - 50;
        return MathF.Abs(decibels + 50) < 0.2f ? Silence : decibels;
    }

    // ---- Playing

    /// <param name="audioType">Which way it takes through the mixer.</param>
    /// <param name="resPath">The clip; of music, an entry of the music list.</param>
    /// <param name="soundLoop">For effects: plays until it is stopped.</param>
    /// <param name="audioSource">For music and voices: another source than the usual one.</param>
    /// <param name="action">Never called.</param>
    /// <returns>The source that plays, or null.</returns>
    public AudioSource? PlaySound(MAudioType audioType, string resPath, bool soundLoop, AudioSource? audioSource, Action<AudioData>? action)
    {
        if (string.IsNullOrEmpty(resPath))
        {
            LogMgr.LogDebug("The resPath  don't exist");
            return null;
        }
        return audioType switch
        {
            MAudioType.MUSIC => PlayMusic(resPath, audioSource),
            MAudioType.SOUND => PlayEffect(resPath, soundLoop),
            MAudioType.VOICE => PlayVoice(resPath, audioSource),
            _ => audioSource,
        };
    }

    private AudioSource? PlayMusic(string resPath, AudioSource? source)
    {
        if (!source && !MusicSources.TryGetValue(resPath, out source))
        {
            LogMgr.LogError("The Music[" + resPath + "] Don't exist");
            return null;
        }
        if (!source.Clip)
        {
            source.OutputGroup = musicMixerGroup;
            source.Clip = PrefabCacheUtil.GetAssetsFromMapWithT<AudioClip>(resPath);
        }
        foreach (var (path, other) in MusicSources)
        {
            if (path != resPath && other.IsPlaying)
                other.Stop();
        }
        // Stopping switches a source off.
        source.Enabled = true;
        if (!source.IsPlaying)
            source.Play();
        return source;
    }

    private AudioSource? PlayEffect(string resPath, bool loop)
    {
        if (LoadClip(resPath) is not { } clip || PlayDyNamicSound(false) is not { } device)
            return null;
        device.SoundName = resPath;
        var source = device.MAudioSource;
        (source.OutputGroup, source.Clip, source.Enabled) = (soundMixerGroup, clip, true);
        var data = new AudioData(clip, device.ListenPlaySoundEnd);
        SoundNameDic.TryAdd(resPath, source);
        if (loop)
        {
            source.Loop = true;
            source.Play();
        }
        else
        {
            source.PlayOneShot(clip);
            data.action(data);
        }
        return source;
    }

    private AudioSource? PlayVoice(string resPath, AudioSource? source)
    {
        if (LoadClip(resPath) is not { } clip)
            return null;
        if (!source)
            source = voiceAudio;
        if (!source)
            return null;
        (source.Clip, source.Enabled) = (clip, true);
        SoundNameDic.TryAdd(resPath, source);
        source.OutputGroup = voiceMixerGroup;
        CheckVoiceVolume();
        source.PlayOneShot(clip);
        return source;
    }

    private static AudioClip? LoadClip(string resPath)
    {
        var clip = PrefabCacheUtil.GetAssetsFromMapWithT<AudioClip>(resPath);
        if (!clip)
            LogMgr.LogDebug("The clip don't exist");
        return clip;
    }

    /// <summary>Voices have been heard at a volume that nobody chose; this sets it right.</summary>
    private void CheckVoiceVolume()
    {
        var stored = SoundValueConfig.VoiceVolume;
        var expected = ToDecibels(stored);
        LogMgr.LogDebug($"保存的语音大小:{stored},转化的语音大小{expected}");
        var current = 0f;
        audioMixer?.GetFloat(VoiceParameter, out current);
        LogMgr.LogDebug($"当前的语音大小:{current}");
        if (MathF.Abs(current - expected) <= VoiceTolerance)
            return;
        LogMgr.LogDebug("Error,保存的语音大小和当前播放的语音大小不一致...");
        SetVolume(VoiceParameter, stored);
    }

    /// <summary>Takes a device for a sound effect from the pool.</summary>
    public SoundDevice? PlayDyNamicSound(bool isLoop)
    {
        if (PoolUtil.GetDefault().SpawnObj(SoundDevice.Template) is not { } obj)
        {
            LogMgr.LogDebug("soundDeviceObj is not Exist");
            return null;
        }
        obj.Transform.SetParent(DefaultSceneObjectInfo.SoundsManager, false);
        (obj.Transform.LocalPosition, obj.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
        if (obj.GetComponent<SoundDevice>() is not { } device)
        {
            LogMgr.LogDebug("soundDeviceObj has no [soundDevice Component]");
            return null;
        }
        device.SetIsLoop(isLoop);
        return device;
    }

    // ---- Stopping

    public void StopSoundEffect(AudioSource? audioSource)
    {
        if (!audioSource)
            return;
        audioSource.Enabled = false;
        audioSource.GetComponent<SoundDevice>()?.PlaySoundEnd();
    }

    public void StopSoundByName(string name)
    {
        if (!string.IsNullOrEmpty(name) && SoundNameDic.TryGetValue(name, out var source))
            StopSoundEffect(source);
    }

    public void RemoveSoundByName(string resPath)
    {
        if (!string.IsNullOrEmpty(resPath))
            SoundNameDic.Remove(resPath);
    }
}
