/*
 * Gathers the renderers in a camera's layers into one draw list, and hands the same list out again
 * while nothing it depends on has changed. The static side, shared by the batchers, keeps the
 * renderers and a change count per layer, fed by Add, NoteLeaving and Mark. Collect compares the
 * counts and the camera's matrix with those of its last run and rebuilds through Sort only on a
 * difference.
 */
using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>The triangles that one camera sees of the world, kept until it moves or something in its layers changes.</summary>
internal sealed class WorldBatcher
{
    /// <summary>What decides when a renderer is drawn: solid things first, then by order, the farthest first.</summary>
    private readonly record struct Entry(Renderer Renderer, bool Solid, int Order, float Distance, int Index)
    {
        public int ComesAfter(in Entry other)
        {
            if (Solid != other.Solid)
                return Solid ? -1 : 1;
            if (Order != other.Order)
                return Order.CompareTo(other.Order);
            // Distances are compared the other way round, so 9 comes before 4. The index settles
            // ties because the span's sort isn't stable and could swap equals between rebuilds.
            return Distance != other.Distance ? other.Distance.CompareTo(Distance) : Index.CompareTo(other.Index);
        }
    }

    private static readonly List<Renderer> renderers = [];
    private static readonly int[] changesByLayer = new int[32];
    private static bool someLeft;

    private readonly DrawList list = new() { UsesDepth = true };
    private readonly List<Entry> entries = [];
    private (int Generation, int Layers, int Changes) collected = (-1, 0, 0);

    public static void Add(Renderer renderer)
    {
        if (!renderer.IsListed)
            renderers.Add(renderer);
        renderer.IsListed = true;
    }

    /// <summary>Those that were switched off leave together at the next picture: one by one, many would take long.</summary>
    public static void NoteLeaving() => someLeft = true;

    public static void Mark(SceneObject target)
    {
        if (target.GetComponent<Renderer>() is not null)
            changesByLayer[target.Layer]++;
    }

    public static void Sweep()
    {
        // IsListed stays true until here, so a renderer switched off and on again before the sweep
        // isn't added twice. The predicate also writes the flag, so that a removed one can be
        // listed again.
        if (someLeft)
            renderers.RemoveAll(static renderer => !(renderer.IsListed = renderer.IsActiveAndEnabled));
        someLeft = false;
    }

    public static void Reset() => renderers.Clear();

    public DrawList Collect(Camera camera, in Matrix4x4 toClip)
    {
        var now = (Marks.Generation, camera.Layers.Bits, ChangesIn(camera.Layers));
        if (collected == now && list.ToSight.Equals(toClip))
            return list;
        (collected, list.ToSight) = (now, toClip);
        list.Clear();
        var forward = camera.Transform.Forward;
        foreach (ref var entry in Sort(camera.Layers, forward))
            entry.Renderer.DrawSafely(list, forward);
        entries.Clear();
        return list;
    }

    private Span<Entry> Sort(LayerMask layers, Vector3 forward)
    {
        for (var i = 0; i < renderers.Count; i++)
        {
            // The dot product measures along the view direction from the world's origin: the
            // camera's own offset would be the same for each entry and can't alter the order.
            if (renderers[i] is { IsActiveAndEnabled: true, SceneObject: { Canvas: null } owner } renderer && layers.Contains(owner.Layer))
                entries.Add(new(renderer, renderer.IsSolid, renderer.SortingOrder, Vector3.Dot(owner.Transform.Position, forward), i));
        }
        var sorted = CollectionsMarshal.AsSpan(entries);
        sorted.Sort(static (a, b) => a.ComesAfter(b));
        return sorted;
    }

    private static int ChangesIn(LayerMask layers)
    {
        // Counts only go up, so for one mask the sum changes with a mark in its layers: 2 and 5
        // give 7, then 8.
        var changes = 0;
        for (var layer = 0; layer < changesByLayer.Length; layer++)
            changes += layers.Contains(layer) ? changesByLayer[layer] : 0;
        return changes;
    }
}
