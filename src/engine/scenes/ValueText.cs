/*
 * Tests the wanted type against one case after another and raises an exception when none fits.
 * Vectors, rectangles and number colours split at commas, while rotations, curves and gradients
 * call Read again for their parts. Numbers parsed here use the invariant culture, so "0.5" means
 * the same on every machine. Nothing is kept between calls.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vexa;

/// <summary>Reads a setting's value from its text, by the type that is wanted.</summary>
internal static partial class ValueText
{
    public static T Read<T>(string text) => (T)Read(text, typeof(T))!;

    public static object? Read(string text, Type type)
    {
        text = text.Trim();
        // Without this, int? would match neither the enum nor the primitive case and end at the
        // exception.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Only quoted text has its escapes resolved and keeps its outer spaces. The length test
        // keeps a lone quote from being cut to the impossible range 1..0.
        if (type == typeof(string))
            return text.StartsWith('"') && text.EndsWith('"') && text.Length > 1 ? Regex.Unescape(text[1..^1]) : text;
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(Color))
            return ReadColor(text);
        if (type == typeof(Color32))
            return (Color32)ReadColor(text);
        if (type == typeof(Vector2))
            return Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default;
        if (type == typeof(Vector3))
            return Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default;
        if (type == typeof(Vector4))
            return Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default;
        if (type == typeof(Quaternion))
            return Quaternion.Euler(Read<Vector3>(text));
        if (type == typeof(Rect))
            return Numbers(text, 4) is var n ? new Rect(n[0], n[1], n[2], n[3]) : default;
        if (type == typeof(RectOffset))
        {
            var n = Numbers(text, 4);
            // A single number goes to all four sides, but after a comma the missing ones are 0:
            // "4" gives 4, 4, 4, 4 and "4, 2" gives 4, 2, 0, 0.
            return text.Contains(',') ? new RectOffset((int)n[0], (int)n[1], (int)n[2], (int)n[3]) : new RectOffset((int)n[0], (int)n[0], (int)n[0], (int)n[0]);
        }
        if (type == typeof(LayerMask))
            return LayerMask.Parse(text);
        if (type == typeof(AnimationCurve))
            return ReadCurve(text);
        if (type == typeof(Gradient))
            return ReadGradient(text);
        if (type == typeof(MinMaxCurve))
            return MinMaxCurve.Parse(text);
        if (type.IsPrimitive)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        throw new FormatException($"a {type.Name} can not be written as text");
    }

    /// <summary>
    /// Missing numbers at the end stay 0, so "1, 2" read as a Vector3 is (1, 2, 0); too many, or an
    /// empty piece between commas, raise a FormatException.
    /// </summary>
    private static float[] Numbers(string text, int count)
    {
        var numbers = new float[count];
        var parts = text.Split(',');
        if (parts.Length > count)
            throw new FormatException($"\"{text}\" has more than {count} numbers");
        for (var i = 0; i < parts.Length; i++)
            numbers[i] = float.Parse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture);
        return numbers;
    }

    /// <summary>"#rrggbb", "#rrggbbaa", a plain name, or two to four numbers.</summary>
    private static Color ReadColor(string text)
    {
        if (Color32.TryParse(text, out var color))
            return color;
        if (char.IsLetter(text[0]))
        {
            // Only the first letter is raised to match a static property, "red" to Red; the rest
            // must already have the property's case.
            var named = typeof(Color).GetProperty(char.ToUpperInvariant(text[0]) + text[1..]);
            return (Color)(named?.GetValue(null) ?? throw new FormatException($"\"{text}\" is no colour"));
        }
        var n = Numbers(text, 4);
        // Numbers fills gaps with 0, which would make a colour without opacity invisible, so the
        // pieces are counted again: "1, 0.5, 0" gets opacity 1.
        return new(n[0], n[1], n[2], text.Split(',').Length == 4 ? n[3] : 1);
    }

    /// <summary>
    /// "0:0, 0.5:1, 1:0": values at times, joined by smooth curves; "linear 0:0, 1:1" by straight lines, "steps 0:0, 1:1"
    /// by nothing.
    /// </summary>
    private static AnimationCurve ReadCurve(string text)
    {
        var linear = text.StartsWith("linear ", StringComparison.Ordinal);
        var tangent = text.StartsWith("steps ", StringComparison.Ordinal) ? float.PositiveInfinity : 0;
        var keys = CurveKey().Matches(text).Select(m => new Keyframe(Read<float>(m.Groups[1].Value), Read<float>(m.Groups[2].Value), tangent, tangent)).ToArray();
        // Both ends of a stretch get its slope, which makes it straight. In "linear 0:0, 1:2, 3:2"
        // the middle key comes in with 2 and goes out with 0.
        for (var i = 0; linear && i < keys.Length; i++)
        {
            if (i > 0)
                keys[i].InTangent = Slope(keys[i - 1], keys[i]);
            if (i < keys.Length - 1)
                keys[i].OutTangent = Slope(keys[i], keys[i + 1]);
        }
        return new(keys);
    }

    /// <summary>
    /// "0:#ffcc00, 0.5:red, 1:#ff000000": colours, with their opacity, at times. Without times ("white, #ffffff00") they
    /// are spread evenly.
    /// </summary>
    private static Gradient ReadGradient(string text)
    {
        var parts = text.Split(',', StringSplitOptions.TrimEntries);
        // Commas part the keys, so a colour here can't be a list of numbers. Without times, three
        // colours stand at 0, 0.5 and 1; Math.Max keeps a single one from dividing by zero.
        var keys = parts.Select((part, i) => part.Split(':', StringSplitOptions.TrimEntries) switch
        {
            [[not (>= '0' and <= '9'), ..] color] => new GradientColorKey(ReadColor(color), i / Math.Max(1f, parts.Length - 1)),
            [var time, [not (>= '0' and <= '9'), ..] color] => new GradientColorKey(ReadColor(color), Read<float>(time)),
            _ => throw new FormatException($"\"{part}\" is no key of a gradient"),
        }).ToArray();
        var gradient = new Gradient();
        gradient.SetKeys(keys, [.. keys.Select(key => new GradientAlphaKey(key.Color.a, key.Time))]);
        return gradient;
    }

    private static float Slope(Keyframe a, Keyframe b) => (b.Value - a.Value) / (b.Time - a.Time);

    /// <summary>
    /// Whatever stands between the pairs is passed over, which is how the words "linear" and
    /// "steps" drop out. Exponents are not matched.
    /// </summary>
    [GeneratedRegex(@"([-\d.]+)\s*:\s*([-\d.]+)")]
    private static partial Regex CurveKey();
}
