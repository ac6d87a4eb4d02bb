using System.Runtime.InteropServices;

namespace Vexa.UI;

/// <summary>
/// Sets a text: breaks it into lines and gives every character a quad as high as its line, spaces included. Line ends and tags
/// have none, a quad tag has one. Vertices come in the order upper left, upper right, lower right, lower left.
/// </summary>
public sealed class TextGenerator
{
    private record struct Line(int First, int End, float Width, int Ascent, int Descent);

    private const float FinelyPlacedBelow = 48;

    /// <summary>Pixels; larger characters are drawn so and stretched.</summary>
    private const float LargestDrawn = 512;

    private readonly Markup markup = new();
    private readonly List<StyledCharacter> characters = [];
    private readonly List<Line> lines = [];
    private readonly List<DrawVertex> vertices = [];

    public int VertexCount => vertices.Count;
    public int LineCount => lines.Count;

    /// <summary>In pixels from the pivot of the settings.</summary>
    public ReadOnlySpan<DrawVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    /// <summary>The width that the text has without wrapping, in pixels.</summary>
    public float GetPreferredWidth(string text, TextSettings settings)
    {
        settings.Wraps = false;
        BreakLines(text, settings);
        var width = 0f;
        foreach (var line in lines)
            width = MathF.Max(width, line.Width);
        return width;
    }

    /// <summary>The height that the text has when it is wrapped at the width of the settings, in pixels.</summary>
    public float GetPreferredHeight(string text, in TextSettings settings)
    {
        BreakLines(text, settings);
        return Height(settings);
    }

    /// <summary>How many vertices the text would have, without setting it.</summary>
    public int CountVertices(string text, in TextSettings settings)
    {
        characters.Clear();
        markup.Read(text, settings, characters);
        return 4 * characters.Count(static c => c.Rune != '\n');
    }

