using Vexa;

/// <summary>
/// Holds animations and animators at their first frame and lets each go after its own delay, in real seconds. A delay is used
/// up: when the component is switched on again, what has had its wait starts at once.
/// </summary>
public class DelayAnimation : ScriptComponent
{
    public abstract class Delay
    {
        /// <summary>The seconds left.</summary>
        public float delay;

        public bool Played { get; set; }

        /// <summary>True when the wait ends with these seconds.</summary>
        internal bool CountDown(float seconds) => !Played && (Played = (delay -= seconds) <= 0);
    }

    [Setting]
    public sealed class AnimationDelay : Delay
    {
        public Animation? animation;

        internal AnimationState? State => animation && animation.Clip ? animation.GetState(animation.Clip.Name) : null;
    }

    [Setting]
    public sealed class AnimatorDelay : Delay
    {
        public Animator? animator;
    }

    public List<AnimationDelay> AnimationArgs = [];
    public List<AnimatorDelay> AnimatorArgs = [];

    /// <summary>The steady clock at <see cref="LastTime"/>: local time jumps when summer time begins and ends.</summary>
    private float lastRealtime;

    public Dictionary<int, AnimationDelay> UpdateAnimation { get; } = [];
    public Dictionary<int, AnimatorDelay> UpdateAnimator { get; } = [];
    public bool IsTimeInited { get; set; }

    /// <summary>The local time of the last update.</summary>
    public DateTime LastTime { get; set; }

    public override void OnEnable()
    {
        AnimationArgs.ForEach(Hold);
        AnimatorArgs.ForEach(Hold);
    }

    private void Hold(AnimationDelay entry)
    {
        if (!entry.animation)
            return;
        if (entry.State is not { } state)
        {
            EngineLog.Error("null == state[" + entry.animation.Clip?.Name + "]");
            return;
        }
        entry.animation.Play();
        state.Time = 0;
        entry.animation.Sample();
        state.Speed = 0;
        entry.Played = false;
        UpdateAnimation[UpdateAnimation.Count] = entry;
    }

    private void Hold(AnimatorDelay entry)
    {
        if (!entry.animator || entry.animator.CurrentClips is not [var clip, ..])
            return;
        entry.animator.Play(clip.Name);
        entry.animator.Update(0);
        entry.animator.Speed = 0;
        entry.Played = false;
        UpdateAnimator[UpdateAnimator.Count] = entry;
    }

    public override void Update()
    {
        var seconds = IsTimeInited ? Time.RealtimeSinceStartup - lastRealtime : 0;
        (IsTimeInited, LastTime, lastRealtime) = (true, DateTime.Now, Time.RealtimeSinceStartup);
        foreach (var entry in UpdateAnimation.Values)
        {
            if (entry.CountDown(seconds))
                entry.State?.Speed = 1;
        }
        foreach (var entry in UpdateAnimator.Values)
        {
            if (entry.CountDown(seconds))
                entry.animator?.Speed = 1;
        }
    }

    public override void OnDestroy()
    {
        AnimationArgs.Clear();
        AnimatorArgs.Clear();
    }
}
