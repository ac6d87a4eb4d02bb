namespace Vexa;

/// <summary>Where the program runs: in a window, or in nothing but memory. Everything else behaves the same in both.</summary>
public abstract class Host : IDisposable
{
    public abstract int ScreenWidth { get; }
    public abstract int ScreenHeight { get; }

    /// <summary>Draws triangles; <paramref name="toClip"/> takes their positions to the target's -1 to 1.</summary>
    /// <param name="list">What to draw.</param>
    /// <param name="toClip">Projection and view in one.</param>
    /// <param name="viewport">The part of the target in pixels from its lower-left corner.</param>
    /// <param name="target">A texture to draw into, or null for the screen.</param>
    public virtual void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
    }

    public abstract void Dispose();
}