    public void Populate(string text, in TextSettings settings)
    {
        BreakLines(text, settings);
        vertices.Clear();
        var baseline = Top(settings);
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            baseline -= line.Ascent;
            AddQuads(line, Left(line, settings), baseline);
            baseline -= Advance(line, settings) - line.Ascent;
        }
    }

    /// <summary>The line of no width in front of a character of the text, in pixels from the pivot.</summary>
    internal Rect GetCaret(string text, int index, in TextSettings settings)
    {
        BreakLines(text.Length == 0 ? "\n" : text, settings);
        var top = Top(settings);
        for (var i = 0; ; i++)
        {
            var line = lines[i];
            // Where a line was broken, the caret stands in front of the next one; at a line end it stands before it.
            var after = line.End < characters.Count ? characters[line.End] : default;
            if (i < lines.Count - 1 && (after.Index < index || after.Index == index && after.Rune != '\n'))
            {
                top -= Advance(line, settings);
                continue;
            }
            var x = Left(line, settings);
            for (var c = line.First; c < line.End && characters[c].Index < index; c++)
                x += characters[c].Advance;
            return new(x, top - line.Ascent - line.Descent, 0, line.Ascent + line.Descent);
        }
    }

    private void AddQuads(in Line line, float left, int baseline)
    {
        var pen = MathF.Round(left);
        foreach (ref readonly var c in CollectionsMarshal.AsSpan(characters)[line.First..line.End])
        {
            var x = MathF.Round(pen);
            pen += c.Advance;
            if (c.Rune == StyledCharacter.Placeholder)
            {
                // Its lower edge is where an image must begin to stand in the middle of the line.
                AddQuad(x, MathF.Round(pen), baseline + MathF.Round(c.Size * 0.13f), baseline + Typeface.Ascent(c.Size), default, default);
                continue;
            }
            var phase = 0;
            if (c.Size < FinelyPlacedBelow && !LineBreaks.StandsAlone(c.Rune))
            {
                var quarters = (int)MathF.Round((pen - c.Advance) * 4);
                (x, phase) = (quarters >> 2, quarters & 3);
            }
            var key = new GlyphKey(c.Rune, Math.Clamp(c.Size, 0, LargestDrawn), c.Style, phase);
            var (glyph, stretch) = (Glyphs.Get(key), MathF.Max(1, c.Size / LargestDrawn));
            var right = glyph.Width > 0 ? x + (glyph.Left + glyph.Width) * stretch : MathF.Round(pen);
            AddQuad(x + glyph.Left * stretch, right, baseline - Typeface.Descent(c.Size), baseline + Typeface.Ascent(c.Size), glyph.IsBlank ? default : key.Cell, c.Color);
        }
    }

    private void AddQuad(float left, float right, float bottom, float top, Rect texture, Color32 color)
    {
        // What has no picture is not to show either.
        if (texture.width == 0)
            color.a = 0;
        vertices.Add(new() { Position = new(left, top), Texture = new(texture.x, texture.YMax), Color = color });
        vertices.Add(new() { Position = new(right, top), Texture = new(texture.XMax, texture.YMax), Color = color });
        vertices.Add(new() { Position = new(right, bottom), Texture = new(texture.XMax, texture.y), Color = color });
        vertices.Add(new() { Position = new(left, bottom), Texture = new(texture.x, texture.y), Color = color });
    }

    private int Top(in TextSettings settings)
    {
        var room = settings.Extents.y * settings.Scale;
        return (int)MathF.Round((1 - settings.Pivot.y) * room - (int)settings.Alignment / 3 * (room - Height(settings)) / 2);
    }

    private static float Left(in Line line, in TextSettings settings)
    {
        var room = settings.Extents.x * settings.Scale;
        return -settings.Pivot.x * room + (int)settings.Alignment % 3 * (room - line.Width) / 2;
    }

    /// <summary>One pixel more than the line is high, so that neighbouring lines never touch.</summary>
    private static int Advance(in Line line, in TextSettings settings) =>
        (int)MathF.Round((line.Ascent + line.Descent + 1) * settings.LineSpacing);

    private float Height(in TextSettings settings)
    {
        var height = 0;
        for (var i = 0; i < lines.Count; i++)
            height += i < lines.Count - 1 ? Advance(lines[i], settings) : lines[i].Ascent + lines[i].Descent;
        return height;
    }

    private void BreakLines(string text, in TextSettings settings)
    {
        characters.Clear();
        lines.Clear();
        markup.Read(text, settings, characters);
        var limit = settings.Wraps && settings.Extents.x > 0 ? settings.Extents.x * settings.Scale + 0.1f : float.PositiveInfinity;
        var count = characters.Count;
        if (count == 0)
            return;
        for (var first = 0; first <= count;)
        {
            var end = EndOfLine(first, limit, out var next);
            lines.Add(Measure(first, end, soft: next == end && end < count, settings));
            if (next == count && end == count)
                return;
            first = next;
        }
    }

    /// <summary>Where the line that begins at a character ends, and where the next one begins.</summary>
    private int EndOfLine(int first, float limit, out int next)
    {
        var width = 0f;
        var lastBreak = first;
        for (var i = first; i < characters.Count; i++)
        {
            var c = characters[i];
            if (c.Rune == '\n')
            {
                next = i + 1;
                return i;
            }
            if (i > first && LineBreaks.Allowed(characters[i - 1].Rune, c.Rune))
                lastBreak = i;
            width += c.Advance;
            // Spaces may hang over the edge.
            if (width > limit && i > first && c.Rune != ' ')
                return next = lastBreak > first ? lastBreak : i;
        }
        return next = characters.Count;
    }

    private Line Measure(int first, int end, bool soft, in TextSettings settings)
    {
        var line = new Line(first, end, 0, 0, 0);
        var counted = end;
        while (soft && counted > first && characters[counted - 1].Rune == ' ')
            counted--;
        for (var i = first; i < end; i++)
        {
            var c = characters[i];
            line.Ascent = Math.Max(line.Ascent, Typeface.Ascent(c.Size));
            line.Descent = Math.Max(line.Descent, Typeface.Descent(c.Size));
            if (i < counted)
                line.Width += c.Advance;
        }
        if (first == end)
        {
            var size = settings.FontSize * settings.Scale;
            (line.Ascent, line.Descent) = (Typeface.Ascent(size), Typeface.Descent(size));
        }
        return line;
    }
}
