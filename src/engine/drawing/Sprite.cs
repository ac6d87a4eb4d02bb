namespace Vexa;

/// <summary>A part of a texture that is shown as one picture.</summary>
public sealed class Sprite : EngineObject
{
    /// <param name="texture">What the picture is part of.</param>
    /// <param name="rect">The part, in pixels from the lower-left corner.</param>
    /// <param name="pivot">The point that stands at the object's position, from (0, 0) to (1, 1).</param>
    /// <param name="border">For stretching: widths of the left, bottom, right and top edges that keep their size.</param>
    /// <param name="pixelsPerUnit">Pixels to a unit of the world.</param>
    public Sprite(Texture texture, Rect rect, Vector2 pivot, Vector4 border = default, float pixelsPerUnit = 100)
    {
        (Texture, Rect, Pivot, Border, PixelsPerUnit) = (texture, rect, pivot, border, pixelsPerUnit);
        Name = texture.Name;
    }

    public Texture Texture { get; }
    public Rect Rect { get; }

    /// <summary><see cref="Rect"/> in texture coordinates.</summary>
    internal Rect Part => new(Rect.x / Texture.Width, Rect.y / Texture.Height, Rect.width / Texture.Width, Rect.height / Texture.Height);

    public Vector2 Pivot { get; }
    public Vector4 Border { get; }
    public float PixelsPerUnit { get; }

    protected override void OnDestroyed() => Marks.Everything();
}
