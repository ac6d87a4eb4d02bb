namespace Vexa.UI;

/// <summary>
/// The ceiling of the characters' pictures in one draw list. A screen full of text stays far below it, but marks that stand on one
/// spot are in sight in any number. Near the ceiling all sizes of a character share one small picture, so that the texts behind such
/// a one can still be read.
/// </summary>
internal sealed class GlyphQuota
{
    private const long MostSharpBytes = 24 << 20;
    private const long MostBytes = 32 << 20;
    private const float CoarseSize = 32;

    private static long fillings;

    private long filling;
    private long taken;

    /// <summary>The list is filled anew.</summary>
    public void Renew() => (filling, taken) = (++fillings, 0);

    /// <summary>Whether the list shows the character's own picture already.</summary>
    public bool Holds(Glyph glyph) => glyph.CountedIn == filling;

    /// <summary>The picture of a character that has come into sight; null at the ceiling.</summary>
    public Texture? Take(GlyphKey key, Glyph glyph)
    {
        if (taken >= MostSharpBytes)
            glyph = Glyphs.Get(key = new(key.Rune, CoarseSize, key.Style, phase: 0));
        if (Holds(glyph))
            return glyph.Picture;
        if (glyph.IsBlank || taken >= MostBytes)
            return null;
        var picture = glyph.Picture ?? Glyphs.Draw(key, glyph);
        (glyph.CountedIn, taken) = (filling, taken + picture.Pixels.Length);
        return picture;
    }
}
