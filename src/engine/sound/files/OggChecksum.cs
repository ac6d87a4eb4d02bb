using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Vexa;

/// <summary>The CRC of Ogg's pages, eight bytes at a time: a whole piece of music is checked within a frame.</summary>
internal static class OggChecksum
{
    /// <summary>Where it stands in a page.</summary>
    public const int Place = 22;

    /// <summary>At 256 n + b, the sum of the byte b with n zeros after it.</summary>
    private static readonly uint[] table = MakeTable();

    public static uint Of(ReadOnlySpan<byte> page) => Add(Add(Add(0, page[..Place]), [0, 0, 0, 0]), page[(Place + 4)..]);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static uint Add(uint sum, ReadOnlySpan<byte> bytes)
    {
        var t = table;
        for (; bytes.Length >= 8; bytes = bytes[8..])
        {
            sum ^= BinaryPrimitives.ReadUInt32BigEndian(bytes);
            sum = t[0x700 + (sum >> 24)] ^ t[0x600 + (byte)(sum >> 16)] ^ t[0x500 + (byte)(sum >> 8)] ^ t[0x400 + (byte)sum]
                ^ t[0x300 + bytes[4]] ^ t[0x200 + bytes[5]] ^ t[0x100 + bytes[6]] ^ t[bytes[7]];
        }
        foreach (var next in bytes)
            sum = sum << 8 ^ t[sum >> 24 ^ next];
        return sum;
    }

    private static uint[] MakeTable()
    {
        var sums = new uint[8 * 256];
        for (var i = 0; i < sums.Length; i++)
        {
            sums[i] = i < 256 ? (uint)i << 24 : sums[i - 256];
            for (var bit = 0; bit < 8; bit++)
                sums[i] = sums[i] << 1 ^ (sums[i] >> 31) * 0x04c11db7;
        }
        return sums;
    }
}
