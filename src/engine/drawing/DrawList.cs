using System.Runtime.InteropServices;
using Vexa.UI;

namespace Vexa;

/// <summary>
/// Triangles in the order in which they are drawn. Everything that is seen comes through <see cref="Commit"/>, which applies
/// masks and opacity and moves small pictures into the atlas. Neighbours that then look alike become one batch. A list that
/// nothing has changed is kept and drawn again as it is.
/// </summary>
public sealed class DrawList
{
    private DrawVertex[] vertices = new DrawVertex[256];
    private int[] indices = new int[384];
    private readonly List<DrawBatch> batches = [];
    private readonly GlyphQuota quota = new();

    /// <summary>For the world: what is nearer hides what is farther, whatever the order.</summary>
    public bool UsesDepth { get; init; }

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public ReadOnlySpan<DrawVertex> Vertices => vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<int> Indices => indices.AsSpan(0, IndexCount);
    public IReadOnlyList<DrawBatch> Batches => batches;

    /// <summary>Counts the times the list was filled anew, so that the host uploads only then.</summary>
    public int Version { get; private set; }

    /// <summary>Takes the list's points to where <see cref="Sight"/> is measured.</summary>
    internal Matrix4x4 ToSight { get; set; } = Matrix4x4.Identity;

    // What holds for the triangles that come next.
    internal Rect Sight { get; set; } = new(-1, -1, 2, 2);
    internal Rect? Clip { get; set; }
    internal AlphaMask? Mask { get; set; }
    internal MaterialPropertyBlock? Properties { get; set; }
    internal Material? InheritedMaterial { get; set; }
    internal float Alpha { get; set; } = 1;

    public void Clear()
    {
        VertexCount = IndexCount = 0;
        batches.Clear();
        quota.Renew();
        Version++;
    }

