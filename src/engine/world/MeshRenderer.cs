namespace Vexa;

/// <summary>Draws the mesh of the filter beside it.</summary>
public sealed class MeshRenderer : Renderer
{
    internal override bool IsSolid => !SharedMaterial || base.IsSolid;

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (GetComponent<MeshFilter>()?.Mesh is { } mesh)
            DrawMesh(list, mesh, mesh.Vertices, Transform.LocalToWorld);
    }
}
