/*
 * Keeps a queue of components waiting for their start and two call lists, for update and late
 * update. Add and Remove enter and take out a component as it begins or stops running, going by
 * its StepList. RunStartAndUpdate works through the queue first, so a component started there gets
 * its update in the same pass. Steps may add or remove components during a walk, so removal only
 * leaves a gap.
 */
namespace Vexa;

/// <summary>Calls the per-frame steps of all running components in the order in which they were enabled.</summary>
internal static class FrameSteps
{
    private static readonly List<Behaviour> starts = [];
    private static readonly CallList updates = new();
    private static readonly CallList lateUpdates = new();

    public static void Add(Behaviour component, ref StepList steps)
    {
        if (steps.Start)
        {
            // Cleared in the caller's own field through the ref, so enabling the component again
            // does not queue a second start.
            steps.Start = false;
            component.AwaitsStart = true;
            starts.Add(component);
        }
        if (steps.Update)
            updates.Add(component);
        if (steps.LateUpdate)
            lateUpdates.Add(component);
    }

    public static void Remove(Behaviour component, StepList steps)
    {
        if (steps.Update)
            updates.Remove(component);
        if (steps.LateUpdate)
            lateUpdates.Remove(component);
    }

    public static void RunStartAndUpdate()
    {
        // A component switched off before its start keeps its place until it runs again.
        var kept = 0;
        // Count is read anew each round, so a component that a start step enables is started in
        // this same pass.
        for (var i = 0; i < starts.Count; i++)
        {
            var component = starts[i];
            if (component.IsActiveAndEnabled)
            {
                component.AwaitsStart = false;
                Guard.Run(component, static c => c.Start(), nameof(Behaviour.Start));
            }
            else if (component)
            {
                // kept never exceeds i, so this overwrites only entries already read; destroyed
                // components are dropped.
                starts[kept++] = component;
            }
        }
        starts.RemoveRange(kept, starts.Count - kept);
        updates.Run(static c => c.Update(), nameof(Behaviour.Update));
    }

    public static void RunLateUpdate() => lateUpdates.Run(static c => c.LateUpdate(), nameof(Behaviour.LateUpdate));

    public static void Reset()
    {
        starts.Clear();
        updates.Clear();
        lateUpdates.Clear();
    }

    /// <summary>A list that may change while it is walked; what is added meanwhile waits for the next frame.</summary>
    private sealed class CallList
    {
        private readonly List<Behaviour?> items = [];
        private readonly Dictionary<Behaviour, int> places = new(ReferenceEqualityComparer.Instance);
        private int gaps;

        public void Add(Behaviour component)
        {
            places[component] = items.Count;
            items.Add(component);
        }

        public void Remove(Behaviour component)
        {
            if (!places.Remove(component, out var index))
                return;
            // Closing up here would shift later items under a running walk and make it skip one.
            items[index] = null;
            gaps++;
        }

        public void Run(Action<Behaviour> step, string stepName)
        {
            if (gaps > 0)
                CloseGaps();
            var count = items.Count;
            // count leaves out items added during the walk; the second test ends it when a step
            // clears the list.
            for (var i = 0; i < count && i < items.Count; i++)
            {
                if (items[i] is { AwaitsStart: false } component)
                    Guard.Run(component, step, stepName);
            }
        }

        public void Clear()
        {
            items.Clear();
            places.Clear();
            gaps = 0;
        }

        /// <summary>
        /// Moves items down in order and renews their places: A, gap, C becomes A, C, and C's place
        /// goes from 2 to 1.
        /// </summary>
        private void CloseGaps()
        {
            var kept = 0;
            for (var i = 0; i < items.Count; i++)
            {
                if (items[i] is not { } item)
                    continue;
                places[item] = kept;
                items[kept++] = item;
            }
            items.RemoveRange(kept, items.Count - kept);
            gaps = 0;
        }
    }
}
