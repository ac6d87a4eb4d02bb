/*
 * Mirrors a Texture in video memory through Rlgl. Follow makes the card's texture anew when the
 * size differs, sets wrapping when that differs, and uploads the rows the picture reports as
 * changed. Dispose, the finalizer and a change of size hand the old names to the shared waste
 * queue, which has to be emptied on the thread that owns the OpenGL context.
 */
using System.Collections.Concurrent;
using Raylib_cs;

namespace Vexa;

/// <summary>A texture in the graphics card's memory.</summary>
internal sealed unsafe class TextureOnCard(ConcurrentQueue<Action> waste) : IDisposable
{
    private (int Width, int Height) size;
    private bool repeats;

    /// <summary>
    /// Runs on the garbage collector's thread, where OpenGL cannot be called; Free merely queues
    /// the work.
    /// </summary>
    ~TextureOnCard() => Free();

    public uint Id { get; private set; }

    /// <summary>What cameras draw into, for a render texture.</summary>
    public uint Framebuffer { get; private set; }

    /// <summary>Takes over what has changed in the picture.</summary>
    public void Follow(Texture texture)
    {
        if (size != (texture.Width, texture.Height))
            Make(texture);
        if (repeats != texture.Repeats)
        {
            repeats = texture.Repeats;
            Wrap();
        }
        // End is exclusive, so equal ends mean that nothing changed. A render texture gets its
        // picture from drawing, not from Pixels.
        var (first, end) = texture.ChangedRows;
        if (first == end || texture is RenderTexture)
            return;
        texture.ChangedRows = default;
        // Four bytes a pixel: with a width of 64, row 10 starts at byte 2560.
        fixed (byte* pixels = &texture.Pixels[first * texture.Width * 4])
            Rlgl.UpdateTexture(Id, 0, first, texture.Width, end - first, PixelFormat.UncompressedR8G8B8A8, pixels);
    }

    private void Make(Texture texture)
    {
        Free();
        size = (texture.Width, texture.Height);
        // New memory holds no picture yet, so the whole height is marked for the upload that
        // follows in Follow.
        texture.ChangedRows = (0, texture.Height);
        Id = Rlgl.LoadTexture(null, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        repeats = texture.Repeats;
        Wrap();
        if (texture is not RenderTexture)
            return;
        Framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(Framebuffer, Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(Framebuffer, Rlgl.LoadTextureDepth(texture.Width, texture.Height, true),
            FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
    }

    private void Wrap()
    {
        var wrap = repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        // Copied to locals because the queued action runs later, when the properties are already 0
        // or name a newer texture. Zeroing them makes a second Free do nothing.
        var (id, framebuffer) = (Id, Framebuffer);
        (Id, Framebuffer) = (0, 0);
        if (id == 0)
            return;
        waste.Enqueue(() =>
        {
            // Takes the depth buffer along.
            if (framebuffer != 0)
                Rlgl.UnloadFramebuffer(framebuffer);
            Rlgl.UnloadTexture(id);
        });
    }
}
