using Vexa;

/// <summary>Passes on the events of the clips that its object plays.</summary>
public class AnimationEventTrigger : ScriptComponent
{
    public event Action<int>? OnTrigger;

    /// <summary>Clips call this by its name.</summary>
    public void OnEvent(int i) => OnTrigger?.Invoke(i);

    public override void OnDestroy() => OnTrigger = null;
}
