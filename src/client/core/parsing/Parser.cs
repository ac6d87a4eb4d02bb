/*
 * Turns text from resources, asset bundles or disk into lines, and single strings into numbers,
 * dates, colours and lists. The line readers log and return null when the source is missing.
 * Single numbers go through Number, which reports failure by a flag and a default, while dates and
 * integer lists throw a FormatException. The integer lists are built on IntArrayParse, and lists
 * and colours share Parts for splitting.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Vexa;

namespace Orlith;

/// <summary>Reads texts as lines, and values and lists from texts. Lists are separated by "|" unless told otherwise.</summary>
public static partial class Parser
{
    /// <summary>
    /// Splitting at either character with empty entries removed handles "\r\n" as well as "\n".
    /// Blank lines vanish too, so an index in the result need not match the line in the source.
    /// </summary>
    private static readonly char[] lineEnds = ['\n', '\r'];

    public static string[]? ReadTxtInResources(string filePath)
    {
        if (Resources.Load<TextAsset>(filePath) is { } text)
            return ReadTxtInVexa(text);
        EngineLog.Error("Resources文件夹下不存这样的路径:" + filePath);
        return null;
    }

    public static string[] ReadTxtInVexa(TextAsset text) => Lines(text.Text);

    public static string[]? ReadTxtInAB(AssetBundle bundle, string fileName)
    {
        if (bundle.LoadAsset<TextAsset>(fileName) is { } text)
            return ReadTxtInVexa(text);
        EngineLog.Warning($"AssetBundle: {bundle.Name}; 不包含这样的资源: {fileName}");
        return null;
    }

    public static string[]? ReadTxt(string filePath)
    {
        if (File.Exists(filePath))
            return Lines(File.ReadAllText(filePath, Encoding.UTF8));
        EngineLog.Warning("不存在这样的文件目录: " + filePath);
        return null;
    }

    private static string[] Lines(string text) => text.Split(lineEnds, StringSplitOptions.RemoveEmptyEntries);

    public static byte ByteParse(string? content, out bool isSuccess, byte defaultValue = 0) => Number(content, out isSuccess, defaultValue);
    public static ushort UshortParse(string? content, out bool isSuccess, ushort defaultValue = 0) => Number(content, out isSuccess, defaultValue);
    public static int IntParse(string? content, out bool isSuccess, int defaultValue = 0) => Number(content, out isSuccess, defaultValue);
    public static uint UintParse(string? content, out bool isSuccess, uint defaultValue = 0) => Number(content, out isSuccess, defaultValue);
    public static long LongParse(string? content, out bool isSuccess, long defaultValue = 0) => Number(content, out isSuccess, defaultValue);
    public static float FloatParse(string? content, out bool isSuccess, float defaultValue = 0) => Number(content, out isSuccess, defaultValue);

    /// <summary>
    /// The invariant culture makes "1.5" the same float on every system. Null, malformed or
    /// out-of-range text, such as "256" for a byte, gives the default and false.
    /// </summary>
    private static T Number<T>(string? content, out bool isSuccess, T defaultValue) where T : INumber<T>
    {
        isSuccess = T.TryParse(content, CultureInfo.InvariantCulture, out var value);
        return isSuccess ? value! : defaultValue;
    }

    public static DateTime DateTimeParse(string content) =>
        DateTime.TryParse(content, CultureInfo.InvariantCulture, out var value) ? value : throw new FormatException($"字符串格式不对: {content}; 无法解析成DateTime");

    /// <summary>Red, green, blue and opacity; without the last it is full.</summary>
    public static Color32 Color32Parse(string content, string? split = null)
    {
        var parts = Parts(content, split);
        if (parts.Length < 3)
            throw new FormatException($"格式不对: {content}; 无法解析成Color32");
        // "255|128|0" gets opacity 255; parts after the fourth are ignored.
        return new Color32(Channel(0), Channel(1), Channel(2), parts.Length == 3 ? (byte)255 : Channel(3));

        // The success flag is dropped, so a channel that is no byte, such as "300", becomes 0
        // instead of failing the colour.
        byte Channel(int index) => ByteParse(parts[index], out _);
    }

    /// <summary>What stands between the quotes that enclose the text; empty without them.</summary>
    public static string StringParse(string content) => QuotedText().Match(content).Groups["realContent"].Value;

    public static List<int> IntListParse(string content, string? split = null) => [.. IntArrayParse(content, split)];
    public static List<ushort> UshortListParse(string content, string? split = null) => IntListParse(content, split).ConvertAll(static value => (ushort)value);
    public static List<byte> ByteListParse(string content, string? split = null) => IntListParse(content, split).ConvertAll(static value => (byte)value);
    /// <summary>
    /// Parts are read as int before the cast, so a number above 2147483647 throws although a uint
    /// could hold it.
    /// </summary>
    public static uint[] UIntArrayParse(string content, string? split = null) => Array.ConvertAll(IntArrayParse(content, split), static value => (uint)value);

    /// <summary>
    /// One unreadable part fails the whole list, where IntParse alone would have answered with its
    /// default.
    /// </summary>
    public static int[] IntArrayParse(string content, string? split = null) => Array.ConvertAll(Parts(content, split), static part =>
    {
        var value = IntParse(part, out var isSuccess);
        return isSuccess ? value : throw new FormatException("解析失败: " + part);
    });

    /// <summary>
    /// The separator is taken as a whole string, not as a set of characters. Empty parts are
    /// dropped, so "1||2" gives two parts and later ones move up; empty content gives an empty
    /// array.
    /// </summary>
    private static string[] Parts(string content, string? split) =>
        content.Split(string.IsNullOrEmpty(split) ? "|" : split, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// At least one character has to stand between the quotes, and none may be a line feed. The
    /// match is greedy, so quotes further inside stay part of the content.
    /// </summary>
    [GeneratedRegex("^\"(?<realContent>.+)\"$")]
    private static partial Regex QuotedText();
}
