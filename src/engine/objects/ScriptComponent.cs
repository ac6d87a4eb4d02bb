using System.Collections;

namespace Vexa;

/// <summary>Base of the components that a game writes: routines, and word of what happens around the object.</summary>
public abstract class ScriptComponent : Behaviour
{
    /// <summary>Those that it has started and that are not over.</summary>
    internal List<Routine>? OwnRoutines { get; set; }

    /// <summary>
    /// Starts a routine; its first step runs inside this call. Null when the object is not active.
    /// It stops when the object is deactivated or destroyed, not when only this component is switched off.
    /// </summary>
    public Routine? StartRoutine(IEnumerator steps) => Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Routines.StopAllOf(this);

    /// <summary>The application was minimised or restored.</summary>
    public virtual void OnPause(bool paused)
    {
    }

    public virtual void OnQuit()
    {
    }

    public virtual void OnParentChanged()
    {
    }

    /// <summary>The object's rectangle has another size than before.</summary>
    public virtual void OnRectangleChanged()
    {
    }

    /// <summary>The object came under another canvas, or under none.</summary>
    public virtual void OnCanvasChanged()
    {
    }
}
