namespace Vexa.UI;

/// <summary>A mask that also fades all that lies below its object: towards the rectangle's edges, and by a sprite's opacity.</summary>
public class SoftMask : RectMask2D
{
    [Setting] private Sprite? sprite;
    [Setting] private Vector2 softness;
    private readonly AlphaMask fade = new();

    /// <summary>Stretched over the rectangle; without one only the edges fade.</summary>
    public Sprite? Sprite { get => sprite; set => Set(ref sprite, value); }

    /// <summary>How far the fade reaches in: from the left and right edge, and from the upper and lower one.</summary>
    public Vector2 Softness { get => softness; set => Set(ref softness, value); }

    internal override AlphaMask? FadeInside(AlphaMask? outer)
    {
        var rect = ((RectTransform)Transform).Rect;
        ref readonly var m = ref Transform.LocalToWorld;
        var (across, up) = (new Vector2(m.m00, m.m10) * rect.width, new Vector2(m.m01, m.m11) * rect.height);
        var area = across.x * up.y - across.y * up.x;
        if (area == 0)
            return outer;
        var corner = m.MultiplyPoint(rect.Position);
        fade.Outer = outer;
        fade.Axes = (Axis(up.y, -up.x), Axis(-across.y, across.x));
        fade.Softness = new(MathF.Abs(softness.x / rect.width), MathF.Abs(softness.y / rect.height));
        (fade.Texture, fade.Part) = sprite && sprite.Texture ? (sprite.Texture, sprite.Part) : (Texture.White, new(0, 0, 1, 1));
        return fade;

        Vector3 Axis(float x, float y) => new Vector3(x, y, -x * corner.x - y * corner.y) / area;
    }
}
