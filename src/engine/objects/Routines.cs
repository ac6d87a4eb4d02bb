using System.Collections;

namespace Vexa;

/// <summary>Runs the routines of all components.</summary>
internal static class Routines
{
    private static readonly List<Routine> running = [];

    /// <summary>Those whose first step runs at present, each started by the one before.</summary>
    private static readonly List<Routine> starting = [];

    public static Routine? Start(ScriptComponent owner, IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        if (!owner.SceneObject.ActiveInHierarchy)
        {
            EngineLog.Warning($"\"{owner.Name}\" is not active, so its routine {steps.GetType().Name} does not start.");
            return null;
        }
        var routine = new Routine(owner, steps);
        starting.Add(routine);
        routine.Step();
        starting.Remove(routine);
        if (!routine.IsOver)
            running.Add(routine);
        return routine;
    }

    /// <summary>Steps what is due; a routine started meanwhile goes on in the next frame.</summary>
    public static void Run(bool endOfFrame)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            if (!routine.IsOver && routine.WaitsForEndOfFrame == endOfFrame && routine.IsDue())
                routine.Step();
        }
        running.RemoveAll(static r => r.IsOver);
    }

    public static void StopAllOf(ScriptComponent owner) => Stop(owner, null);

    public static void StopAllOn(SceneObject target) => Stop(null, target);

    private static void Stop(ScriptComponent? owner, SceneObject? target)
    {
        StopIn(running);
        StopIn(starting);

        void StopIn(List<Routine> routines)
        {
            for (var i = 0; i < routines.Count; i++)
            {
                var routine = routines[i];
                if (ReferenceEquals(routine.Owner, owner) || target is not null && ReferenceEquals(routine.Owner.Owner, target))
                    routine.Stop();
            }
        }
    }

    public static void Reset()
    {
        for (var i = 0; i < running.Count; i++)
            running[i].Stop();
        running.Clear();
    }
}
