using System.Runtime.InteropServices;

namespace Vexa.UI;

/// <summary>Arranges the rectangles that were marked, once a frame and before the meshes are built.</summary>
public static class LayoutRebuilder
{
    /// <summary>A layout that marks itself again each time settles over the next frames instead of holding this one up.</summary>
    private const int MostPasses = 8;

    private static readonly List<RectTransform> queue = [];
    private static readonly List<(int Depth, RectTransform Rect)> current = [];

    /// <summary>The rectangle whose controllers are being called.</summary>
    private static RectTransform? working;

    /// <summary>One that they are resizing, and the step of the pass under way that follows from it: it needs no further pass.</summary>
    private static (RectTransform? Rect, LayoutStep Next) resizing;

    /// <summary>Arranges a rectangle, and the groups around it that depend on its size, before the next picture.</summary>
    public static void MarkLayoutForRebuild(RectTransform rect)
    {
        if (!rect)
            return;
        if (ReferenceEquals(rect, resizing.Rect))
        {
            rect.Layout.GoBackTo(resizing.Next);
            resizing = default;
            return;
        }
        for (var here = rect; here is not null; here = GroupAround(here))
        {
            here.Layout.GoBackTo(LayoutStep.MeasureWidths);
            if (here.Layout.IsQueued || !Has<ILayoutController>(here))
                continue;
            here.Layout.IsQueued = true;
            queue.Add(here);
        }
    }

    /// <summary>Arranges a rectangle and all below it within the call, marked or not.</summary>
    public static void ForceRebuildLayoutImmediate(RectTransform rect)
    {
        Forget(rect);
        for (var pass = 0; pass < MostPasses; pass++)
        {
            Rebuild(rect, searchAll: true);
            if (!IsUnfinished(rect))
                return;
        }
        WarnOnce([rect]);
    }

    internal static void Run()
    {
        for (var pass = 0; pass < MostPasses && queue.Count > 0; pass++)
        {
            foreach (var rect in queue)
            {
                rect.Layout.IsQueued = false;
                if (rect)
                    current.Add((Depth(rect), rect));
            }
            queue.Clear();
            // The outer ones mostly do the inner ones on their way.
            current.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
            foreach (var (_, rect) in current)
                Rebuild(rect, searchAll: false);
            current.Clear();
        }
        if (queue.Count > 0)
            WarnOnce(CollectionsMarshal.AsSpan(queue));
    }

    /// <summary>The passes have run out. One line stands for a rectangle and the groups that it has marked along.</summary>
    private static void WarnOnce(ReadOnlySpan<RectTransform> restless)
    {
        RectTransform? first = null;
        foreach (var rect in restless)
        {
            if (rect && !rect.Layout.WasWarnedOf)
                first ??= rect;
            rect.Layout.WasWarnedOf = true;
        }
        if (first is not null)
            EngineLog.Warning($"The layout of \"{first.Name}\" has not come to rest in {MostPasses} passes.");
    }

    /// <summary>Puts a child at a distance from the left or the upper edge of its parent, with a size.</summary>
    internal static void Place(RectTransform child, Axis axis, float offset, float size)
    {
        if (child.HasInsetAndSize(axis, offset, size))
            return;
        if (ReferenceEquals(child.Parent, working))
            resizing = (child, axis == Axis.Horizontal ? LayoutStep.SetWidths : LayoutStep.SetHeights);
        child.SetInsetAndSize(axis, offset, size);
        resizing = default;
    }

    /// <summary>For a controller that sizes its own rectangle.</summary>
    internal static void Resize(RectTransform rect, Axis axis, float size)
    {
        // A group around it has counted on the old size.
        if (ReferenceEquals(rect, working) && GroupAround(rect) is null)
            resizing = (rect, axis == Axis.Horizontal ? LayoutStep.MeasureHeights : LayoutStep.Done);
        rect.SetSizeWithCurrentAnchors(axis, size);
        resizing = default;
    }

    internal static void Reset() => queue.Clear();

