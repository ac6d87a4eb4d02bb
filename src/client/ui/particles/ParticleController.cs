using Vexa;

/// <summary>Hides the particles that can be seen on and below its object, and later shows exactly those again.</summary>
public class ParticleController : ScriptComponent
{
    /// <summary>Null while nothing is hidden.</summary>
    private HashSet<ParticleSystemRenderer>? Renderers { get; set; }

    public void CatchEnabledRendering()
    {
        var found = GetComponentsInChildren<ParticleSystemRenderer>();
        if (found.Length == 0)
            return;
        RevertEnabledRendering();
        Renderers = [.. found.Where(static renderer => renderer.Enabled)];
        foreach (var renderer in Renderers)
            renderer.Enabled = false;
    }

    /// <summary>Those whose objects have been switched off meanwhile stay hidden and are forgotten.</summary>
    public void RevertEnabledRendering()
    {
        if (Renderers is not { Count: > 0 } || GetComponentsInChildren<ParticleSystemRenderer>() is not { Length: > 0 } found)
            return;
        foreach (var renderer in found.Where(Renderers.Contains))
            renderer.Enabled = true;
        Renderers = null;
    }
}
