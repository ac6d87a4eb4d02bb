/*
 * Holds a Texture's picture in video memory under one OpenGL name for its whole life. Bind selects
 * it on the active unit, allocates storage when the size differs, updates the wrapping and uploads
 * changed rows with their smaller levels; render textures get a framebuffer instead of uploads.
 * Dispose and the finalizer queue Delete for the thread that owns the context.
 */
using System.Buffers;
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Vexa;

/// <summary>A texture in video memory; a render texture has a framebuffer with depth too.</summary>
internal sealed unsafe class GpuTexture(GL gl, ConcurrentQueue<Action> deletions) : IDisposable
{
    private readonly uint id = gl.GenTexture();
    private uint depthBuffer;
    private (int Width, int Height) size;
    private int mipLevels;
    /// <summary>
    /// Null until the first Bind, so wrapping is set then whatever the texture asks for.
    /// </summary>
    private bool? repeats;

    ~GpuTexture() => deletions.Enqueue(Delete);

    /// <summary>What cameras draw into, for a render texture.</summary>
    public uint Framebuffer { get; private set; }

    /// <summary>Binds it to the active unit and uploads what has changed in the picture.</summary>
    public void Bind(Texture texture)
    {
        // The calls below act on the bound texture, so this comes first.
        gl.BindTexture(TextureTarget.Texture2D, id);
        if (size != (texture.Width, texture.Height))
            Allocate(texture);
        if (repeats != texture.Repeats)
        {
            repeats = texture.Repeats;
            var wrap = texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge;
            Set(TextureParameterName.TextureWrapS, wrap);
            Set(TextureParameterName.TextureWrapT, wrap);
        }
        if (texture is not RenderTexture && texture.ChangedRows.First != texture.ChangedRows.End)
            Upload(texture);
    }

    private void Upload(Texture texture)
    {
        // The rows of an atlas page change in whole pixels of its smallest level.
        var (first, end) = texture is AtlasPage ? texture.ChangedRows : (0, texture.Height);
        // Cleared once the range is copied, or the same rows would be sent at the next Bind.
        texture.ChangedRows = default;
        var (width, height) = (texture.Width, end - first);
        // Four bytes a pixel: with a width of 256, rows 8 to 16 start at byte 8192 and take 8192
        // bytes.
        var pixels = texture.Pixels.AsSpan(first * width * 4, height * width * 4);
        // Large enough for level 1, the largest of the smaller ones: 256 by 8 pixels need 128 * 4
        // * 4 = 2048 bytes.
        var smaller = ArrayPool<byte>.Shared.Rent(Math.Max(1, width / 2) * Math.Max(1, height / 2) * 4);
        for (var level = 0; level <= mipLevels; level++)
        {
            if (level > 0)
            {
                // Brings width and height down to the new level. From level 2 on it reads and
                // writes the same buffer, so Halve has to cope with that.
                Mipmap.Halve(pixels, smaller, ref width, ref height);
                pixels = smaller;
            }
            // The first row shrinks with the level: row 8 is row 2 on level 2.
            gl.TexSubImage2D<byte>(TextureTarget.Texture2D, level, 0, first >> level, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
        ArrayPool<byte>.Shared.Return(smaller);
    }

    private void Allocate(Texture texture)
    {
        size = (texture.Width, texture.Height);
        var (width, height) = ((uint)texture.Width, (uint)texture.Height);
        // Enough levels to get down to one pixel: 256 by 64 gives 8, besides level 0.
        mipLevels = texture switch { RenderTexture => 0, AtlasPage => AtlasPage.MipLevels, _ => (int)uint.Log2(Math.Max(width, height)) };
        // The new storage is empty, so the whole picture is marked for upload. An atlas page keeps
        // the range it has.
        if (texture is not AtlasPage)
            texture.ChangedRows = (0, texture.Height);
        for (var level = 0; level <= mipLevels; level++)
        {
            // The shorter side reaches 0 before the longer one, and a level needs at least one
            // pixel each way.
            gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, Math.Max(1, width >> level), Math.Max(1, height >> level), 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, null);
        }
        // Without this limit OpenGL would expect levels down to one pixel and treat a texture that
        // has fewer as incomplete.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, mipLevels);
        // Leaning to the larger level keeps pictures sharp.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, -0.5f);
        Set(TextureParameterName.TextureMinFilter, GLEnum.LinearMipmapLinear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        if (texture is RenderTexture)
            AttachFramebuffer(width, height);
    }

    private void AttachFramebuffer(uint width, uint height)
    {
        // Made once; a later change of size gives the same names new storage.
        if (Framebuffer == 0)
            (Framebuffer, depthBuffer) = (gl.GenFramebuffer(), gl.GenRenderbuffer());
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depthBuffer);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, width, height);
        // A render texture may be met first as a picture, in the middle of drawing to something else.
        var target = (uint)gl.GetInteger(GetPName.DrawFramebufferBinding);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, id, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depthBuffer);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
    }

    private void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);

    public void Dispose()
    {
        deletions.Enqueue(Delete);
        // Otherwise the finalizer would queue Delete again, and by then the names might belong to
        // something new.
        GC.SuppressFinalize(this);
    }

    private void Delete()
    {
        // OpenGL ignores the name 0, so textures without a framebuffer pass through here too.
        gl.DeleteFramebuffer(Framebuffer);
        gl.DeleteRenderbuffer(depthBuffer);
        gl.DeleteTexture(id);
    }
}
