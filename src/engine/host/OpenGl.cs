/*
 * Calls a handful of OpenGL functions straight from the system's libGL.so.1, beside those that
 * come through Rlgl. They act on the context that is current on the calling thread, so the window
 * has to be open first. The constants are OpenGL's own numbers.
 */
using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>The few calls to the graphics card that the window library does not pass on.</summary>
internal static unsafe partial class OpenGl
{
    public const int Triangles = 4, UnsignedInt = 0x1405, UnsignedByte = 0x1401, Float = 0x1406, Rgba = 0x1908;
    public const int Zero = 0, One = 1, SourceAlpha = 0x302, OneMinusSourceAlpha = 0x303;
    public const int VertexStage = 0x8B31, FragmentStage = 0x8B30;

    /// <summary>
    /// With an index buffer bound, the offset counts bytes from that buffer's start, not indices.
    /// </summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glDrawElements")]
    public static partial void DrawElements(int mode, int count, int type, nint offset);

    [LibraryImport("libGL.so.1", EntryPoint = "glBlendFuncSeparate")]
    public static partial void BlendFactors(int source, int target, int sourceAlpha, int targetAlpha);

    [LibraryImport("libGL.so.1", EntryPoint = "glGetString")]
    private static partial nint GetString(int name);

    /// <summary>
    /// OpenGL returns a null pointer when it has no answer, which becomes an empty text.
    /// </summary>
    public static string Vendor => Marshal.PtrToStringUTF8(GetString(0x1F00)) ?? "";
    public static string Renderer => Marshal.PtrToStringUTF8(GetString(0x1F01)) ?? "";
    public static string Version => Marshal.PtrToStringUTF8(GetString(0x1F02)) ?? "";

    /// <summary>
    /// OpenGL isn't told the buffer's length, so the caller has to make sure that it is large
    /// enough.
    /// </summary>
    [LibraryImport("libGL.so.1", EntryPoint = "glReadPixels")]
    public static partial void ReadPixels(int x, int y, int width, int height, int format, int type, void* pixels);
}
