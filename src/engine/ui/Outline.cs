/*
 * Copies the graphic's mesh aside, refills the mesh with four shifted and recoloured copies, and
 * appends the untouched graphic last so that it is drawn over them.
 */
namespace Vexa.UI;

/// <summary>Draws the graphic four times behind itself in one colour, each a little aside.</summary>
public class Outline : MeshEffect
{
    /// <summary>
    /// Scratch space that the outlines share; it is cleared at each use.
    /// </summary>
    private static readonly MeshBuilder original = new();

    [Setting] private Color color = new(0, 0, 0, 0.5f);
    [Setting] private Vector2 distance = new(1, 1);

    public Color Color { get => color; set => Set(ref color, value); }
    public Vector2 Distance { get => distance; set => Set(ref distance, value); }

    public override void ModifyMesh(MeshBuilder mesh)
    {
        original.Clear();
        original.Append(mesh);
        mesh.Clear();
        foreach (var offset in (ReadOnlySpan<Vector2>)[distance, new(distance.x, -distance.y), -distance, new(-distance.x, distance.y)])
        {
            mesh.Append(original);
            for (var i = mesh.VertexCount - original.VertexCount; i < mesh.VertexCount; i++)
            {
                var vertex = mesh.GetVertex(i);
                vertex.Position += (Vector3)offset;
                // The vertex's own opacity stays in force, so a faded graphic gets a fainter
                // outline: 0.5 * 128 / 255 is about 0.25.
                vertex.Color = color with { a = color.a * (vertex.Color.a / 255f) };
                mesh.SetVertex(i, vertex);
            }
        }
        mesh.Append(original);
    }
}
