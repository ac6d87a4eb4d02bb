using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>
/// Halves pictures for drawing them small. The driver's own way would redo a whole atlas page for one new character, and would
/// mix the colours of invisible pixels into the edges.
/// </summary>
internal static class Mipmap
{
    /// <summary>Writes a picture of half the size; the target may be the source.</summary>
    public static void Halve(ReadOnlySpan<byte> source, Span<byte> target, ref int width, ref int height)
    {
        var from = MemoryMarshal.Cast<byte, uint>(source);
        var to = MemoryMarshal.Cast<byte, uint>(target);
        var (halfWidth, halfHeight) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        var (right, up) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        for (var y = 0; y < halfHeight; y++)
        {
            for (int x = 0, at = y * 2 * width; x < halfWidth; x++, at += 2)
                to[y * halfWidth + x] = Mix(from[at], from[at + right], from[at + up], from[at + up + right]);
        }
        (width, height) = (halfWidth, halfHeight);
    }

    private static uint Mix(uint a, uint b, uint c, uint d)
    {
        if (((a ^ b) | (a ^ c) | (a ^ d)) >> 24 == 0)
            return MeanOfEvenBytes(a, b, c, d) | MeanOfEvenBytes(a >> 8, b >> 8, c >> 8, d >> 8) << 8;
        var weight = (a >> 24) + (b >> 24) + (c >> 24) + (d >> 24);
        return Weighted(0) | Weighted(8) | Weighted(16) | (weight + 2) / 4 << 24;

        uint Weighted(int shift) => (Share(a, shift) + Share(b, shift) + Share(c, shift) + Share(d, shift) + weight / 2) / weight << shift;
        static uint Share(uint pixel, int shift) => (pixel >> shift & 255) * (pixel >> 24);
    }

    private static uint MeanOfEvenBytes(uint a, uint b, uint c, uint d)
    {
        const uint Even = 0x00ff00ff;
        return (a & Even) + (b & Even) + (c & Even) + (d & Even) + 0x00020002 >> 2 & Even;
    }
}