    private static void Rebuild(RectTransform rect, bool searchAll)
    {
        for (var step = LayoutStep.MeasureWidths; step < LayoutStep.Done; step++)
            Walk(rect, step, searchAll);
    }

    /// <summary>Does a step where it is due. Unless it is to search all, it doesn't look below a rectangle that is done.</summary>
    private static void Walk(RectTransform rect, LayoutStep step, bool searchAll)
    {
        var isDue = rect.Layout.Next <= step;
        // Who hears of its new size may have destroyed it.
        if (!(isDue || searchAll) || !IsActive(rect))
            return;
        // One that was marked again meanwhile takes part, but starts anew in the next pass.
        if (rect.Layout.Next == step)
            rect.Layout.Next++;
        var sets = step is LayoutStep.SetWidths or LayoutStep.SetHeights;
        if (isDue && sets)
            Set(rect, step);
        WalkBelow(rect, step, searchAll);
        if (isDue && !sets)
            Measure(rect.Owner!, step);
    }

    private static void WalkBelow(Transform parent, LayoutStep step, bool searchAll)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (child is RectTransform rect && (searchAll || rect.Layout.Next <= step))
                Walk(rect, step, searchAll);
            else if (searchAll)
                WalkBelow(child, step, searchAll);
        }
    }

    private static void Measure(SceneObject owner, LayoutStep step)
    {
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (owner.ComponentAt(i) is not (ILayoutElement element and Behaviour { IsActiveAndEnabled: true }))
                continue;
            if (step == LayoutStep.MeasureWidths)
                Guard.Run(element, static e => e.CalculateLayoutInputHorizontal(), nameof(element.CalculateLayoutInputHorizontal));
            else
                Guard.Run(element, static e => e.CalculateLayoutInputVertical(), nameof(element.CalculateLayoutInputVertical));
        }
    }

    /// <summary>First those that size the rectangle itself, so that its groups share out the room that it really has.</summary>
    private static void Set(RectTransform rect, LayoutStep step)
    {
        var outer = working;
        working = rect;
        Set(rect.Owner!, step, groups: false);
        Set(rect.Owner!, step, groups: true);
        working = outer;
    }

    private static void Set(SceneObject owner, LayoutStep step, bool groups)
    {
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (owner.ComponentAt(i) is not (ILayoutController controller and Behaviour { IsActiveAndEnabled: true }) || controller is ILayoutGroup != groups)
                continue;
            if (step == LayoutStep.SetWidths)
                Guard.Run(controller, static c => c.SetLayoutHorizontal(), nameof(controller.SetLayoutHorizontal));
            else
                Guard.Run(controller, static c => c.SetLayoutVertical(), nameof(controller.SetLayoutVertical));
        }
    }

    private static void Forget(Transform here)
    {
        (here as RectTransform)?.Layout.GoBackTo(LayoutStep.MeasureWidths);
        for (var i = 0; i < here.ChildCount; i++)
            Forget(here.GetChild(i));
    }

    private static bool IsUnfinished(Transform here)
    {
        if (!IsActive(here))
            return false;
        var found = here is RectTransform { Layout.Next: not LayoutStep.Done };
        for (var i = 0; !found && i < here.ChildCount; i++)
            found = IsUnfinished(here.GetChild(i));
        return found;
    }

    private static bool IsActive(Transform here) => here && here.Owner!.ActiveInHierarchy;

    private static RectTransform? GroupAround(RectTransform rect) => rect.Parent is RectTransform parent && Has<ILayoutGroup>(parent) ? parent : null;

    private static bool Has<T>(RectTransform rect) where T : class
    {
        var owner = rect.SceneObject;
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (owner.ComponentAt(i) is T and Behaviour { IsActiveAndEnabled: true })
                return true;
        }
        return false;
    }

    private static int Depth(Transform transform)
    {
        var depth = 0;
        for (var t = transform.Parent; t is not null; t = t.Parent)
            depth++;
        return depth;
    }
}
