namespace Vexa.UI;

/// <summary>A character of one size and style: where it lies relative to the pen, in pixels, and its picture once it was seen.</summary>
internal sealed class Glyph(int left, int width, bool isBlank)
{
    public int Left => left;
    public int Width => width;
    public bool IsBlank => isBlank;

    /// <summary>The rows of the picture that hold anything, as shares of its height.</summary>
    public (float Bottom, float Top) Ink { get; init; }

    public Texture? Picture { get; set; }

    /// <summary>The filling of a draw list whose <see cref="GlyphQuota"/> last counted the picture.</summary>
    public long CountedIn { get; set; } = -1;
}

/// <summary>The characters that were measured or drawn. All of it can be made again, so no text minds when it is thrown away.</summary>
internal static class Glyphs
{
    private const long UsualBudget = 32 << 20;
    private const int BytesOfAnEntry = 128;

    private static readonly Dictionary<GlyphKey, Glyph> known = [];
    private static long budget = UsualBudget;
    private static bool justEmptied;

    /// <summary>
    /// The texture of all texts: an endless sheet with a cell for each <see cref="GlyphKey"/>. It has no pixels; a draw list
    /// puts the real pictures in its place.
    /// </summary>
    public static Texture Sheet { get; } = new(1, 1) { Name = "glyphs" };

    public static long Bytes { get; private set; }

    public static Glyph Get(GlyphKey key)
    {
        if (known.TryGetValue(key, out var glyph))
            return glyph;
        Bytes += BytesOfAnEntry;
        return known[key] = key.Rune < ' ' || key.Size <= 0 ? new(0, 0, isBlank: true) : Typeface.Of(key.Style).Measure(key);
    }

    public static Texture Draw(GlyphKey key, Glyph glyph)
    {
        glyph.Picture = Typeface.Of(key.Style).Draw(key, glyph);
        Bytes += glyph.Picture.Pixels.Length;
        return glyph.Picture;
    }

    /// <summary>Starts afresh, between two pictures, when there are too many; a screen that needs more by itself may keep them.</summary>
    public static void Sweep()
    {
        if (justEmptied)
            budget = Math.Max(UsualBudget, Bytes * 2);
        justEmptied = Bytes > budget;
        if (justEmptied)
            Empty();
    }

    public static void Reset()
    {
        Empty();
        (budget, justEmptied) = (UsualBudget, false);
    }

    private static void Empty()
    {
        foreach (var glyph in known.Values)
            EngineObject.DestroyImmediate(glyph.Picture);
        known.Clear();
        Bytes = 0;
        Marks.Everything();
    }
}
