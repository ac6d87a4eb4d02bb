namespace Vexa.Quillon;

/// <summary>
/// A skeleton in the world that plays the animation named like the state that its object's animator is in, at that one's time.
/// It loops when the state's clip does, and plays on to its own end when the clip is shorter.
/// </summary>
[Requires(typeof(Animator))]
public sealed class SkeletonAnimator : SkeletonRenderer
{
    private Animator? animator;
    private AnimationState? followed;
    private TrackEntry? entry;

    public override void Awake() => animator = GetComponent<Animator>();

    private protected override void Begin() => (followed, entry) = (null, null);

    public override void LateUpdate()
    {
        if (animator is not { IsActiveAndEnabled: true, Current: { } state } || !Data)
            return;
        if (state != followed)
        {
            (entry, followed) = (Tracks.Play(0, state.Name, state.Clip.WrapMode == WrapMode.Loop), state);
            // A clip that is over no longer tells its time.
            entry?.Time = state.Length;
        }
        if (state.IsPlaying)
            entry?.Time = state.Time;
        entry?.Speed = state.IsPlaying ? 0 : animator.Speed;
        Advance(Time.DeltaTime);
    }
}
