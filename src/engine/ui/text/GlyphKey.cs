namespace Vexa.UI;

/// <summary>
/// Names a character's picture by its cell on <see cref="Glyphs.Sheet"/>: the character chooses the column; size, style and
/// phase choose the row.
/// </summary>
internal readonly record struct GlyphKey(int Column, int Row)
{
    /// <param name="size">Pixels; it is kept to a quarter.</param>
    /// <param name="phase">Moves the picture right by quarters of a pixel: small Latin letters would stand unevenly without.</param>
    public GlyphKey(int rune, float size, FontStyle style, int phase)
        : this(rune, (int)MathF.Round(size * 4) << 4 | (int)(style & (FontStyle.Bold | FontStyle.Italic)) << 2 | phase)
    {
    }

    public int Rune => Column;
    public float Size => (Row >> 4) / 4f;
    public FontStyle Style => (FontStyle)(Row >> 2 & 3);
    public float Shift => (Row & 3) / 4f;

    /// <summary>A gap lies between cells, so that a corner belongs to one only.</summary>
    public Rect Cell => new(Column * 2, Row * 2, 1, 1);

    public static GlyphKey At(Vector2 coordinates) => new((int)coordinates.x >> 1, (int)coordinates.y >> 1);
}
