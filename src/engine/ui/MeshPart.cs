namespace Vexa.UI;

/// <summary>Triangles of a graphic that share texture and material; null stands for the graphic's own.</summary>
internal record struct MeshPart(Texture? Texture, Material? Material, int FirstIndex)
{
    public int IndexCount { get; set; }

    // The vertices that these triangles use.
    public int FirstVertex { get; set; }
    public int VertexCount { get; set; }
}
