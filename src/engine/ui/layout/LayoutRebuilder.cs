namespace Vexa.UI;

/// <summary>Arranges the rectangles that were marked, once a frame and before the meshes are built.</summary>
public static class LayoutRebuilder
{
    private const int PassesPerFrame = 4;
    private static readonly HashSet<RectTransform> marked = new(ReferenceEqualityComparer.Instance);
    private static readonly List<(int Depth, RectTransform Rect)> current = [];

    /// <summary>Arranges a rectangle, and the groups around it that depend on its size, before the next picture.</summary>
    public static void MarkLayoutForRebuild(RectTransform rect)
    {
        if (!rect)
            return;
        var root = rect;
        while (root.Parent is RectTransform parent && Has<ILayoutGroup>(parent))
            root = parent;
        if (!ReferenceEquals(root, rect) || Has<ILayoutController>(rect))
            marked.Add(root);
    }

    /// <summary>Arranges a rectangle and all below it within the call.</summary>
    public static void ForceRebuildLayoutImmediate(RectTransform rect)
    {
        Walk<ILayoutElement>(rect, static e => e.CalculateLayoutInputHorizontal(), childrenFirst: true);
        Walk<ILayoutController>(rect, static c => c.SetLayoutHorizontal(), childrenFirst: false);
        Walk<ILayoutElement>(rect, static e => e.CalculateLayoutInputVertical(), childrenFirst: true);
        Walk<ILayoutController>(rect, static c => c.SetLayoutVertical(), childrenFirst: false);
    }

    internal static void Run()
    {
        // A layout that marks itself again each time settles over the next frames instead of holding this one up.
        for (var pass = 0; pass < PassesPerFrame && marked.Count > 0; pass++)
        {
            current.Clear();
            foreach (var rect in marked)
            {
                if (rect && rect.SceneObject.ActiveInHierarchy)
                    current.Add((Depth(rect), rect));
            }
            marked.Clear();
            current.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
            foreach (var (_, rect) in current)
            {
                if (rect)
                    ForceRebuildLayoutImmediate(rect);
            }
        }
    }

    internal static void Reset() => marked.Clear();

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

    private static void Walk<T>(RectTransform rect, Action<T> step, bool childrenFirst) where T : class
    {
        // Who hears of its new size may have destroyed it.
        if (!rect || !rect.SceneObject.ActiveInHierarchy)
            return;
        var owner = rect.SceneObject;
        if (!childrenFirst)
            Call(owner, step);
        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform child)
                Walk(child, step, childrenFirst);
        }
        if (childrenFirst)
            Call(owner, step);
    }

    private static void Call<T>(SceneObject owner, Action<T> step) where T : class
    {
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (owner.ComponentAt(i) is T found and Behaviour { IsActiveAndEnabled: true })
                Guard.Run(found, step, "Layout");
        }
    }
}
