using SkiaSharp;

namespace Vexa.UI;

/// <summary>A glyph of one size: where it lies relative to the pen in pixels, and in the atlas.</summary>
internal readonly record struct Glyph(int Left, int Width, Rect Texture);

/// <summary>The font of all texts: how wide its characters are, and their pictures.</summary>
internal sealed class Typeface
{
    private const string Folder = "/usr/share/fonts";
    private const int SimplifiedChinese = 2;

    // A little tighter than the font's own: the line then sits in the middle of its characters.
    private const float AscentShare = 1.05f;
    private const float DescentShare = 0.29f;

    /// <summary>Pixels; larger characters are drawn so and stretched, since the atlas has to hold others as well.</summary>
    private const float LargestDrawn = 512;

    private static readonly Typeface regular = new("NotoSansCJK-Regular.ttc");
    private static readonly Typeface bold = new("NotoSansCJK-Bold.ttc");
    private static bool reportedMissing;

    private readonly Lazy<SKTypeface> face;
    private readonly Dictionary<int, float> advances = [];
    private readonly Dictionary<(int Rune, float Size, bool Slanted, int Phase), Glyph> glyphs = [];
    private int epoch;

    private Typeface(string file) => face = new(() => Load(file));

    public static Typeface Of(FontStyle style) => (style & FontStyle.Bold) != 0 ? bold : regular;

    public static int Ascent(float size) => (int)MathF.Round(size * AscentShare);
    public static int Descent(float size) => (int)MathF.Round(size * DescentShare);

    /// <summary>How far the pen moves after a character, as a share of the font size.</summary>
    public float Advance(int rune)
    {
        if (!advances.TryGetValue(rune, out var advance))
        {
            using var font = new SKFont(face.Value, 1000) { LinearMetrics = true, Hinting = SKFontHinting.None };
            advances[rune] = advance = font.GetGlyphWidths([font.GetGlyph(rune)])[0] / 1000;
        }
        return advance;
    }

    /// <summary>
    /// The character's picture, as high as its line; it enters the atlas here when it is new. The phase moves it right by
    /// quarters of a pixel: small Latin letters would stand unevenly without.
    /// </summary>
    public Glyph Get(int rune, float size, bool slanted, int phase)
    {
        if (epoch != SharedAtlas.Epoch)
        {
            epoch = SharedAtlas.Epoch;
            glyphs.Clear();
        }
        if (glyphs.TryGetValue((rune, size, slanted, phase), out var glyph))
            return glyph;
        glyph = Draw(rune, size, slanted, phase / 4f);
        if (epoch == SharedAtlas.Epoch)
            glyphs[(rune, size, slanted, phase)] = glyph;
        return glyph;
    }

    private Glyph Draw(int rune, float size, bool slanted, float shift)
    {
        if (size > LargestDrawn)
        {
            var (left0, width0, texture) = Get(rune, LargestDrawn, slanted, 0);
            return new((int)(left0 * size / LargestDrawn), (int)(width0 * size / LargestDrawn), texture);
        }
        using var font = new SKFont(face.Value, size)
        {
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
            SkewX = slanted ? -0.2f : 0,
        };
        var id = font.GetGlyph(rune);
        font.GetGlyphWidths([id], out var bounds);
        var left = Math.Min(0, (int)MathF.Floor(bounds[0].Left + shift));
        var right = (int)MathF.Ceiling(MathF.Max(bounds[0].Right, Advance(rune) * size) + shift);
        if (bounds[0].IsEmpty || right <= left)
            return new(0, Math.Max(right, 0), default);

        var (ascent, height) = (Ascent(size), Ascent(size) + Descent(size));
        using var bitmap = new SKBitmap(new SKImageInfo(right - left, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear();
        canvas.DrawText(char.ConvertFromUtf32(rune), shift - left, ascent, SKTextAlign.Left, font, paint);
        return new(left, right - left, SharedAtlas.Add(bitmap.GetPixelSpan(), bitmap.RowBytes, right - left, height));
    }

    private static SKTypeface Load(string file)
    {
        var wanted = $"{Folder}/opentype/noto/{file}";
        if (File.Exists(wanted) && SKTypeface.FromFile(wanted, SimplifiedChinese) is { } found)
            return found;
        if (!reportedMissing)
        {
            reportedMissing = true;
            EngineLog.Error($"The font \"{wanted}\" is missing, so Chinese texts may not show. The package fonts-noto-cjk holds it.");
        }
        var others = Directory.Exists(Folder) ? Directory.EnumerateFiles(Folder, "*.?t?", SearchOption.AllDirectories) : [];
        return others.Select(f => SKTypeface.FromFile(f)).FirstOrDefault(f => f is not null) ?? SKTypeface.Default;
    }
}
