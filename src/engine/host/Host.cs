namespace Vexa;

/// <summary>
/// Where the program runs: in a window, or in nothing but memory. Everything else behaves the same in both. What a user does
/// can be done by hand; it counts from the next frame on.
/// </summary>
public abstract class Host : IDisposable
{
    public abstract int ScreenWidth { get; }
    public abstract int ScreenHeight { get; }

    /// <summary>Moves the pointer, or a further finger, to a place in pixels from the lower-left corner.</summary>
    public void MovePointer(Vector2 position, int finger = 0) => Input.Move(finger, position);

    /// <summary>Puts the pointer down where it is.</summary>
    public void Press(int finger = 0) => Input.Press(finger);

    public void Release(int finger = 0) => Input.Release(finger);

    /// <summary>Takes away all that is held, as minimising the window does: no click comes of it.</summary>
    public void LetGo() => Input.LetGo();

    public void Scroll(float notches) => Input.Scroll(notches);
    public void PressKey(KeyCode key) => Input.PressKey(key);
    public void ReleaseKey(KeyCode key) => Input.ReleaseKey(key);
    public void TypeText(string text) => Input.Type(text);

    /// <summary>Empties a part of the screen or of a texture before anything is drawn on it.</summary>
    public virtual void Clear(Color? color, Rect viewport, RenderTexture? target)
    {
    }

    /// <summary>Draws triangles; <paramref name="toClip"/> takes their positions to the target's -1 to 1.</summary>
    /// <param name="list">What to draw.</param>
    /// <param name="toClip">Projection and view in one.</param>
    /// <param name="viewport">The part of the target in pixels from its lower-left corner.</param>
    /// <param name="target">A texture to draw into, or null for the screen.</param>
    public virtual void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
    }

    /// <summary>Copies a part of what was drawn, four bytes a pixel, rows from the bottom up.</summary>
    public virtual void ReadPixels(RenderTexture? source, int x, int y, int width, int height, Span<byte> pixels)
    {
    }

    /// <summary>The texture is gone; so may be what the host keeps of it.</summary>
    public virtual void Forget(Texture texture)
    {
    }

    /// <summary>Makes a shader ready, so that its first picture isn't late.</summary>
    public virtual void WarmUp(Shader shader)
    {
    }

    public virtual string Clipboard { get; set; } = "";

    /// <summary>Where text is being written, for an input method to show its choices beside it; null while none is.</summary>
    public virtual Rect? TextInputArea { get; set; }

    public abstract void Dispose();
}
