using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Vexa;

/// <summary>Fills in what <see cref="SystemInfo"/> says of the graphics card. OpenGL itself knows names only; the rest is the driver's to tell.</summary>
internal static unsafe class GraphicsFacts
{
    // Of GLX_MESA_query_renderer.
    private const int VendorId = 0x8183, DeviceId = 0x8184, VideoMegabytes = 0x8187;

    // Of GL_NVX_gpu_memory_info.
    private const GLEnum VideoKilobytes = (GLEnum)0x9047;

    public static void Read(GL gl)
    {
        SystemInfo.GraphicsDeviceName = gl.GetStringS(StringName.Renderer);
        SystemInfo.GraphicsDeviceVendor = gl.GetStringS(StringName.Vendor);
        SystemInfo.GraphicsDeviceVersion = "OpenGL " + gl.GetStringS(StringName.Version);
        if (X11.IsInUse && SystemInfo.GraphicsDeviceVersion.Contains("Mesa", StringComparison.Ordinal))
        {
            SystemInfo.GraphicsDeviceVendorId = AskMesa(VendorId);
            SystemInfo.GraphicsDeviceId = AskMesa(DeviceId);
            SystemInfo.GraphicsMemorySize = AskMesa(VideoMegabytes);
            return;
        }
        SystemInfo.GraphicsDeviceVendorId = AskKernel("vendor");
        SystemInfo.GraphicsDeviceId = AskKernel("device");
        SystemInfo.GraphicsMemorySize = SDL_GL_ExtensionSupported("GL_NVX_gpu_memory_info") ? gl.GetInteger(VideoKilobytes) / 1024 : 0;
    }

    /// <summary>A renderer in software has -1 for its ids.</summary>
    private static int AskMesa(int fact)
    {
        var query = (delegate* unmanaged<int, int*, int>)SDL_GL_GetProcAddress("glXQueryCurrentRendererIntegerMESA");
        var value = 0;
        return query is not null && query(fact, &value) != 0 ? Math.Max(0, value) : 0;
    }

    /// <summary>Which of several cards draws can't be told from here.</summary>
    private static int AskKernel(string fact) =>
        Directory.Exists("/sys/class/drm") && Directory.GetDirectories("/sys/class/drm", "renderD*") is [var card]
        && SystemInfo.ReadLine($"{card}/device/{fact}") is ['0', 'x', .. var digits]
            ? Convert.ToInt32(digits, 16)
            : 0;
}
