/*
 * Converts between text and UTF-8 bytes, computes MD5 digests as text, joins byte arrays and
 * resolves Unicode escapes. The methods keep no state.
 */
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Brenn.Logger;

/// <summary>Texts, bytes and digests.</summary>
public static partial class EncodeTools
{
    public static byte[] StringToBytes(string text) => Encoding.UTF8.GetBytes(text);

    public static string BytesToString(byte[] bytes)
    {
        var text = Encoding.UTF8.GetString(bytes);
        // GetString keeps a leading byte order mark as a character, which would upset parsers and
        // comparisons.
        return text.StartsWith('\uFEFF') ? text[1..] : text;
    }

    /// <summary>32 upper-case hexadecimal characters; empty when there are no bytes to hash.</summary>
    public static string MD5(byte[] bytes)
    {
        try
        {
            // The full name is needed because the method hides the class. A null array throws and
            // ends as the empty string, while an empty array still gets a digest.
            return Convert.ToHexString(System.Security.Cryptography.MD5.HashData(bytes));
        }
        catch (Exception e)
        {
            Log.Default.Error("Gen Hash failed \n" + e.Message);
            return "";
        }
    }

    public static string MD5(string text) => MD5(StringToBytes(text));

    public static byte[] Combine(params byte[][] arrays) => [.. arrays.SelectMany(static array => array)];

    /// <summary>Puts the characters in the place of their "\u4e2d" escapes.</summary>
    public static string UnicodeToGB(string text)
    {
        // The matches come from the text as passed in, so reassigning it doesn't disturb the walk.
        // Replace changes every occurrence at once; a repeated escape finds nothing left.
        foreach (Match escape in UnicodeEscape().Matches(text))
            text = text.Replace(escape.Value, ((char)ushort.Parse(escape.Groups[1].Value, NumberStyles.AllowHexSpecifier)).ToString());
        return text;
    }

    [GeneratedRegex(@"\\u([\w]{4})")]
    private static partial Regex UnicodeEscape();
}
