namespace Vexa.UI;

/// <summary>Draws the graphic four times behind itself in one colour, each a little aside.</summary>
public class Outline : MeshEffect
{
    [Setting] private Color color = new(0, 0, 0, 0.5f);
    [Setting] private Vector2 distance = new(1, 1);

    public Color Color
    {
        get => color;
        set
        {
            if (SetField(ref color, value))
                Redraw();
        }
    }

    public Vector2 Distance
    {
        get => distance;
        set
        {
            if (SetField(ref distance, value))
                Redraw();
        }
    }

    public override void ModifyMesh(MeshBuilder mesh)
    {
        var vertices = mesh.Vertices.ToArray();
        var indices = mesh.Indices.ToArray();
        mesh.Clear();
        foreach (var offset in (ReadOnlySpan<Vector2>)[distance, new(distance.x, -distance.y), -distance, new(-distance.x, distance.y)])
            Add(offset, color);
        Add(default, null);

        void Add(Vector2 offset, Color? single)
        {
            var first = mesh.VertexCount;
            foreach (var original in vertices)
            {
                var vertex = original;
                vertex.Position += (Vector3)offset;
                if (single is { } c)
                    vertex.Color = c with { a = c.a * (original.Color.a / 255f) };
                mesh.AddVertex(vertex);
            }
            for (var i = 0; i < indices.Length; i += 3)
                mesh.AddTriangle(first + indices[i], first + indices[i + 1], first + indices[i + 2]);
        }
    }
}
