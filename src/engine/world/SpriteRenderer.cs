/*
 * Adds one textured quad to the camera's list, sized from the sprite's pixels and placed by the
 * object's matrix. It turns with the object and not towards the camera, so the view direction goes
 * unused.
 */
namespace Vexa;

/// <summary>Shows a sprite in the world, with its pivot at the object's position.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Setting] private Sprite? sprite;
    [Setting] private Color color = Color.White;

    public Sprite? Sprite { get => sprite ? sprite : null; set => Set(ref sprite, value); }
    public Color Color { get => color; set => Set(ref color, value); }

    internal override void Draw(DrawList list, Vector3 forward)
    {
        if (!sprite || !sprite.Texture)
            return;
        var (width, height) = (sprite.Rect.width / sprite.PixelsPerUnit, sprite.Rect.height / sprite.PixelsPerUnit);
        // The lower left corner, counted from the pivot: 200 by 100 pixels at 100 per unit with
        // pivot (0.5, 0) give a size of 2 by 1 and a corner at (-1, 0).
        var (x, y) = (-sprite.Pivot.x * width, -sprite.Pivot.y * height);
        var part = sprite.Part;
        var (u, v, uEnd, vEnd) = (part.x, part.y, part.XMax, part.YMax);
        ref readonly var place = ref Transform.LocalToWorld;

        var corners = list.ReserveQuads(1);
        // Round the edge from the lower left by way of the upper left; position and texture corner
        // must stay paired, or the picture is twisted.
        corners[0] = new() { Position = place.MultiplyPoint(new(x, y)), Texture = new(u, v), Color = color };
        corners[1] = new() { Position = place.MultiplyPoint(new(x, y + height)), Texture = new(u, vEnd), Color = color };
        corners[2] = new() { Position = place.MultiplyPoint(new(x + width, y + height)), Texture = new(uEnd, vEnd), Color = color };
        corners[3] = new() { Position = place.MultiplyPoint(new(x + width, y)), Texture = new(uEnd, v), Color = color };
        list.Commit(4, 6, sprite.Texture, SharedMaterial);
    }
}
