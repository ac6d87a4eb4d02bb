using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>A corner of a triangle as the graphics card gets it.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct DrawVertex
{
    public Vector3 Position;
    public Vector2 Texture;
    public Color32 Color;
}

/// <summary>Triangles that go out in one draw call.</summary>
public struct DrawBatch
{
    public Texture? Texture;
    public Material? Material;

    /// <summary>What may be drawn on, in screen pixels; null is everything.</summary>
    public Rect? Clip;

    public int FirstIndex;
    public int IndexCount;
}

/// <summary>
/// Triangles in the order in which they are drawn. Neighbours that share texture, material and clip become one batch.
/// A list that nothing has changed is kept and drawn again as it is.
/// </summary>
public sealed class DrawList
{
    private DrawVertex[] vertices = new DrawVertex[256];
    private int[] indices = new int[384];
    private readonly List<DrawBatch> batches = [];

    /// <summary>For the world: what is nearer hides what is farther, whatever the order.</summary>
    public bool UsesDepth { get; init; }

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public ReadOnlySpan<DrawVertex> Vertices => vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<int> Indices => indices.AsSpan(0, IndexCount);
    public IReadOnlyList<DrawBatch> Batches => batches;

    /// <summary>Counts the times the list was filled anew, so that the host uploads only then.</summary>
    public int Version { get; private set; }

    public void Clear()
    {
        VertexCount = IndexCount = 0;
        batches.Clear();
        Version++;
    }

    /// <summary>
    /// Room for vertices and indices to write to; the indices count from 0 for these vertices and are moved on by
    /// <see cref="Commit"/>.
    /// </summary>
    public void Reserve(int vertexCount, int indexCount, out Span<DrawVertex> newVertices, out Span<int> newIndices)
    {
        if (VertexCount + vertexCount > vertices.Length)
            Array.Resize(ref vertices, Math.Max(vertices.Length * 2, VertexCount + vertexCount));
        if (IndexCount + indexCount > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, IndexCount + indexCount));
        newVertices = vertices.AsSpan(VertexCount, vertexCount);
        newIndices = indices.AsSpan(IndexCount, indexCount);
    }

    /// <summary>Room for the corners of quads, which go round; each is committed as 4 vertices and 6 indices.</summary>
    public Span<DrawVertex> ReserveQuads(int count)
    {
        Reserve(count * 4, count * 6, out var corners, out var triangles);
        for (var i = 0; i < count; i++)
        {
            ReadOnlySpan<int> quad = [i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3];
            quad.CopyTo(triangles[(i * 6)..]);
        }
        return corners;
    }

    public void Commit(int vertexCount, int indexCount, Texture? texture, Material? material, Rect? clip)
    {
        foreach (ref var index in indices.AsSpan(IndexCount, indexCount))
            index += VertexCount;
        var last = batches.Count - 1;
        if (last >= 0 && ReferenceEquals(batches[last].Texture, texture) && ReferenceEquals(batches[last].Material, material) && batches[last].Clip == clip)
            CollectionsMarshal.AsSpan(batches)[last].IndexCount += indexCount;
        else
            batches.Add(new() { Texture = texture, Material = material, Clip = clip, FirstIndex = IndexCount, IndexCount = indexCount });
        VertexCount += vertexCount;
        IndexCount += indexCount;
    }
}
