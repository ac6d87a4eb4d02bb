/*
 * Packs a colour into four bytes and reads it from hexadecimal text; the two Equals overloads and
 * != rest on the one == operator.
 */
using System.Globalization;

namespace Vexa;

public struct Color32(byte r, byte g, byte b, byte a = 255) : IEquatable<Color32>
{
    public byte r = r;
    public byte g = g;
    public byte b = b;
    public byte a = a;

    /// <summary>Reads "#rrggbb" and "#rrggbbaa".</summary>
    internal static bool TryParse(ReadOnlySpan<char> text, out Color32 color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#' || !uint.TryParse(text[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var hex))
            return false;
        // Six digits carry no alpha, so they move up a byte and 0xff fills the gap: "#102030"
        // becomes 0x102030ff, hence r 16, g 32, b 48, a 255.
        if (text.Length == 7)
            hex = hex << 8 | 0xff;
        color = new((byte)(hex >> 24), (byte)(hex >> 16), (byte)(hex >> 8), (byte)hex);
        return true;
    }

    public static bool operator ==(Color32 x, Color32 y) => x.r == y.r && x.g == y.g && x.b == y.b && x.a == y.a;
    public static bool operator !=(Color32 x, Color32 y) => !(x == y);
    public readonly bool Equals(Color32 other) => this == other;
    public override readonly bool Equals(object? other) => other is Color32 c && this == c;
    /// <summary>
    /// The four bytes fill the int without overlapping, so different colours have different hashes.
    /// </summary>
    public override readonly int GetHashCode() => r | g << 8 | b << 16 | a << 24;
    public override readonly string ToString() => $"RGBA({r}, {g}, {b}, {a})";
}
