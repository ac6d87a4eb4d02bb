/*
 * Holds language codes as strings, so EnumValues must be asked for string; int would throw an
 * InvalidCastException.
 */
namespace Orlith;

public sealed class LanguageType : CommonEnum<LanguageType>
{
    /// <summary>
    /// The four-letter text "null", not a null reference, so a null check does not catch it.
    /// </summary>
    [CommonEnumNote("空")]
    public const string LtNull = "null";
    [CommonEnumNote("简中")]
    public const string LtZh = "zh";
    [CommonEnumNote("繁中")]
    public const string LtZhTw = "zh_tw";
    [CommonEnumNote("日文")]
    public const string LtJa = "ja";
}
