using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Vexa;

/// <summary>A texture in video memory; a render texture has a framebuffer with depth too.</summary>
internal sealed unsafe class GpuTexture(GL gl, ConcurrentQueue<Action> deletions) : IDisposable
{
    private readonly uint id = gl.GenTexture();
    private uint depthBuffer;
    private (int Width, int Height) size;
    private bool? repeats;

    ~GpuTexture() => deletions.Enqueue(Delete);

    /// <summary>What cameras draw into, for a render texture.</summary>
    public uint Framebuffer { get; private set; }

    /// <summary>Binds it to the active unit and uploads what has changed in the picture.</summary>
    public void Bind(Texture texture)
    {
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
        var (first, end) = texture.ChangedRows;
        if (first == end || texture is RenderTexture)
            return;
        texture.ChangedRows = default;
        fixed (byte* pixels = &texture.Pixels[first * texture.Width * 4])
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, first, (uint)texture.Width, (uint)(end - first), PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    private void Allocate(Texture texture)
    {
        size = (texture.Width, texture.Height);
        var (width, height) = ((uint)texture.Width, (uint)texture.Height);
        texture.ChangedRows = (0, texture.Height);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, width, height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        if (texture is RenderTexture)
            AttachFramebuffer(width, height);
    }

    private void AttachFramebuffer(uint width, uint height)
    {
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
        GC.SuppressFinalize(this);
    }

    private void Delete()
    {
        gl.DeleteFramebuffer(Framebuffer);
        gl.DeleteRenderbuffer(depthBuffer);
        gl.DeleteTexture(id);
    }
}
