namespace Vexa;

/// <summary>Draws the mesh of the filter beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly Color32 white = Color.White;

    internal override bool IsSolid => !SharedMaterial || base.IsSolid;

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (GetComponent<MeshFilter>()?.Mesh is not { } mesh)
            return;
        var (count, indexCount) = (mesh.Vertices.Length, mesh.Triangles.Length);
        ref readonly var place = ref Transform.LocalToWorld;
        list.Reserve(count, indexCount, out var corners, out var indices);
        for (var i = 0; i < count; i++)
        {
            corners[i] = new()
            {
                Position = place.MultiplyPoint(mesh.Vertices[i]),
                Texture = i < mesh.TextureCoordinates.Length ? mesh.TextureCoordinates[i] : default,
                Color = i < mesh.Colors.Length ? mesh.Colors[i] : white,
            };
        }
        mesh.Triangles.CopyTo(indices);
        list.Commit(count, indexCount, null, SharedMaterial ? SharedMaterial : Material.Solid, null);
    }
}
