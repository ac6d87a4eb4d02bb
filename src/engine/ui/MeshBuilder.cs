using System.Runtime.InteropServices;

namespace Vexa.UI;

/// <summary>Collects the triangles of a graphic, in the local space of its rectangle.</summary>
public sealed class MeshBuilder
{
    private DrawVertex[] vertices = new DrawVertex[64];
    private int[] indices = new int[96];
    private readonly List<MeshPart> parts = [default];

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    internal ReadOnlySpan<DrawVertex> Vertices => vertices.AsSpan(0, VertexCount);
    internal ReadOnlySpan<int> Indices => indices.AsSpan(0, IndexCount);
    internal ReadOnlySpan<MeshPart> Parts => CollectionsMarshal.AsSpan(parts);

    public void Clear()
    {
        VertexCount = IndexCount = 0;
        parts.Clear();
        parts.Add(default);
    }

    /// <summary>The triangles added from now on are drawn with these; null stands for the graphic's own.</summary>
    public void Use(Texture? texture, Material? material = null)
    {
        if (!ReferenceEquals(parts[^1].Texture, texture) || !ReferenceEquals(parts[^1].Material, material))
            parts.Add(new(texture, material, IndexCount));
    }

    /// <summary>Adds a copy of another mesh.</summary>
    public void Append(MeshBuilder other)
    {
        var first = VertexCount;
        foreach (ref readonly var vertex in other.Vertices)
            AddVertex(vertex);
        for (var p = 0; p < other.parts.Count; p++)
        {
            Use(other.parts[p].Texture, other.parts[p].Material);
            for (var i = other.parts[p].FirstIndex; i < other.EndOfPart(p); i += 3)
                AddTriangle(first + other.indices[i], first + other.indices[i + 1], first + other.indices[i + 2]);
        }
    }

    /// <summary>Works out what each part spans. A triangle without its vertices fails here, and not on the graphics card.</summary>
    internal void Finish()
    {
        for (var p = 0; p < parts.Count; p++)
        {
            ref var part = ref CollectionsMarshal.AsSpan(parts)[p];
            var (first, last) = (VertexCount, 0);
            foreach (var index in Indices[part.FirstIndex..EndOfPart(p)])
                (first, last) = (Math.Min(first, Checked(index)), Math.Max(last, index));
            (part.IndexCount, part.FirstVertex, part.VertexCount) = (EndOfPart(p) - part.FirstIndex, first, last - first + 1);
        }
        parts.RemoveAll(static part => part.IndexCount == 0);
    }

    private int EndOfPart(int part) => part + 1 < parts.Count ? parts[part + 1].FirstIndex : IndexCount;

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
