/*
 * Draws DrawLists batch by batch with OpenGL and caches the buffers, textures, material values and
 * programs they need. Clear first runs the queued deletions, then clears the target; Draw binds
 * the mesh once and sets clip, material and textures for each batch it draws. Meshes, textures and
 * materials hang on weak tables, so their entries go when the owner is collected, while programs
 * stay until Compile finds their shader destroyed. Calls must come on the thread that owns the
 * context, since they share its current state.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Vexa;

/// <summary>Draws lists of triangles with OpenGL, and keeps what it has of them in video memory.</summary>
internal sealed unsafe class GpuDevice
{
    /// <summary>Of more masks inside one another, the outer ones only cut.</summary>
    private const int MostMasks = 4;

    private readonly GL gl;
    /// <summary>
    /// A weak table does not keep its key alive. Once the list is collected, the mesh's finalizer
    /// queues its buffers for deletion.
    /// </summary>
    private readonly ConditionalWeakTable<DrawList, GpuMesh> meshes = [];
    private readonly ConditionalWeakTable<Texture, GpuTexture> textures = [];
    private readonly ConditionalWeakTable<Material, GpuMaterial?[]> materials = [];
    private readonly Dictionary<(Shader? Shader, string Keywords, int Masks), GpuShader> shaders = [];
    /// <summary>
    /// Used for batches that name no material.
    /// </summary>
    private readonly Material plain = new((Shader?)null);

    /// <summary>The garbage collector's thread has no context, so what it found waits here.</summary>
    private readonly ConcurrentQueue<Action> deletions = new();

    public GpuDevice(GL gl)
    {
        this.gl = gl;
        // Left on; a shader that overwrites does so with the factors One and Zero.
        gl.Enable(EnableCap.Blend);
        // Triangles exactly as deep as what is already there still show.
        gl.DepthFunc(DepthFunction.Lequal);
    }

    public void Clear(Color? color, Rect viewport, RenderTexture? target)
    {
        while (deletions.TryDequeue(out var delete))
            delete();
        SetTarget(target, viewport);
        // Clearing ignores the viewport but heeds the scissor, so this keeps the rest of the
        // target as it was.
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)viewport.x, (int)viewport.y, (uint)viewport.width, (uint)viewport.height);
        // The last shader used may have turned depth writing off, and then the depth buffer would
        // not be cleared.
        gl.DepthMask(true);
        if (color is { } c)
            gl.ClearColor(c.r, c.g, c.b, c.a);
        gl.Clear(color is null ? ClearBufferMask.DepthBufferBit : ClearBufferMask.DepthBufferBit | ClearBufferMask.ColorBufferBit);
    }

    public void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
        if (list.IndexCount == 0)
            return;
        SetTarget(target, viewport);
        Switch(EnableCap.DepthTest, list.UsesDepth);
        if (!meshes.TryGetValue(list, out var mesh))
            meshes.Add(list, mesh = new(gl, deletions));
        // Binds the vertex and index buffers that the draw calls below read from.
        mesh.Bind(list);
        for (var i = 0; i < list.Batches.Count; i++)
        {
            var batch = list.Batches[i];
            if (batch.Texture is { IsDestroyed: true } || batch.Material is { IsDestroyed: true })
                continue;
            Switch(EnableCap.ScissorTest, batch.Clip is not null);
            if (batch.Clip is { } clip)
                Scissor(clip, toClip, viewport);
            UseMaterial(batch, toClip);
            // The offset is in bytes: a batch whose first index is 6 starts at 24.
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.IndexCount, DrawElementsType.UnsignedInt, (void*)(batch.FirstIndex * sizeof(int)));
        }
    }

    public void ReadPixels(RenderTexture? source, int x, int y, int width, int height, Span<byte> pixels)
    {
        if (pixels.Length < width * height * 4)
            throw new ArgumentException("There is no room for so many pixels.", nameof(pixels));
        // Leaves an empty viewport behind, which does no harm to Clear and Draw as they set their
        // own.
        SetTarget(source, default);
        gl.ReadPixels(x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    /// <summary>Lets go of a destroyed texture's memory with the next frame.</summary>
    public void Forget(Texture texture)
    {
        if (textures.Remove(texture, out var known))
            known.Dispose();
    }

    /// <summary>
    /// Looks a program up by shader, keywords and number of masks, and builds it on a miss.
    /// </summary>
    public GpuShader Compile(Shader? shader, string keywords, int masks = 0)
    {
        if (shaders.TryGetValue((shader, keywords, masks), out var known))
            return known;
        // A good moment to part with those that nobody can use any more.
        foreach (var (key, old) in shaders)
        {
            // Entries without a shader are the engine's own and stay.
            if (key.Shader is not { IsDestroyed: true })
                continue;
            old.Delete();
            // A Dictionary allows removal while it is being enumerated.
            shaders.Remove(key);
        }
        return shaders[(shader, keywords, masks)] = new(gl, shader, keywords, masks);
    }

    private void SetTarget(RenderTexture? target, Rect viewport)
    {
        // Bind runs first and creates the framebuffer if the target is new or has changed size. It
        // also leaves the target's texture on unit 0, which UseMaterial replaces.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target is null ? 0 : Bind(target, unit: 0).Framebuffer);
        gl.Viewport((int)viewport.x, (int)viewport.y, (uint)viewport.width, (uint)viewport.height);
    }

    private void Switch(EnableCap feature, bool on)
    {
        if (on)
            gl.Enable(feature);
        else
            gl.Disable(feature);
    }

    /// <summary>Draws only inside a rectangle, given where the list's triangles are.</summary>
    private void Scissor(Rect clip, in Matrix4x4 toClip, Rect viewport)
    {
        var min = toClip.MultiplyPoint(clip.Position);
        var max = toClip.MultiplyPoint(clip.Position + clip.Size);
        // From -1..1 to pixels: in a viewport at 0 with width 800, -0.5 becomes 200 and 0.5
        // becomes 600. Rounding the edges, not the size, lets neighbouring rectangles meet without
        // a gap.
        var left = (int)MathF.Round(viewport.x + (min.x + 1) / 2 * viewport.width);
        var bottom = (int)MathF.Round(viewport.y + (min.y + 1) / 2 * viewport.height);
        var right = (int)MathF.Round(viewport.x + (max.x + 1) / 2 * viewport.width);
        var top = (int)MathF.Round(viewport.y + (max.y + 1) / 2 * viewport.height);
        // A negative size cast to uint would be huge, so it becomes 0 and nothing is drawn.
        gl.Scissor(left, bottom, (uint)Math.Max(0, right - left), (uint)Math.Max(0, top - bottom));
    }

    private void UseMaterial(in DrawBatch batch, in Matrix4x4 toClip)
    {
        var (material, mask, masks) = (batch.Material ?? plain, batch.Mask, 0);
        // Counts from the innermost mask outwards and stops at four: of six masks, the inner four
        // fade.
        for (var around = mask; around is not null && masks < MostMasks; around = around.Outer)
            masks++;
        // One slot for each count from 0 to 4, because each count has its own program and so its
        // own uniform locations.
        var known = materials.GetValue(material, static _ => new GpuMaterial?[MostMasks + 1])[masks] ??= new();
        var shader = material.Shader ? material.Shader : null;
        // Comparing the source as well catches a shader that was destroyed or exchanged, so that a
        // program deleted by Compile is not used again.
        if (known.Version != material.Version || known.Shader is null || !ReferenceEquals(known.Shader.Source, shader))
            known.Read(material, Compile(shader, material.Keywords, masks));
        // Makes the program current, which SetMask below relies on.
        known.Use(toClip, batch.Properties);
        Bind(batch.Texture ?? known.MainTexture, unit: 0);
        // A texture in the batch's property block wins over the material's.
        for (var i = 0; i < known.Samplers.Count; i++)
            Bind(batch.Properties?.GetTexture(known.Samplers[i].Name) ?? known.Samplers[i].Texture, unit: i + 1);
        for (var i = 0; i < masks; i++, mask = mask.Outer)
        {
            // Masks follow the other textures: with two samplers on units 1 and 2, the first mask
            // gets unit 3.
            var unit = known.Samplers.Count + 1 + i;
            known.Shader!.SetMask(i, mask!, unit);
            Bind(mask!.Texture, unit);
        }
    }

    /// <summary>A texture that is missing is white.</summary>
    private GpuTexture Bind(Texture? texture, int unit)
    {
        if (!texture)
            texture = Texture.White;
        if (!textures.TryGetValue(texture, out var known))
            textures.Add(texture, known = new(gl, deletions));
        // Must come before the bind, which acts on the active unit.
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        known.Bind(texture);
        return known;
    }
}
