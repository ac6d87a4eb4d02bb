/*
 * Turns draw lists into OpenGL calls and caches the card's side of lists, textures, materials and
 * shaders. Draw aims at the target, lets ListOnCard upload the triangles, then sets clip,
 * material, blending and textures for each batch before drawing its indices. Clear also frees what
 * was queued as waste, so it has to be called regularly. All methods need the thread that owns the
 * OpenGL context; only the waste queue is filled from elsewhere.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Vexa;

/// <summary>Draws lists of triangles with the graphics card, and keeps what it has of them there.</summary>
internal sealed unsafe class Painter
{
    /// <summary>
    /// The keys are held weakly, so this cache keeps no list alive. Once a list is collected, its
    /// ListOnCard can be finalized and queues its buffers as waste.
    /// </summary>
    private readonly ConditionalWeakTable<DrawList, ListOnCard> lists = [];
    private readonly ConditionalWeakTable<Texture, TextureOnCard> textures = [];
    private readonly ConditionalWeakTable<Material, MaterialOnCard> materials = [];
    /// <summary>
    /// Holds its shaders strongly; entries leave only in OnCard, after their shader was destroyed.
    /// </summary>
    private readonly Dictionary<(Shader? Shader, string Keywords), ShaderOnCard> shaders = [];
    private readonly ConcurrentQueue<Action> waste = new();
    private readonly Material plain = new((Shader?)null);

    public void Clear(Color? color, Rect viewport, RenderTexture? target)
    {
        EmptyWaste();
        Aim(viewport, target);
        // OpenGL's clear ignores the viewport, so the scissor keeps it inside the rectangle.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)viewport.x, (int)viewport.y, (int)viewport.width, (int)viewport.height);
        // A clear obeys the depth mask, which the last batch may have left off; depth would then
        // keep its old values.
        Rlgl.EnableDepthMask();
        var keepColor = color is null;
        // Without a colour only depth is cleared, and what was drawn stays visible.
        if (keepColor)
            Rlgl.ColorMask(false, false, false, false);
        var c = (Color32)(color ?? default);
        Rlgl.ClearColor(c.r, c.g, c.b, c.a);
        Rlgl.ClearScreenBuffers();
        if (keepColor)
            Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableScissorTest();
    }

    public void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
        if (list.IndexCount == 0)
            return;
        Aim(viewport, target);
        Rlgl.DisableBackfaceCulling();
        if (list.UsesDepth)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        if (!lists.TryGetValue(list, out var onCard))
            lists.Add(list, onCard = new(waste));
        onCard.Use(list);
        // Tells whether the scissor test is on, so it is switched only where clipped and unclipped
        // batches meet. Skipped batches leave both the flag and the test as they were.
        var clipping = false;
        for (var i = 0; i < list.Batches.Count; i++)
        {
            var batch = list.Batches[i];
            if (batch.Texture is { IsDestroyed: true } || batch.Material is { IsDestroyed: true })
                continue;
            if (batch.Clip is { } clip)
            {
                if (!clipping)
                    Rlgl.EnableScissorTest();
                Clip(clip, toClip, viewport);
            }
            else if (clipping)
            {
                Rlgl.DisableScissorTest();
            }
            clipping = batch.Clip is not null;
            UseMaterial(batch.Material ?? plain, batch.Texture, toClip);
            // The first index becomes a byte offset: index 6 begins at byte 24.
            OpenGl.DrawElements(OpenGl.Triangles, batch.IndexCount, OpenGl.UnsignedInt, batch.FirstIndex * sizeof(int));
        }
        if (clipping)
            Rlgl.DisableScissorTest();
        // An index buffer bound later would otherwise be recorded in this list's array.
        Rlgl.DisableVertexArray();
    }

    public void ReadPixels(RenderTexture? source, int x, int y, int width, int height, Span<byte> pixels)
    {
        // Checked here because the native call would write past the end of a span that is too
        // short.
        if (pixels.Length < width * height * 4)
            throw new ArgumentException("There is no room for so many pixels.", nameof(pixels));
        // Reading doesn't depend on the viewport, so an empty one will do; Clear and Draw each set
        // their own.
        Aim(default, source);
        fixed (byte* start = pixels)
            OpenGl.ReadPixels(x, y, width, height, OpenGl.Rgba, OpenGl.UnsignedByte, start);
    }

    /// <summary>Lets go of a destroyed texture's memory at once.</summary>
    public void Forget(Texture texture)
    {
        if (!textures.TryGetValue(texture, out var known))
            return;
        textures.Remove(texture);
        known.Dispose();
    }

    private void Aim(Rect viewport, RenderTexture? target)
    {
        if (target is null)
            Rlgl.DisableFramebuffer();
        else
            Rlgl.EnableFramebuffer(OnCard(target).Framebuffer);
        Rlgl.Viewport((int)viewport.x, (int)viewport.y, (int)viewport.width, (int)viewport.height);
    }

    /// <summary>Draws only inside a rectangle, given where the list's triangles are.</summary>
    private static void Clip(Rect clip, in Matrix4x4 toClip, Rect viewport)
    {
        // Only two opposite corners are transformed, which describes the rectangle as long as
        // toClip doesn't rotate it.
        var min = toClip.MultiplyPoint(clip.Position);
        var max = toClip.MultiplyPoint(clip.Position + clip.Size);
        // Takes -1 to 1 to pixels: in a viewport from 0 with a width of 1080, an x of 0 lands at
        // 540. Edges are rounded, not sizes, so clips that share an edge meet without a gap.
        var left = (int)MathF.Round(viewport.x + (min.x + 1) / 2 * viewport.width);
        var bottom = (int)MathF.Round(viewport.y + (min.y + 1) / 2 * viewport.height);
        var right = (int)MathF.Round(viewport.x + (max.x + 1) / 2 * viewport.width);
        var top = (int)MathF.Round(viewport.y + (max.y + 1) / 2 * viewport.height);
        // OpenGL rejects a negative size, so a reversed rectangle becomes an empty one and hides
        // the batch.
        Rlgl.Scissor(left, bottom, Math.Max(0, right - left), Math.Max(0, top - bottom));
    }

    private void UseMaterial(Material material, Texture? texture, in Matrix4x4 toClip)
    {
        var known = materials.GetOrCreateValue(material);
        var shader = material.Shader ? material.Shader : null;
        // A new entry has no shader yet, so it is read even if the versions happen to agree.
        // Keywords are sorted so that the same set in another order finds the same compiled
        // shader.
        if (known.Version != material.Version || !ReferenceEquals(known.Shader?.Source, shader) || known.Shader is null)
            known.Read(material, OnCard(shader, string.Join(' ', material.Keywords.Order(StringComparer.Ordinal))));
        known.Use(toClip);
        Blend(known.Shader!);
        for (var i = 0; i < known.Textures.Length; i++)
        {
            // The batch's own texture goes before the material's main one. A missing or destroyed
            // texture is replaced by white, which leaves colours multiplied by it unchanged.
            var wanted = i == 0 ? texture ?? known.Textures[0] : known.Textures[i];
            Rlgl.ActiveTextureSlot(i);
            Rlgl.EnableTexture(OnCard(wanted is { IsDestroyed: false } ? wanted : Texture.White).Id);
        }
        Rlgl.ActiveTextureSlot(0);
    }

    private static void Blend(ShaderOnCard shader)
    {
        switch (shader.Blending)
        {
            case Blending.Alpha:
                // Opacity has its own factors so that an opaque target stays opaque: half over
                // full gives 0.5 + 1 * 0.5 = 1, where the colour factors would give 0.75.
                OpenGl.BlendFactors(OpenGl.SourceAlpha, OpenGl.OneMinusSourceAlpha, OpenGl.One, OpenGl.OneMinusSourceAlpha);
                break;
            case Blending.Add:
                // Adds light but leaves the target's opacity alone.
                OpenGl.BlendFactors(OpenGl.SourceAlpha, OpenGl.One, OpenGl.Zero, OpenGl.One);
                break;
            default:
                OpenGl.BlendFactors(OpenGl.One, OpenGl.Zero, OpenGl.One, OpenGl.Zero);
                break;
        }
        if (shader.WritesDepth)
            Rlgl.EnableDepthMask();
        else
            Rlgl.DisableDepthMask();
    }

    public ShaderOnCard OnCard(Shader? shader, string keywords)
    {
        if (shaders.TryGetValue((shader, keywords), out var known))
            return known;
        // A good moment to part with those that nobody can use any more.
        foreach (var (key, old) in shaders)
        {
            // The entry for no shader has a null key, which doesn't match the pattern, so it
            // stays.
            if (key.Shader is not { IsDestroyed: true })
                continue;
            old.Unload();
            // A dictionary allows removal while it is enumerated, but not adding, so the new
            // shader goes in after the loop.
            shaders.Remove(key);
        }
        return shaders[(shader, keywords)] = new(shader, keywords);
    }

    private TextureOnCard OnCard(Texture texture)
    {
        if (!textures.TryGetValue(texture, out var known))
            textures.Add(texture, known = new(waste));
        // Runs on each use, not just the first, so that the card's copy can keep up with the
        // texture.
        known.Follow(texture);
        return known;
    }

    /// <summary>The garbage collector's thread has no say on the card, so what it found waits here.</summary>
    private void EmptyWaste()
    {
        while (waste.TryDequeue(out var free))
            free();
    }
}
