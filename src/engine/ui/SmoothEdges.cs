namespace Vexa.UI;

/// <summary>
/// Takes the stairs out of a shape that is made of triangles and not of a picture: each edge where a colour ends gets a fringe
/// that fades out within a pixel. For small meshes, since every edge is compared with every other.
/// </summary>
public class SmoothEdges : MeshEffect
{
    public override void ModifyMesh(MeshBuilder mesh)
    {
        var scale = MathF.Abs(Transform.LossyScale.x);
        if (scale == 0)
            return;
        var count = mesh.IndexCount;
        for (var edge = 0; edge < count; edge++)
        {
            if (!IsShared(mesh, edge, count))
                AddFringe(mesh, Corner(mesh, edge, 0), Corner(mesh, edge, 1), Corner(mesh, edge, 2).Position, 1 / scale);
        }
    }

    /// <summary>Goes round the triangle of an edge, from that edge's start.</summary>
    private static DrawVertex Corner(MeshBuilder mesh, int edge, int steps) => mesh.Vertices[mesh.Indices[edge - edge % 3 + (edge + steps) % 3]];

    private static bool IsShared(MeshBuilder mesh, int edge, int count)
    {
        var (from, to) = (Corner(mesh, edge, 0), Corner(mesh, edge, 1));
        for (var other = 0; other < count; other++)
        {
            var (a, b) = (Corner(mesh, other, 0), Corner(mesh, other, 1));
            if (other != edge && (Same(from, a) && Same(to, b) || Same(from, b) && Same(to, a)))
                return true;
        }
        return false;

        static bool Same(in DrawVertex a, in DrawVertex b) => a.Position == b.Position && a.Color == b.Color;
    }

    private static void AddFringe(MeshBuilder mesh, DrawVertex from, DrawVertex to, Vector2 inside, float width)
    {
        Vector2 along = to.Position - from.Position;
        var outward = new Vector2(along.y, -along.x).Normalized * width;
        if (Vector2.Dot(outward, inside - (Vector2)from.Position) > 0)
            outward = -outward;
        mesh.AddVertex(from);
        mesh.AddVertex(to);
        mesh.AddVertex(to.Position + (Vector3)outward, to.Color with { a = 0 }, to.Texture);
        mesh.AddVertex(from.Position + (Vector3)outward, from.Color with { a = 0 }, from.Texture);
        mesh.AddQuadTriangles(mesh.VertexCount - 4);
    }
}
