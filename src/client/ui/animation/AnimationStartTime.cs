using Vexa;

/// <summary>Starts an animation somewhere within its clip, so that copies of one template don't move in step.</summary>
public class AnimationStartTime : ScriptComponent
{
    /// <summary>Seconds.</summary>
    public float startTime;
    public string animationName = "Take 001";
    public Animation? _animation;

    public override void OnEnable()
    {
        if (!_animation)
            return;
        if (_animation.GetState(animationName) is { } state)
            state.Time = startTime;
        else
            EngineLog.Error($"The animation of \"{_animation.Name}\" has no clip \"{animationName}\".");
        _animation.Play();
    }
}
