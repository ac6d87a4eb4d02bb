namespace Vexa;

/// <summary>Triangles in a space of their own. Colours and texture coordinates may be missing.</summary>
public sealed class Mesh : EngineObject
{
    private static Mesh? quad;
    private static Mesh? cube;

    public Vector3[] Vertices { get; set => Set(ref field, value); } = [];
    public Vector2[] TextureCoordinates { get; set => Set(ref field, value); } = [];
    public Color32[] Colors { get; set => Set(ref field, value); } = [];

    /// <summary>Three indices of vertices to a triangle.</summary>
    public int[] Triangles { get; set => Set(ref field, value); } = [];

    /// <summary>Where in <see cref="Triangles"/> each sub-mesh after the first begins. A renderer has a material for each.</summary>
    public int[] SubMeshStarts { get; set => Set(ref field, value); } = [];

    public int SubMeshCount => SubMeshStarts.Length + 1;

    /// <summary>For each vertex, the bones that it follows.</summary>
    internal BoneWeight[][] BoneWeights { get; init; } = [];

    /// <summary>For each bone, from the mesh's space to the bone's own while it is at rest.</summary>
    internal Matrix4x4[] BindPoses { get; init; } = [];

    internal ReadOnlySpan<int> TrianglesOf(int subMesh) =>
        Triangles.AsSpan()[(subMesh == 0 ? 0 : SubMeshStarts[subMesh - 1])..(subMesh < SubMeshStarts.Length ? SubMeshStarts[subMesh] : Triangles.Length)];

    /// <summary>A square of one unit that faces the camera.</summary>
    public static Mesh Quad => quad ? quad : quad = Build("Quad", [Vector3.Forward], 0);

    /// <summary>A box of one unit, with four vertices to each side.</summary>
    public static Mesh Cube => cube ? cube : cube = Build("Cube",
        [Vector3.Forward, -Vector3.Forward, Vector3.Up, -Vector3.Up, Vector3.Right, -Vector3.Right], 0.5f);

    /// <summary>A square for each direction of looking at it.</summary>
    private static Mesh Build(string name, Vector3[] directions, float distance)
    {
        var mesh = new Mesh { Name = name };
        foreach (var direction in directions)
        {
            var turn = Quaternion.LookRotation(direction);
            var first = mesh.Vertices.Length;
            Vector3[] corners = [new(-0.5f, -0.5f, -distance), new(-0.5f, 0.5f, -distance), new(0.5f, 0.5f, -distance), new(0.5f, -0.5f, -distance)];
            mesh.Vertices = [.. mesh.Vertices, .. corners.Select(corner => turn * corner)];
            mesh.TextureCoordinates = [.. mesh.TextureCoordinates, new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
            mesh.Triangles = [.. mesh.Triangles, first, first + 1, first + 2, first, first + 2, first + 3];
        }
        return mesh;
    }

    private static void Set<T>(ref T field, T value)
    {
        field = value;
        Marks.Everything();
    }

    protected override void OnDestroyed() => Marks.Everything();
}
