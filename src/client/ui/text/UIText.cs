using Vexa;
using Vexa.UI;
using XCommon;

namespace XKit.UI;

/// <summary>
/// A text that finds its own words: a template holds two grave accents, the seven digits of a text id and, behind them, what
/// its author wants to see in the meantime.
/// </summary>
public class UIText : Text
{
    private const string Marker = "``";
    private const int MarkerLength = 9;

    public bool needTranslate = true;

    public override void Awake()
    {
        if (Application.IsPlaying && CheckNeedCovert())
            Content = Translate(Content);
        base.Awake();
    }

    /// <summary>Whether the text is an id.</summary>
    public bool CheckNeedCovert() => needTranslate && IsMarked(Content) && Content[Marker.Length..MarkerLength].IsNumbers();

    public virtual void SetText(string text) => Content = text;

    internal static bool IsMarked(string text) => text.Length >= MarkerLength && text.StartsWith(Marker, StringComparison.Ordinal);

    internal static string Translate(string text) => XT.GetStrExtracter(XT.Str2UInt32(text[Marker.Length..MarkerLength]));

    protected override string ShownContent =>
        !Application.IsPlaying && Content.Length > MarkerLength && CheckNeedCovert() ? Content[MarkerLength..] : Content;
}
