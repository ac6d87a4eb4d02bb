using System.Collections;
using Vexa;
using XKit;

namespace Orlith;

/// <summary>Plays one sound effect and goes back to its pool when that has ended.</summary>
[Requires(typeof(AudioSource))]
public class SoundDevice : ScriptComponent
{
    public const string Template = "Prefabs/sound/soundDevice";

    private AudioSource mAudioSource = null!;
    private Routine? wait;

    /// <summary>The path of what it plays; empty while it is idle.</summary>
    public string SoundName { get; set; } = "";

    public AudioSource MAudioSource => mAudioSource;

    public override void Awake()
    {
        mAudioSource = GetComponent<AudioSource>()!;
        (mAudioSource.PlayOnAwake, mAudioSource.SpatialBlend) = (false, 0);
    }

    public override void OnDestroy()
    {
        StopAllRoutines();
        ClearData();
    }

    public void SetIsLoop(bool isLoop) => mAudioSource.Loop = isLoop;

    /// <summary>Waits until the clip must have ended.</summary>
    public void ListenPlaySoundEnd(AudioData audioData) => wait = StartRoutine(EndAfter(audioData.audioClip.Length));

    private IEnumerator EndAfter(float seconds)
    {
        yield return new WaitForSeconds(seconds);
        PlaySoundEnd();
    }

    /// <summary>Back to the pool, now.</summary>
    public void PlaySoundEnd()
    {
        wait?.Stop();
        wait = null;
        // A sound that has ended already may be stopped once more by whoever kept its source.
        var item = XT.AddComponentIfNotExist<PoolItemObject>(SceneObject);
        if (item.isPooled)
            return;
        item.poolItemName = Template;
        // The game may have been left meanwhile, and its pools with it.
        var pools = PoolUtil.GetDefault();
        if (!PoolUtil.IsPoolExist(Template))
            PoolUtil.CreatePool(Template);
        pools.DeSpawn(item);
        SoundManager.Ins.RemoveSoundByName(SoundName);
        ClearData();
    }

    public void ClearData()
    {
        (mAudioSource.Clip, mAudioSource.OutputGroup) = (null, null);
        SoundName = "";
    }
}
