namespace Vexa;

/// <summary>Triangles that go out in one draw call.</summary>
public struct DrawBatch
{
    /// <summary>Null leaves it to the material.</summary>
    public Texture? Texture;

    public Material? Material;

    /// <summary>Values in place of the material's.</summary>
    public MaterialPropertyBlock? Properties;

    /// <summary>What may be drawn on, in screen pixels; null is everything.</summary>
    public Rect? Clip;

    /// <summary>The innermost of those that fade it.</summary>
    public AlphaMask? Mask;

    public int FirstIndex;
    public int IndexCount;
}
