namespace Vexa;

public enum MeshShape
{
    None,
    Quad,
    Cube,
}

/// <summary>Holds the mesh that the renderer beside it draws.</summary>
public sealed class MeshFilter : Component
{
    [Setting] private MeshShape shape = MeshShape.None;
    [Setting] private Mesh? mesh;

    /// <summary>The mesh that was set, else the one of the chosen shape.</summary>
    public Mesh? Mesh
    {
        get => mesh ? mesh : shape switch { MeshShape.Quad => Mesh.Quad, MeshShape.Cube => Mesh.Cube, _ => null };
        set => Set(ref mesh, value);
    }
}
