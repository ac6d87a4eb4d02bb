/*
 * Keeps a canvas's draw list in step with its tree. Rebuild reads Entries, which walks the tree
 * again only when the order is marked, lets each graphic renew its mesh, and then has Fill resolve
 * masks and groups and write the list. Entries, masks and groups are refilled together and refer
 * to one another by index, so an index holds only until the next collection. Mark merely sets
 * flags; the work waits for Rebuild or the next read of Entries.
 */
using System.Runtime.InteropServices;

namespace Vexa.UI;

/// <summary>
/// Turns the tree below a root canvas into triangles: graphics and renderers alike, in the tree's order, each under the masks and
/// groups above it. While nothing is marked, the same triangles are drawn again.
/// </summary>
internal sealed class CanvasBatcher(Canvas canvas)
{
    /// <summary>A graphic or a renderer, and which of the masks and groups are the nearest above it.</summary>
    public record struct Entry(Graphic? Graphic, Renderer? Renderer, int Mask, int Group);
    /// <summary>
    /// Outer is an index into masks, -1 for none; Visible and Fade mean nothing until Fill has
    /// worked them out.
    /// </summary>
    private record struct Mask(RectMask2D Component, int Outer, Rect Visible = default, AlphaMask? Fade = null);
    private record struct Group(CanvasGroup Component, int Outer, float Alpha = 1, Material? Material = null);

    private const int MostPasses = 3;

    private readonly List<Entry> entries = [];
    private readonly List<Mask> masks = [];
    private readonly List<Group> groups = [];
    private Change marked = Change.Order;
    private int generation;

    public DrawList List { get; } = new();

    /// <summary>The rearmost first.</summary>
    public List<Entry> Entries
    {
        get
        {
            if ((marked & Change.Order) == 0)
                return entries;
            // Look stays marked because only the lists are fresh now: if a read from elsewhere
            // left 0 here, Rebuild could return early and keep the old picture.
            marked = Change.Look;
            entries.Clear();
            masks.Clear();
            groups.Clear();
            Collect(canvas.SceneObject, -1, -1);
            return entries;
        }
    }

    public void Mark(Change change) => marked |= change;

    public void Rebuild()
    {
        if (marked == 0 && generation == Marks.Generation)
            return;
        // Building a mesh may change others, for instance the pictures inside a text; what is left after that waits a frame.
        for (var pass = 0; pass < MostPasses && canvas && (pass == 0 || (marked & ~Change.Place) != 0); pass++)
        {
            var all = Entries;
            // Cleared before building, so that marks set meanwhile survive and ask for another
            // pass. Place alone asks for none, as Fill reads positions afterwards.
            marked = 0;
            // Goes by index because this is the live list: a foreach would throw if a graphic's
            // code made Entries collect again.
            for (var i = 0; i < all.Count; i++)
                all[i].Graphic?.Rebuild();
        }
        generation = Marks.Generation;
        if (canvas)
            Fill();
    }

    private void Collect(SceneObject here, int mask, int group)
    {
        if (!here.ActiveInHierarchy || here.Canvas is { IsActiveAndEnabled: false })
            return;
        var first = entries.Count;
        var inner = mask;
        for (var i = 1; i < here.ComponentCount; i++)
        {
            switch (here.ComponentAt(i))
            {
                case Behaviour { IsActiveAndEnabled: false }:
                    break;
                case Graphic graphic:
                    entries.Add(new(graphic, null, mask, group));
                    break;
                case Renderer renderer:
                    entries.Add(new(null, renderer, mask, group));
                    break;
                case RectMask2D found:
                    masks.Add(new(found, inner));
                    // Only children receive inner; graphics on the mask's own object keep the mask
                    // from above.
                    inner = masks.Count - 1;
                    break;
                case CanvasGroup found:
                    groups.Add(new(found, group));
                    group = groups.Count - 1;
                    break;
            }
        }
        // A group holds for what is drawn beside it as well.
        foreach (ref var entry in CollectionsMarshal.AsSpan(entries)[first..])
            entry.Group = group;
        for (var i = 0; i < here.Transform.ChildCount; i++)
            Collect(here.Transform.GetChild(i).SceneObject, inner, group);
    }

    private void Fill()
    {
        // Read before masks and groups, since this may refill both.
        var all = CollectionsMarshal.AsSpan(Entries);
        var screen = new Mask(null!, -1, new(0, 0, Screen.Width, Screen.Height));
        foreach (ref var mask in CollectionsMarshal.AsSpan(masks))
        {
            // Collect adds an outer mask before those inside it, so its Visible is already known
            // here.
            var outer = mask.Outer < 0 ? screen : masks[mask.Outer];
            (mask.Visible, mask.Fade) = (Overlap(mask.Component.WorldRect, outer.Visible), mask.Component.FadeInside(outer.Fade));
        }
        var none = new Group(null!, -1);
        foreach (ref var group in CollectionsMarshal.AsSpan(groups))
        {
            // Alphas multiply down the tree: 0.5 inside 0.5 gives 0.25.
            var (own, outer) = (group.Component, group.Outer < 0 ? none : groups[group.Outer]);
            (group.Alpha, group.Material) = (Math.Clamp(own.Alpha, 0, 1) * outer.Alpha, own.Material ? own.Material : outer.Material);
        }

        List.Clear();
        // No entry has the index -2, so the first one always sets the list's state, even when it
        // has neither mask nor group.
        var (under, shows) = ((Mask: -2, Group: -2), false);
        foreach (ref var entry in all)
        {
            if (under != (entry.Mask, entry.Group))
            {
                under = (entry.Mask, entry.Group);
                var mask = entry.Mask < 0 ? screen : masks[entry.Mask];
                (List.Sight, List.Clip, List.Mask) = (mask.Visible, entry.Mask < 0 ? null : mask.Visible, mask.Fade);
                (_, _, List.Alpha, List.InheritedMaterial) = entry.Group < 0 ? none : groups[entry.Group];
                shows = mask.Visible is { width: > 0, height: > 0 } && List.Alpha > 0;
            }
            if (!shows)
                continue;
            entry.Graphic?.Draw(List);
            entry.Renderer?.DrawSafely(List, Vector3.Forward);
        }
    }

    private static Rect Overlap(Rect a, Rect b)
    {
        // Rectangles that lie apart give a negative size: spans 0 to 10 and 20 to 30 give x 20 and
        // width -10, which Fill treats as hidden.
        var (x, y) = (MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
        return new(x, y, MathF.Min(a.XMax, b.XMax) - x, MathF.Min(a.YMax, b.YMax) - y);
    }
}
