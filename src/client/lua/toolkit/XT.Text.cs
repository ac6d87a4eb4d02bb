using System.Globalization;
using System.Text;
using Brenn.Basic;
using CfgGen;
using Google.Protobuf.Reflection;
using Vexa;

namespace XKit;

// Texts and numbers in them.
public partial class XT
{
    public const long MaxUInt32 = uint.MaxValue;
    public const long MaxInt32 = int.MaxValue;

    /// <summary>The language the player reads: a column of the table "text_i18n".</summary>
    public static string GetLanguageType() => IsEditorAndNotAsRealClient() ? PrivateConfigSetting.CurLanguage : ConstMgr.Language;

    /// <summary>The text of an id in the player's language; never null.</summary>
    public static string GetStrExtracter(uint id)
    {
        var language = GetLanguageType();
        var fallback = "没有对应语言[" + language + "]的翻译!";
        if (!OtherModule.Ins.StrExtracter!.Datas.TryGetValue(id, out var extracter))
            return NotFound($"StrExtracter[{id}] Not Find");
        var textId = extracter.Text.Length == 0 ? 0 : uint.Parse(extracter.Text, NumberStyles.Integer, CultureInfo.InvariantCulture);
        if (!OtherModule.Ins.Text!.Datas.TryGetValue(textId, out var text))
            return NotFound("Text[" + extracter.Text + "] Not Find");
        if (!OtherModule.Ins.I18N!.Datas.TryGetValue((uint)text.I18NID, out var translations))
            return NotFound($"I18N[{text.I18NID}] Not Find");
        return text_i18n.Descriptor.FindFieldByName(language) is { FieldType: FieldType.String } column
            ? (string)column.Accessor.GetValue(translations)
            : fallback;

        string NotFound(string message)
        {
            EngineLog.Error(message);
            return fallback;
        }
    }

    /// <summary>Fills "##0##", "##1##", ... in the first object, a template, with the texts of the others.</summary>
    public static string? ParseStr(params object?[] objects)
    {
        var result = (string?)objects[0];
        for (var i = 1; i < objects.Length; i++)
            result = result!.Replace($"##{i - 1}##", TextForm.Of(objects[i]));
        return result;
    }

    /// <summary>Fills "{0}", "{1:F2}" and the like.</summary>
    public static string StringFormat(string format, params object?[] args) => string.Format(PlainNumbers.Instance, format, args);

    /// <summary>Writes numbers as <see cref="TextForm"/> does where the format asks for nothing else.</summary>
    private sealed class PlainNumbers : IFormatProvider, ICustomFormatter
    {
        public static readonly PlainNumbers Instance = new();

        public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

        public string Format(string? format, object? arg, IFormatProvider? formatProvider) =>
            format.Exist() && arg is IFormattable value ? value.ToString(format, null) : TextForm.Of(arg);
    }

    /// <summary>The texts of the parts, one after the other.</summary>
    public static string StrCombine(params object[] parts) => string.Concat(parts.Select(TextOfPart));

    private static string TextOfPart(object? part) => TextForm.Of(part ?? throw new ArgumentNullException(nameof(part)));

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

    public static ulong Str2UInt64(string text)
    {
        if (text.Length == 0)
            return 0;
        if (ulong.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value))
            return value;
        LogMgr.LogError("Str2Long error", text);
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

    public static int[] SplitStringToInt(string text, char separator) =>
        text.Length == 0 ? [] : [.. text.Split(separator).Select(Str2Int32)];

    /// <summary>The text from the first occurrence on, or right after it; all of it without one.</summary>
    public static string StringTryGetSub(string origin, string match, bool keepMatch)
    {
        var at = origin.IndexOf(match, StringComparison.Ordinal);
        return at < 0 ? origin : origin[(keepMatch ? at : at + match.Length)..];
    }

    /// <summary>Marks a text that is still to get an id of its own.</summary>
    public static string TempAutoStr(string text) => text;

    public static string GetTimeYMDHM()
    {
        var now = DateTime.Now;
        return $"{now.Year}{now:MMddHHmm}";
    }

    /// <summary>Whether a free text may be shown.</summary>
    public static bool CensorStr(string? text) => OtherModule.Ins.CensorWords.Censor(text);

    /// <summary>Whether a name may be taken: no emoji, no stray accents or symbols, no forbidden word.</summary>
    public static bool CensorName(string name)
    {
        foreach (var c in name)
        {
            if (char.GetUnicodeCategory(c) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Surrogate or UnicodeCategory.ModifierSymbol or UnicodeCategory.OtherSymbol)
                return false;
        }
        return OtherModule.Ins.CensorName.Censor(name);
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
