using System.Globalization;
using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>Colours to and from text.</summary>
public static class ExternColor
{
    private const byte FullChannel = 255;

    /// <summary>Takes "#RRGGBB", "#RRGGBBAA", "#RGB" and "#RGBA"; white without the "#". In the short forms F is 240, and 15 for alpha.</summary>
    public static Color hexToColor(string hex)
    {
        hex = hex.Replace("0x", "");
        if (!hex.StartsWith('#'))
            return Color.White;

        var colours = hex.Length >= 7
            ? (r: hex.Substring(1, 2), g: hex.Substring(3, 2), b: hex.Substring(5, 2))
            : (r: hex.Substring(1, 1) + "0", g: hex.Substring(2, 1) + "0", b: hex.Substring(3, 1) + "0");
        var alpha = hex.Length switch
        {
            9 => Channel(hex.Substring(7, 2)),
            5 => Channel(hex.Substring(4, 1)),
            _ => FullChannel,
        };
        return new Color32(Channel(colours.r), Channel(colours.g), Channel(colours.b), alpha);
    }

    public static string colorToHex(this Color color) => ((Color32)color).colorToHex();

    /// <summary>"#RRGGBB", with alpha behind it when the colour isn't opaque.</summary>
    public static string colorToHex(this Color32 color)
    {
        var text = $"#{color.r:X2}{color.g:X2}{color.b:X2}";
        return color.a == FullChannel ? text : $"{text}{color.a:X2}";
    }

    /// <summary>Takes "#RRGGBB" and "R,G,B,A" from 0 to 255; missing channels are full, and one that is no number is 0.</summary>
    public static Color TryConvertToColor(string? str)
    {
        if (!str.Exist())
            return Color.White;
        if (str[0] == '#')
            return hexToColor(str);

        Span<float> channels = [1, 1, 1, 1];
        var index = 0;
        foreach (var range in str.AsSpan().Split(','))
        {
            var field = str.AsSpan(range);
            channels[index++] = field.IsEmpty ? 1 : float.TryParse(field, out var number) ? number / FullChannel : 0;
        }
        return new(channels[0], channels[1], channels[2], channels[3]);
    }

    private static byte Channel(string digits) => byte.Parse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
}