    /// <summary>Room for vertices and indices to write to; the indices count from 0 for these vertices.</summary>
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
        for (var first = 0; triangles.Length >= 6; first += 4, triangles = triangles[6..])
            (triangles[0], triangles[1], triangles[2], triangles[3], triangles[4], triangles[5]) = (first, first + 1, first + 2, first, first + 2, first + 3);
        return corners;
    }

    /// <summary>Takes what was written to the reserved room. Texture coordinates are those of the texture itself.</summary>
    public void Commit(int vertexCount, int indexCount, Texture? texture, Material? material)
    {
        var added = vertices.AsSpan(VertexCount, vertexCount);
        var triangles = indices.AsSpan(IndexCount, indexCount);
        material ??= InheritedMaterial;
        if (Alpha < 1)
        {
            foreach (ref var vertex in added)
                vertex.Color.a = (byte)(vertex.Color.a * Alpha);
        }
        if (ReferenceEquals(texture, Glyphs.Sheet))
            AddGlyphs(added, triangles, material);
        else if (material is not null || Properties is not null)
            AddTriangles(triangles, Properties?.GetTexture(Material.MainTextureName) ?? texture, material);
        else if (Locate(texture ?? Texture.White, added) is { } source)
            AddTriangles(triangles, source, null);
        VertexCount += vertexCount;
    }

    /// <summary>Gives each character its picture, which is made when it first comes into sight.</summary>
    private void AddGlyphs(Span<DrawVertex> added, Span<int> triangles, Material? material)
    {
        for (int first = 0, end = 0; first < added.Length; first = end)
        {
            var key = GlyphKey.At(added[first].Texture);
            var origin = key.Cell.Position;
            for (; end < added.Length && GlyphKey.At(added[end].Texture) == key; end++)
                added[end].Texture -= origin;
            var own = 0;
            while (own < triangles.Length && triangles[own] < end)
                own += 3;

            var corners = added[first..end];
            var glyph = Glyphs.Get(key);
            var picture = quota.Holds(glyph) ? glyph.Picture : glyph.IsBlank || !IsInSight(corners) ? null : quota.Take(key, glyph);
            if (picture is not null && Locate(picture, CutToInk(corners, glyph.Ink)) is { } source)
                AddTriangles(triangles[..own], source, material);
            triangles = triangles[own..];
        }
    }

    /// <summary>A character's quad is as high as its line, and about half of that would be painted for nothing.</summary>
    private static Span<DrawVertex> CutToInk(Span<DrawVertex> corners, (float Bottom, float Top) ink)
    {
        for (var quad = corners; quad is [{ Texture.y: 1 }, { Texture.y: 1 }, { Texture.y: 0 }, { Texture.y: 0 }, ..]; quad = quad[4..])
        {
            Cut(ref quad[3], ref quad[0]);
            Cut(ref quad[2], ref quad[1]);
        }
        return corners;

        void Cut(ref DrawVertex lower, ref DrawVertex upper)
        {
            var edge = upper.Position - lower.Position;
            (upper.Position, upper.Texture.y) = (lower.Position + edge * ink.Top, ink.Top);
            (lower.Position, lower.Texture.y) = (lower.Position + edge * ink.Bottom, ink.Bottom);
        }
    }

    /// <summary>The texture to draw a picture from, with the corners turned to it; null when there is nothing to see.</summary>
    private Texture? Locate(Texture picture, Span<DrawVertex> corners)
    {
        if (picture.IsDestroyed)
            return null;
        var slot = Atlas.Find(picture);
        if (slot is null && !IsInSight(corners))
            return null;
        if (!StayInside(corners))
            return picture;
        slot ??= Atlas.Add(picture);
        if (slot is null)
            return picture;
        var place = slot.Place;
        foreach (ref var corner in corners)
            corner.Texture = new(place.x + corner.Texture.x * place.width, place.y + corner.Texture.y * place.height);
        return slot.Page;
    }

    private static bool StayInside(Span<DrawVertex> corners)
    {
        const float Rounding = 1e-4f;
        foreach (ref var corner in corners)
        {
            if (MathF.Abs(corner.Texture.x - 0.5f) > 0.5f + Rounding || MathF.Abs(corner.Texture.y - 0.5f) > 0.5f + Rounding)
                return false;
        }
        return true;
    }

    /// <summary>False when all corners lie beyond one edge.</summary>
    private bool IsInSight(Span<DrawVertex> corners)
    {
        var (m, sight) = (ToSight, Sight);
        var beyond = 15;
        for (var i = 0; i < corners.Length && beyond != 0; i++)
        {
            var p = corners[i].Position;
            var x = m.m00 * p.x + m.m01 * p.y + m.m02 * p.z + m.m03;
            var y = m.m10 * p.x + m.m11 * p.y + m.m12 * p.z + m.m13;
            var w = m.m30 * p.x + m.m31 * p.y + m.m32 * p.z + m.m33;
            beyond &= (x <= sight.x * w ? 1 : 0) | (x >= sight.XMax * w ? 2 : 0) | (y <= sight.y * w ? 4 : 0) | (y >= sight.YMax * w ? 8 : 0);
        }
        return beyond == 0;
    }

    private void AddTriangles(Span<int> triangles, Texture? texture, Material? material)
    {
        if (triangles.IsEmpty)
            return;
        // They close up where some before them were left out.
        var target = indices.AsSpan(IndexCount, triangles.Length);
        for (var i = 0; i < triangles.Length; i++)
            target[i] = triangles[i] + VertexCount;
        var all = CollectionsMarshal.AsSpan(batches);
        if (all.Length > 0 && Continues(all[^1], texture, material))
            all[^1].IndexCount += triangles.Length;
        else
            batches.Add(new() { Texture = texture, Material = material, Properties = Properties, Clip = Clip, Mask = Mask, FirstIndex = IndexCount, IndexCount = triangles.Length });
        IndexCount += triangles.Length;
    }

    private bool Continues(in DrawBatch batch, Texture? texture, Material? material) =>
        ReferenceEquals(batch.Texture, texture) && ReferenceEquals(batch.Material, material)
        && batch.Properties == Properties && batch.Mask == Mask && batch.Clip == Clip;
}
