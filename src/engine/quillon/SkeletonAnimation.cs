namespace Vexa.Quillon;

/// <summary>A skeleton in the world that plays what its <see cref="State"/> is told.</summary>
public sealed class SkeletonAnimation : SkeletonRenderer
{
    /// <summary>What it begins with, on track 0.</summary>
    [Setting] private string animation = "";
    [Setting] private bool loop = true;

    public float Speed = 1;

    /// <summary>Goes by real time, also while the game's stands still.</summary>
    public bool Unscaled;

    public SkeletonState State => Tracks;

    private protected override void Begin()
    {
        if (Data && animation.Length > 0)
            State.Play(0, animation, loop);
    }

    public override void LateUpdate() => Advance((Unscaled ? Time.UnscaledDeltaTime : Time.DeltaTime) * Speed);
}
