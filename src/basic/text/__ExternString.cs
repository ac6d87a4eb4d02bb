using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace Brenn.Basic;

public static class __ExternString
{
    /// <summary>Whether there is any text: neither null nor empty.</summary>
    public static bool Exist([NotNullWhen(true)] this string? s) => !string.IsNullOrEmpty(s);

    public static int TryConvertToInt(this string? str, int defaultValue) =>
        int.TryParse(str, out var value) ? value : defaultValue;

    internal static float TryConvertToFloat(this string? str, float defaultValue) =>
        float.TryParse(str, NumberStyles.Float, null, out var value) ? value : defaultValue;

    /// <summary>
    /// The member of the enumeration that the text names, or several joined by commas;
    /// the default when it names none or when <typeparamref name="T"/> is no enumeration.
    /// </summary>
    public static T TryConvertToEnum<T>(this string? str, T defaultValue) =>
        typeof(T).IsEnum && Enum.TryParse(typeof(T), str, out var value) ? (T)value : defaultValue;

    /// <summary>
    /// Replaces texts of <paramref name="from"/> by those at the same places of <paramref name="to"/>, in one pass:
    /// what was put in isn't looked at again, and the earlier pair wins over the longer one.
    /// </summary>
    public static string BatchReplace(this string origin, string[] from, string?[] to)
    {
        var text = new StringBuilder(origin.Length);
        var pairs = System.Math.Min(from.Length, to.Length);
        for (var at = 0; at < origin.Length;)
        {
            var pair = 0;
            while (pair < pairs && !(from[pair].Length > 0 && origin.AsSpan(at).StartsWith(from[pair])))
                pair++;
            if (pair < pairs)
            {
                text.Append(to[pair]);
                at += from[pair].Length;
            }
            else
            {
                text.Append(origin[at++]);
            }
        }
        return text.ToString();
    }
}
