/*
 * Splits a text at a separator and parses the parts in the invariant culture, so the device's
 * language does not change the result.
 */
using System.Globalization;
using Brenn.Basic;
using XKit;

/// <summary>Lists of numbers in one text.</summary>
public static class CsvUtil
{
    public static CsvObj? GetObjvByName(string csvName)
    {
        LogMgr.LogError("not support");
        return null;
    }

    public static Seq<int> GetIntSeqFromStringSplit(string? text, char separator) =>
        Split(text, separator, static part => int.Parse(part, CultureInfo.InvariantCulture));

    public static Seq<float> GetFloatSeqFromStringSplit(string? text, char separator) =>
        Split(text, separator, static part => float.Parse(part, CultureInfo.InvariantCulture));

    /// <summary>
    /// Null or empty text gives an empty list, but an empty part, as in "1,,2", makes the parser
    /// throw.
    /// </summary>
    private static Seq<T> Split<T>(string? text, char separator, Func<string, T> parse) =>
        string.IsNullOrEmpty(text) ? [] : new Seq<T>(text.Split(separator).Select(parse));
}
