/*
 * Converts text to and from bytes, numbers, network end points, digests and URL form. Most methods
 * stand alone; the byte conversions meet in ToUtf8, and the digest passes those bytes on to
 * ByteHelper. Number parsing and Fmt use the invariant culture, so their results don't depend on
 * the machine's settings. Many methods accept null or empty text and give a neutral result, but
 * malformed text mostly throws.
 */
using System.Collections;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Brenn.Basic;

namespace XCommon;

/// <summary>Text conversions; the scripts reach them all.</summary>
public static class StringHelper
{
    private const int PhoneNumberLength = 11;

    public static IEnumerable<byte> ToBytes(this string str) => str.ToByteArray();
    public static byte[] ToByteArray(this string str) => str.ToUtf8();
    public static byte[] ToUtf8(this string str) => Encoding.UTF8.GetBytes(str);

    public static byte[] HexToBytes(this string hexString)
    {
        if (hexString.Length % 2 != 0)
            throw new ArgumentException($"The binary key cannot have an odd number of digits: {hexString}");

        // Two digits make one byte, in either case: "0aFF" gives 0A and FF. Empty text gives an
        // empty array, and a character that is no hex digit throws a FormatException.
        var bytes = new byte[hexString.Length / 2];
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] = byte.Parse(hexString.AsSpan(i * 2, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return bytes;
    }

    /// <summary>
    /// Needs at least one character; empty text throws.
    /// </summary>
    public static string ToUpperFirst(this string str) => char.ToUpperInvariant(str[0]) + str[1..];

    public static string Fmt(this string text, params object?[] args) =>
        string.Format(CultureInfo.InvariantCulture, text, args);

    /// <summary>Every element followed by a comma, the last one too.</summary>
    public static string ListToString(this IEnumerable list)
    {
        var text = new StringBuilder();
        // A null element leaves its place empty: 1, null, 3 becomes "1,,3,".
        foreach (var item in list)
            text.Append(TextForm.Of(item)).Append(',');
        return text.ToString();
    }

    /// <summary>Blocks while the host name is looked up; null when it has no IPv4 address.</summary>
    public static IPEndPoint? ToIPEndPoint(this string host, int port)
    {
        // A literal address is taken without a lookup and may be IPv6; only looked-up names are
        // limited to IPv4. A name that can't be resolved throws instead of giving null.
        if (!IPAddress.TryParse(host, out var address))
            address = Array.Find(Dns.GetHostAddresses(host), found => found.AddressFamily == AddressFamily.InterNetwork);
        if (address != null)
            return new IPEndPoint(address, port);

        Log.Error(host);
        return null;
    }

    /// <summary>Takes "host:port".</summary>
    public static IPEndPoint? ToIPEndPoint(this string address)
    {
        // The last colon separates the port, so the colons of an IPv6 address stay in the host
        // part. Without any colon the index is -1 and Substring throws.
        var colon = address.LastIndexOf(':');
        return address.Substring(0, colon).ToIPEndPoint(int.Parse(address.AsSpan(colon + 1), CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Cuts at the first colon: "host:80" gives "host", and text without a colon comes back whole.
    /// </summary>
    public static string ToIP(this string? address) => string.IsNullOrEmpty(address) ? "" : address.Split(':')[0];

    /// <summary>
    /// In this group null and empty count as 0, but other text that is no number throws, as does a
    /// number out of range. TryConvertToInt returns a default instead.
    /// </summary>
    public static short ToInt16(this string? val) => IsEmpty(val) ? (short)0 : Convert.ToInt16(val, CultureInfo.InvariantCulture);
    public static ushort ToUInt16(this string? val) => IsEmpty(val) ? (ushort)0 : Convert.ToUInt16(val, CultureInfo.InvariantCulture);
    public static int ToInt32(this string? val) => IsEmpty(val) ? 0 : Convert.ToInt32(val, CultureInfo.InvariantCulture);
    public static uint ToUInt32(this string? val) => IsEmpty(val) ? 0 : Convert.ToUInt32(val, CultureInfo.InvariantCulture);
    public static long ToInt64(this string? val) => IsEmpty(val) ? 0 : Convert.ToInt64(val, CultureInfo.InvariantCulture);
    public static ulong ToUInt64(this string? val) => IsEmpty(val) ? 0 : Convert.ToUInt64(val, CultureInfo.InvariantCulture);
    /// <summary>
    /// The point is the decimal sign and a comma merely groups digits, so "1,5" is read as 15.
    /// </summary>
    public static float ToFloat(this string? val) => IsEmpty(val) ? 0 : Convert.ToSingle(val, CultureInfo.InvariantCulture);
    public static double ToDouble(this string? val) => IsEmpty(val) ? 0 : Convert.ToDouble(val, CultureInfo.InvariantCulture);

    /// <summary>Number characters of every script and kind count, "½" too.</summary>
    public static bool IsNumbers(this string? val) => !string.IsNullOrEmpty(val) && val.All(char.IsNumber);

    /// <summary>
    /// Null has no length to match, so it gives false.
    /// </summary>
    public static bool StylePhoneNumber(this string? val) => val?.Length == PhoneNumberLength && val.IsNumbers();

    /// <param name="hex">The format of each byte, as "x2".</param>
    public static string ToMD5(this string? val, string hex) =>
        string.IsNullOrEmpty(val) ? "" : val.ToByteArray().ToMD5(hex);

    public static string ToMD(this string? val, string hex) => val.ToMD5(hex);

    public static string ToBase64(this byte[] bytes) => Convert.ToBase64String(bytes);
    public static byte[] FromBase64(this string bytes) => Convert.FromBase64String(bytes);

    public static int IndexOfValue(this IList values, object value)
    {
        var index = 0;
        foreach (var item in values)
        {
            // Equality is that of the searched value, which mustn't be null: a boxed int 1 doesn't
            // match a long 1. Null items are passed over, and the first of several equal items
            // wins.
            if (value.Equals(item))
                return index;
            index++;
        }
        return -1;
    }

    /// <summary>Form encoding in upper-case digits, but a space stays a space.</summary>
    public static string? UrlEncodeUpper(this string? val)
    {
        if (string.IsNullOrEmpty(val))
            return val;

        var text = new StringBuilder();
        // Goes by whole code points, because the two halves of a surrogate pair can't be encoded
        // separately.
        foreach (var character in val.EnumerateRunes())
        {
            var encoded = WebUtility.UrlEncode(character.ToString());
            // Escapes are longer than one character, as "%2F", and only they are put in upper
            // case, so a plain "a" stays "a". A space is encoded as "+", a single character, so
            // the original space is written; a real "+" becomes "%2B".
            text.Append(encoded.Length > 1 ? encoded.ToUpperInvariant() : character.ToString());
        }
        return text.ToString();
    }

    private static bool IsEmpty(string? val) => string.IsNullOrEmpty(val);
}
