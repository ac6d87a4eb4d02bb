using Vexa.UI;

namespace Vexa;

/// <summary>
/// The one way from a change to those who keep what was worked out from it: layout, canvas, cameras and pointer. Objects and
/// components call it by themselves when they are switched, moved, resized or reordered, and for each setting.
/// </summary>
internal static class Marks
{
    /// <summary>Triangles that were collected in an earlier generation are void.</summary>
    public static int Generation { get; private set; }

    /// <summary>For textures, materials and meshes, which don't know who shows them.</summary>
    public static void Everything() => Generation++;

    public static void On(SceneObject target, Change change)
    {
        if (!target.ActiveInHierarchy && (change & Change.Order) == 0)
            return;
        if ((change & Change.Layout) != 0 && target.Transform is RectTransform rect)
            LayoutRebuilder.MarkLayoutForRebuild(rect);
        change &= ~Change.Layout;
        if (change == 0)
            return;

        if (target.Canvas is { } canvas)
            canvas.RootCanvas.Batcher.Mark(change);
        else
            WorldBatcher.Mark(target);
        if ((change & Change.Order) != 0)
            Canvas.MarkRoots();
        if ((change & (target.Canvas is null ? Change.Order : Change.Order | Change.Place)) != 0)
            EventSystem.MarkHits();
    }
}
