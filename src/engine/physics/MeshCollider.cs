namespace Vexa;

/// <summary>The triangles of a mesh, hit from either side.</summary>
public sealed class MeshCollider : Collider
{
    [Setting] private Mesh? mesh;

    /// <summary>The mesh that was set, else the one that the object shows.</summary>
    public Mesh? Mesh
    {
        get => mesh ? mesh : GetComponent<MeshFilter>()?.Mesh;
        set => mesh = value;
    }

    internal override float? Hit(Ray ray)
    {
        if (Mesh is not { Vertices: var vertices, Triangles: var triangles })
            return null;
        var (origin, direction) = Localize(ray);
        float? nearest = null;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            // A script that gives a mesh fewer vertices sets the triangles afterwards.
            if (Math.Max((uint)a, Math.Max((uint)b, (uint)c)) >= vertices.Length)
                continue;
            if (HitTriangle(origin - vertices[a], direction, vertices[b] - vertices[a], vertices[c] - vertices[a]) is { } distance
                && (nearest is null || distance < nearest))
                nearest = distance;
        }
        return nearest;
    }

    /// <summary>Solves origin + distance * direction = u * first + v * second, all seen from the corner where these two sides meet.</summary>
    private static float? HitTriangle(Vector3 origin, Vector3 direction, Vector3 first, Vector3 second)
    {
        // No ray slips through the seam between two triangles.
        const float Seam = 1e-5f;
        var across = Vector3.Cross(direction, second);
        var determinant = Vector3.Dot(first, across);
        if (determinant == 0)
            return null;
        var upright = Vector3.Cross(origin, first);
        var u = Vector3.Dot(origin, across) / determinant;
        var v = Vector3.Dot(direction, upright) / determinant;
        var distance = Vector3.Dot(second, upright) / determinant;
        return u >= -Seam && v >= -Seam && u + v <= 1 + Seam && distance >= 0 ? distance : null;
    }
}
