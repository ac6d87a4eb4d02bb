namespace Vexa.UI;

public enum TextAnchor
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

/// <summary>How a text is to be set.</summary>
public struct TextSettings()
{
    /// <summary>The room for the text; lines are broken at its width, unless that is 0.</summary>
    public Vector2 Extents;

    /// <summary>The point of the room that vertices count from.</summary>
    public Vector2 Pivot = new(0.5f, 0.5f);

    public float FontSize = 36;
    public FontStyle Style;
    public Color32 Color = Vexa.Color.White;
    public TextAnchor Alignment;

    /// <summary>Distance of the lines as a multiple of their height.</summary>
    public float LineSpacing = 1;

    /// <summary>Whether tags are read as such.</summary>
    public bool RichText = true;

    public bool Wraps = true;

    /// <summary>Screen pixels to a unit. Extents and font size are in units, everything that comes out is in pixels.</summary>
    public float Scale = 1;
}
