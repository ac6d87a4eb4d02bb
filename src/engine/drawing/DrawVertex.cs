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
