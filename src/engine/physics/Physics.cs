namespace Vexa;

/// <summary>What a ray met, and how far away.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point);

/// <summary>Finds colliders by rays and points.</summary>
public static class Physics
{
    /// <summary>Every layer but the one that rays pass through.</summary>
    public const int DefaultLayers = ~(1 << 2);

    private static readonly HashSet<Collider> colliders = [];
    private static readonly Comparer<RayHit> nearestFirst = Comparer<RayHit>.Create(static (a, b) => a.Distance.CompareTo(b.Distance));

    internal static void Add(Collider collider) => colliders.Add(collider);
    internal static void Remove(Collider collider) => colliders.Remove(collider);

    /// <summary>The nearest solid collider that a ray hits; flat ones are not asked.</summary>
    public static bool Raycast(Ray ray, out RayHit nearest, int layerMask = DefaultLayers)
    {
        nearest = default;
        foreach (var collider in colliders)
        {
            if (collider is not Collider2D && IsIn(collider, layerMask) && collider.Hit(ray) is { } distance
                && (nearest.Collider is null || distance < nearest.Distance))
                nearest = new(collider, distance, ray.GetPoint(distance));
        }
        return nearest.Collider is not null;
    }

    /// <summary>Adds everything that a ray hits, flat or solid, nearest first.</summary>
    public static void RaycastAll(Ray ray, List<RayHit> hits, int layerMask = DefaultLayers)
    {
        var first = hits.Count;
        foreach (var collider in colliders)
        {
            if (IsIn(collider, layerMask) && collider.Hit(ray) is { } distance)
                hits.Add(new(collider, distance, ray.GetPoint(distance)));
        }
        hits.Sort(first, hits.Count - first, nearestFirst);
    }

    /// <summary>The front-most flat collider at a point of the world, or null.</summary>
    public static Collider2D? FindAtPoint(Vector2 point, int layerMask = DefaultLayers)
    {
        Collider2D? found = null;
        foreach (var collider in colliders)
        {
            if (collider is Collider2D flat && IsIn(flat, layerMask) && flat.ContainsWorldPoint(point)
                && (found is null || flat.Transform.Position.z < found.Transform.Position.z))
                found = flat;
        }
        return found;
    }

    private static bool IsIn(Collider collider, int layerMask) => (layerMask >> collider.SceneObject.Layer & 1) != 0;
}
