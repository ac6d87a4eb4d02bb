using Vexa.UI;

/// <summary>Repeats its texture from the lower-left corner, one texel to a unit, whatever its size. The texture has to be one that repeats.</summary>
public class TiledImage : RawImage
{
    public override void OnEnable()
    {
        base.OnEnable();
        Tile();
    }

    public override void OnRectangleChanged()
    {
        base.OnRectangleChanged();
        Tile();
    }

    private void Tile()
    {
        if (Texture)
            UvRect = new(0, 0, RectTransform.Rect.width / Texture.Width, RectTransform.Rect.height / Texture.Height);
    }
}
