namespace Brenn.Basic;

/// <summary>
/// How XML and markup nodes read an attribute: no text gives the default, a text that doesn't parse 0 or false.
/// </summary>
internal static class AttributeText
{
    private static readonly char[] vectorSeparators = [',', '|', '_'];

    public static int ReadInt(this string? text, int defaultValue) =>
        text.Exist() ? text.TryConvertToInt(0) : defaultValue;

    public static float ReadFloat(this string? text, float defaultValue) =>
        text.Exist() ? text.TryConvertToFloat(0) : defaultValue;

    public static bool ReadBool(this string? text, bool defaultValue) =>
        text.Exist() ? bool.TryParse(text, out var value) && value : defaultValue;

    public static Seq<string> ReadSeq(this string? text, char[] separators) =>
        text.Exist() ? text.Split(separators) : [];

    public static Seq<int> ReadIntVector(this string? text, int defaultValue) =>
        text.ReadSeq(vectorSeparators).Map(piece => piece.ReadInt(defaultValue));

    public static Seq<float> ReadVector(this string? text, float defaultValue) =>
        text.ReadSeq(vectorSeparators).Map(piece => piece.ReadFloat(defaultValue));
}
