using Vexa;

/// <summary>A clip of a view.</summary>
public class ViewAnimationClip(AnimationClip clip, bool isOpenAni)
{
    public AnimationClip Clip { get; } = clip;

    /// <summary>Shows how the view opens; it is played backwards for closing.</summary>
    public bool IsOpenAni { get; } = isOpenAni;

    public string Name => Clip.Name;
}
