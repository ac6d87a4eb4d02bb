/*
 * Starts routines and steps those that are due, from one shared list. Start runs the first step at
 * once and lists the routine only if it isn't over by then. A stopped routine stays listed, but is
 * skipped, until Run or Reset clears it out.
 */
using System.Collections;

namespace Vexa;

/// <summary>Runs the routines of all components.</summary>
internal static class Routines
{
    /// <summary>Routines that start routines in their first step nest on the stack, which must not run out.</summary>
    private const int DeepestStart = 200;

    private static readonly List<Routine> running = [];
    private static int starting;

    public static Routine? Start(ScriptComponent owner, IEnumerator steps)
    {
        ArgumentNullException.ThrowIfNull(steps);
        if (!owner.SceneObject.ActiveInHierarchy)
        {
            EngineLog.Warning($"\"{owner.Name}\" is not active, so its routine {steps.GetType().Name} does not start.");
            return null;
        }
        if (starting >= DeepestStart)
            throw new InsufficientExecutionStackException("too many routines within one another");
        // Goes into its owner's list before the first step, since a routine that ends in that step
        // takes itself out again.
        var routine = new Routine(owner, steps);
        (owner.OwnRoutines ??= []).Add(routine);
        // Counts starts nested in one another, not running routines: with 200 open, the next
        // throws.
        starting++;
        routine.Step();
        starting--;
        if (!routine.IsOver)
            running.Add(routine);
        return routine;
    }

    /// <summary>Steps what is due; a routine started meanwhile goes on in the next frame.</summary>
    public static void Run(bool endOfFrame)
    {
        // Steps may append routines; the fixed count leaves those for a later pass.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            if (!routine.IsOver && routine.WaitsForEndOfFrame == endOfFrame && routine.IsDue())
                routine.Step();
        }
        running.RemoveAll(static r => r.IsOver);
    }

    public static void StopAllOf(ScriptComponent owner)
    {
        if (owner.OwnRoutines is not { Count: > 0 } routines)
            return;
        // Stop can remove the routine from this list, so a copy is walked.
        foreach (var routine in routines.ToArray())
            routine.Stop();
    }

    public static void StopAllOn(SceneObject target)
    {
        // Index 0 is the transform.
        for (var i = 1; i < target.ComponentCount; i++)
        {
            if (target.ComponentAt(i) is ScriptComponent script)
                StopAllOf(script);
        }
    }

    public static void Reset()
    {
        // Count is read anew each round, so routines started during clean-up are stopped too.
        for (var i = 0; i < running.Count; i++)
            running[i].Stop();
        running.Clear();
    }
}
