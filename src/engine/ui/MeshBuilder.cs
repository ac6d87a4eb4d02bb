namespace Vexa.UI;

/// <summary>Collects the triangles of a graphic, in the local space of its rectangle.</summary>
public sealed class MeshBuilder
{
    private DrawVertex[] vertices = new DrawVertex[64];
    private int[] indices = new int[96];

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    internal ReadOnlySpan<DrawVertex> Vertices => vertices.AsSpan(0, VertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, IndexCount);

    public void Clear() => VertexCount = IndexCount = 0;

    public DrawVertex GetVertex(int index) => vertices[Checked(index)];
    public void SetVertex(int index, DrawVertex vertex) => vertices[Checked(index)] = vertex;

    private int Checked(int index) =>
        (uint)index < (uint)VertexCount ? index : throw new ArgumentOutOfRangeException(nameof(index), index, $"The mesh has {VertexCount} vertices.");

    public void AddVertex(Vector3 position, Color32 color, Vector2 texture) =>
        AddVertex(new DrawVertex { Position = position, Color = color, Texture = texture });

    public void AddVertex(in DrawVertex vertex)
    {
        if (VertexCount == vertices.Length)
            Array.Resize(ref vertices, VertexCount * 2);
        vertices[VertexCount++] = vertex;
    }

    public void AddTriangle(int a, int b, int c)
    {
        if (IndexCount + 3 > indices.Length)
            Array.Resize(ref indices, indices.Length * 2);
        (indices[IndexCount], indices[IndexCount + 1], indices[IndexCount + 2]) = (a, b, c);
        IndexCount += 3;
    }

    /// <summary>Four vertices: upper left, upper right, lower right, lower left.</summary>
    public void AddQuad(Rect place, Rect texture, Color32 color)
    {
        var first = VertexCount;
        AddVertex(new(place.x, place.YMax), color, new(texture.x, texture.YMax));
        AddVertex(new(place.XMax, place.YMax), color, new(texture.XMax, texture.YMax));
        AddVertex(new(place.XMax, place.y), color, new(texture.XMax, texture.y));
        AddVertex(new(place.x, place.y), color, new(texture.x, texture.y));
        AddQuadTriangles(first);
    }

    /// <summary>Joins four vertices that follow one another.</summary>
    internal void AddQuadTriangles(int first)
    {
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Appends the corners of all triangles, three by three; a quad gives six.</summary>
    public void GetTriangleStream(List<DrawVertex> stream)
    {
        foreach (var index in Indices)
            stream.Add(vertices[index]);
    }
}
