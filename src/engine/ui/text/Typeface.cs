/*
 * Serves text layout and glyph drawing from two Skia fonts, picked by Of and opened on first use.
 * TextGenerator builds lines and quads from Ascent and Descent, and Draw gives its pictures the
 * same height, so the three agree to the pixel. Measure finds a glyph's box for one key, and Draw
 * needs that result to fill it.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vexa.UI;

/// <summary>The font of all texts: how wide its characters are, and their pictures.</summary>
internal sealed class Typeface
{
    private const string Folder = "/usr/share/fonts";
    private const int SimplifiedChinese = 2;

    // A little tighter than the font's own: the line then sits in the middle of its characters.
    private const float AscentShare = 1.05f;
    private const float DescentShare = 0.29f;

    private static readonly Typeface regular = new("NotoSansCJK-Regular.ttc");
    private static readonly Typeface bold = new("NotoSansCJK-Bold.ttc");
    private static bool reportedMissing;

    private readonly Lazy<SKTypeface> face;
    private readonly Dictionary<int, float> advances = [];

    private Typeface(string file) => face = new(() => Load(file));

    public static Typeface Of(FontStyle style) => (style & FontStyle.Bold) != 0 ? bold : regular;

    /// <summary>
    /// Rounded apart from Descent, so both are whole pixels: size 36 gives 38 and 10, a line of 48.
    /// </summary>
    public static int Ascent(float size) => (int)MathF.Round(size * AscentShare);
    public static int Descent(float size) => (int)MathF.Round(size * DescentShare);

    /// <summary>How far the pen moves after a character, as a share of the font size.</summary>
    public float Advance(int rune)
    {
        if (!advances.TryGetValue(rune, out var advance))
        {
            // Unhinted linear metrics grow in step with the size, so one measurement serves all
            // sizes: 500 here is kept as 0.5 and means 18 pixels at size 36.
            using var font = new SKFont(face.Value, 1000) { LinearMetrics = true, Hinting = SKFontHinting.None };
            advances[rune] = advance = font.GetGlyphWidths([font.GetGlyph(rune)])[0] / 1000;
        }
        return advance;
    }

    public Glyph Measure(GlyphKey key)
    {
        using var font = FontFor(key);
        font.GetGlyphWidths([font.GetGlyph(key.Rune)], out var bounds);
        // The box spans at least the pen's advance and takes in ink that sticks out on either
        // side.
        var left = Math.Min(0, (int)MathF.Floor(bounds[0].Left + key.Shift));
        var right = (int)MathF.Ceiling(MathF.Max(bounds[0].Right, Advance(key.Rune) * key.Size) + key.Shift);
        // A space has no ink, and a tiny size no rows to draw in; such a glyph keeps only its
        // width.
        if (bounds[0].IsEmpty || right <= left || Ascent(key.Size) == 0)
            return new(0, Math.Max(right, 0), isBlank: true);
        // Shares of the line's height from its lower edge, with a pixel of margin. Skia's y grows
        // downwards, hence the signs: at size 64, ink from the baseline to 47 above it gives 18/86
        // and 67/86.
        return new(left, right - left, isBlank: false) { Ink = (Share(-MathF.Ceiling(bounds[0].Bottom) - 1), Share(-MathF.Floor(bounds[0].Top) + 1)) };

        float Share(float aboveBaseline) => Math.Clamp((Descent(key.Size) + aboveBaseline) / (Descent(key.Size) + Ascent(key.Size)), 0, 1);
    }

    /// <summary>The character in white, as high as its line.</summary>
    public Texture Draw(GlyphKey key, Glyph glyph)
    {
        var picture = new Texture(glyph.Width, Ascent(key.Size) + Descent(key.Size));
        using var font = FontFor(key);
        using var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Alpha8, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear();
        // Subtracting Left brings the box's left edge to column 0: Left -3 and shift 0.25 start
        // the pen at 3.25.
        canvas.DrawText(char.ConvertFromUtf32(key.Rune), key.Shift - glyph.Left, Ascent(key.Size), SKTextAlign.Left, font, paint);

        var coverage = bitmap.GetPixelSpan();
        var rowBytes = bitmap.RowBytes;
        var pixels = MemoryMarshal.Cast<byte, Color32>(picture.Pixels.AsSpan());
        for (var y = 0; y < picture.Height; y++)
        {
            // The bitmap begins with its top row, the texture with its bottom one. Bitmap rows may
            // be padded, hence RowBytes.
            for (var x = 0; x < picture.Width; x++)
                pixels[y * picture.Width + x] = new(255, 255, 255, coverage[(picture.Height - 1 - y) * rowBytes + x]);
        }
        return picture;
    }

    /// <summary>
    /// Shared by Measure and Draw, so that the ink fits the measured box.
    /// </summary>
    private SKFont FontFor(GlyphKey key) => new(face.Value, key.Size)
    {
        LinearMetrics = true,
        Hinting = SKFontHinting.None,
        Edging = SKFontEdging.Antialias,
        SkewX = (key.Style & FontStyle.Italic) != 0 ? -0.2f : 0,
    };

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
        // Files are tried lazily, up to the first that Skia can open.
        var others = Directory.Exists(Folder) ? Directory.EnumerateFiles(Folder, "*.?t?", SearchOption.AllDirectories) : [];
        return others.Select(f => SKTypeface.FromFile(f)).FirstOrDefault(f => f is not null) ?? SKTypeface.Default;
    }
}
