using System.Globalization;
using System.Text;

namespace XKit;

// Texts and numbers in them.
public static partial class XT
{
    public const long MaxUInt32 = uint.MaxValue;
    public const long MaxInt32 = int.MaxValue;

    /// <summary>Fills "##0##", "##1##", ... in the first object, a template, with the texts of the others.</summary>
    public static string? ParseStr(params object?[] objects)
    {
        var result = (string?)objects[0];
        for (var i = 1; i < objects.Length; i++)
            result = result!.Replace($"##{i - 1}##", objects[i]?.ToString());
        return result;
    }

    /// <summary>0, and an entry in the log, for a text that is no whole number.</summary>
    public static long Str2Int64(string text)
    {
        if (text.Length == 0)
            return 0;
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value))
            return value;
        LogMgr.LogError("Str2Long error", text, text.Length);
        return 0;
    }

    /// <summary>The low 32 bits; a greater number is logged.</summary>
    public static int Str2Int32(string text) => (int)Truncated(text, MaxInt32);

    public static uint Str2UInt32(string text) => (uint)Truncated(text, MaxUInt32);

    private static long Truncated(string text, long max)
    {
        var value = Str2Int64(text);
        if (value > max)
            LogMgr.LogError("Str2Int32 overflow", text);
        return value;
    }

    /// <summary>A byte-order mark is dropped, unless there is nothing else.</summary>
    public static string? GetUTF8String(byte[]? bytes)
    {
        if (bytes is null)
            return null;
        var text = bytes.AsSpan();
        return Encoding.UTF8.GetString(bytes.Length > 3 && text.StartsWith(Encoding.UTF8.Preamble) ? text[3..] : text);
    }
}
