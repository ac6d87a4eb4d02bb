/*
 * Turns a text into a flat list of styled characters, each with its size, color, style and advance
 * worked out. Read walks the text once: at a '<' it asks TryTag, which either changes the running
 * state or yields a placeholder for a quad, and what is no tag goes through Character, which
 * stamps the present state on it. That state is a stack each for size and color and a counter each
 * for bold and italic. Read sets it up anew from the settings, so one Markup can serve text after
 * text, but not two at once.
 */
using System.Globalization;
using System.Text;

namespace Vexa.UI;

/// <summary>One character of a text with the looks that its tags give it.</summary>
internal struct StyledCharacter
{
    /// <summary>Stands for a quad tag: an empty place in the line.</summary>
    public const int Placeholder = -1;

    public int Rune;
    public float Size;
    /// <summary>
    /// In pixels: the typeface's advance already multiplied by Size, or a quad's width.
    /// </summary>
    public float Advance;
    public Color32 Color;
    public FontStyle Style;

    /// <summary>Where it stands in the source text.</summary>
    public int Index;
}

/// <summary>
/// Reads the tags in a text: <c>&lt;size=N&gt; &lt;color=#RRGGBB&gt; &lt;b&gt; &lt;i&gt;</c>, their ends, and
/// <c>&lt;quad size=N width=W&gt;</c>. A tag that is not closed counts up to the end. Anything else in angle brackets is text.
/// </summary>
internal sealed class Markup
{
    /// <summary>Pixels. Players write tags too.</summary>
    private const float LargestSize = 4096;

    /// <summary>
    /// Holds sizes after scaling. The lowest entry comes from the settings and is never popped, so
    /// Peek has a value throughout Read.
    /// </summary>
    private readonly Stack<float> sizes = new();
    private readonly Stack<Color32> colors = new();
    /// <summary>
    /// A count, not a flag: after two b tags, one /b still leaves the text bold.
    /// </summary>
    private int bold;
    private int italic;

    /// <summary>Appends the characters of a text; sizes are multiplied by the scale.</summary>
    public void Read(string text, in TextSettings settings, List<StyledCharacter> characters)
    {
        sizes.Clear();
        colors.Clear();
        sizes.Push(settings.FontSize * settings.Scale);
        colors.Push(settings.Color);
        bold = (settings.Style & FontStyle.Bold) != 0 ? 1 : 0;
        italic = (settings.Style & FontStyle.Italic) != 0 ? 1 : 0;

        for (var i = 0; i < text.Length;)
        {
            if (settings.RichText && text[i] == '<')
            {
                // A tag holds no other, so that no search runs through the same characters again.
                var end = 1 + text.AsSpan(i + 1).IndexOfAny('<', '>');
                // Without a further bracket IndexOfAny gives -1, so end is 0 and the '<' itself
                // fails this test. For "<b>x" end is 2, the tag is "b" and i moves on by 3.
                if (text[i + end] == '>' && TryTag(text.AsSpan(i + 1, end - 1), settings, out var placeholder))
                {
                    // Other tags leave the placeholder at its default, whose Rune is 0, and add
                    // nothing to the list.
                    if (placeholder.Rune == StyledCharacter.Placeholder)
                        characters.Add(placeholder with { Index = i });
                    i += end + 1;
                    continue;
                }
            }
            // A rejected tag arrives here too, so its '<' is shown as text. A lone surrogate
            // decodes to U+FFFD with length 1, so the loop still advances.
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            // Dropped so that "\r\n" counts as a single line end.
            if (rune.Value != '\r')
                characters.Add(Character(rune.Value, i));
            i += length;
        }
    }

    private StyledCharacter Character(int rune, int index)
    {
        var style = (bold > 0 ? FontStyle.Bold : 0) | (italic > 0 ? FontStyle.Italic : 0);
        var size = sizes.Peek();
        var advance = rune switch
        {
            '\n' => 0,
            '\t' => 4 * Typeface.Of(style).Advance(' '),
            _ => Typeface.Of(style).Advance(rune),
        };
        return new() { Rune = rune, Size = size, Advance = advance * size, Color = colors.Peek(), Style = style, Index = index };
    }

    /// <summary>
    /// True swallows the tag, even a surplus end tag; false leaves it to be read as text.
    /// </summary>
    private bool TryTag(ReadOnlySpan<char> tag, in TextSettings settings, out StyledCharacter placeholder)
    {
        placeholder = default;
        switch (tag)
        {
            case "b":
                bold++;
                return true;
            case "/b":
                bold--;
                return true;
            case "i":
                italic++;
                return true;
            case "/i":
                italic--;
                return true;
            case "/size":
                if (sizes.Count > 1)
                    sizes.Pop();
                return true;
            case "/color":
                if (colors.Count > 1)
                    colors.Pop();
                return true;
        }
        if (tag.StartsWith("size="))
            return TrySize(tag[5..], settings);
        if (tag.StartsWith("color="))
        {
            if (!TryColor(tag[6..].Trim('"'), out var color))
                return false;
            colors.Push(color);
            return true;
        }
        // The name has to end here: "quad" or "quad size=20" passes, "quads" stays text.
        if (!tag.StartsWith("quad") || tag.Length > 4 && !char.IsWhiteSpace(tag[4]))
            return false;
        // Only the tag's own size is scaled, as the inherited one already is. At scale 2, size=20
        // with width=1.5 gives Size 40 and Advance 60.
        var size = Attribute(tag, "size=") is { } own ? Math.Clamp(own * settings.Scale, 0, LargestSize) : sizes.Peek();
        placeholder = new() { Rune = StyledCharacter.Placeholder, Size = size, Advance = Math.Clamp(size * (Attribute(tag, "width=") ?? 1), 0, LargestSize) };
        return true;
    }

    private bool TrySize(ReadOnlySpan<char> value, in TextSettings settings)
    {
        var percent = value.EndsWith("%");
        // Written as a negation so that NaN is refused along with negative sizes.
        if (!float.TryParse(value.TrimEnd('%').Trim('"'), NumberStyles.Float, CultureInfo.InvariantCulture, out var size) || !(size >= 0))
            return false;
        // A percentage builds on the current size, which includes the scale: 50% inside 40 gives
        // 20.
        sizes.Push(MathF.Min(percent ? sizes.Peek() * size / 100 : size * settings.Scale, LargestSize));
        return true;
    }

    private static float? Attribute(ReadOnlySpan<char> tag, string name)
    {
        var start = tag.IndexOf(name);
        // The space before the name keeps "size=" from matching the end of a longer word.
        if (start <= 0 || !char.IsWhiteSpace(tag[start - 1]))
            return null;
        var value = tag[(start + name.Length)..];
        var end = value.IndexOfAny(' ', '/', '\u00a0');
        if (end >= 0)
            value = value[..end];
        // Null makes the caller use its default; NaN has to go here, since Math.Clamp would let it
        // through.
        return float.TryParse(value.Trim('"'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;
    }

    private static bool TryColor(ReadOnlySpan<char> value, out Color32 color)
    {
        if (Color32.TryParse(value, out color))
            return true;
        Color? named = value switch
        {
            "white" => Color.White,
            "black" => Color.Black,
            "red" => Color.Red,
            "green" => Color.Green,
            "blue" => Color.Blue,
            "yellow" => Color.Yellow,
            "grey" or "gray" => Color.Gray,
            _ => null,
        };
        color = named ?? color;
        return named is not null;
    }
}
