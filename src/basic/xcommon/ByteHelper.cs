/*
 * Turns bytes into hex, UTF-8 text or an MD5 digest and stores numbers in existing arrays. The hex
 * overloads end in the one for a single byte, whose format string decides the digits, and the
 * number overloads wider than a byte end in Write. The caller provides an array with enough room
 * from the offset on.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace XCommon;

/// <summary>Byte arrays to text, and numbers into byte arrays, lowest byte first.</summary>
public static class ByteHelper
{
    public static string ToHex(this byte b, string format) => b.ToString(format, CultureInfo.InvariantCulture);

    public static string ToHex(this byte[] bytes, string format) => bytes.ToHex(0, bytes.Length, format);

    public static string ToHex(this byte[] bytes, int offset, int count, string format)
    {
        // The capacity fits two digits per byte, as "x2" gives: 0A FF becomes "0aff". With "x" it
        // would be "aff", which can't be split into bytes again.
        var text = new StringBuilder(count * 2);
        for (var i = offset; i < offset + count; i++)
            text.Append(bytes[i].ToHex(format));
        return text.ToString();
    }

    public static string ToStr(this byte[] bytes) => bytes.Utf8ToStr();
    public static string ToStr(this byte[] bytes, int index, int count) => bytes.Utf8ToStr(index, count);
    public static string Utf8ToStr(this byte[] bytes) => Encoding.UTF8.GetString(bytes);
    public static string Utf8ToStr(this byte[] bytes, int index, int count) => Encoding.UTF8.GetString(bytes, index, count);

    /// <summary>
    /// Returns a copy, so changing it leaves the source alone.
    /// </summary>
    public static byte[] GetBytes(this byte[] bytes, int index, int count) => bytes.AsSpan(index, count).ToArray();

    public static string ToMD5(this byte[] bytes, string hex) => MD5.HashData(bytes).ToHex(hex);

    public static void WriteTo(this byte[] bytes, int offset, byte num) => bytes[offset] = num;
    public static void WriteTo(this byte[] bytes, int offset, short num) => Write(bytes, offset, num, 2);
    public static void WriteTo(this byte[] bytes, int offset, ushort num) => Write(bytes, offset, num, 2);
    public static void WriteTo(this byte[] bytes, int offset, int num) => Write(bytes, offset, num, 4);
    public static void WriteTo(this byte[] bytes, int offset, uint num) => Write(bytes, offset, num, 4);
    public static void WriteTo(this byte[] bytes, int offset, long num) => Write(bytes, offset, num, 8);
    /// <summary>
    /// The cast keeps all 64 bits; only the sign reading changes.
    /// </summary>
    public static void WriteTo(this byte[] bytes, int offset, ulong num) => Write(bytes, offset, (long)num, 8);

    /// <summary>Writes the lowest <paramref name="count"/> bytes, at most four.</summary>
    public static void WriteTo(this byte[] bytes, int offset, long num, int count) =>
        Write(bytes, offset, num, System.Math.Min(count, 4));

    private static void Write(byte[] bytes, int offset, long num, int count)
    {
        // 0x0102 with a count of 2 stores 02, then 01. If the array is too short, the bytes before
        // its end are already written when the exception comes.
        for (var i = 0; i < count; i++)
            bytes[offset + i] = (byte)(num >> (8 * i));
    }
}
