using System.Text.RegularExpressions;

namespace XCommon;

/// <summary>The forbidden-word filter. White space can't hide a word; upper and lower case differ.</summary>
public partial class CensorWords : ACensorWord
{
    protected override ACensorWord Create(char key) => new CensorWord(key);

    /// <summary>True when the text is clean; an empty one isn't.</summary>
    public bool Censor(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return false;

        var word = WhiteSpace().Replace(text, "");
        for (var begin = 0; begin < word.Length; begin++)
        {
            if (!Censor(word, begin, 0))
                return false;
        }
        return true;
    }

    [GeneratedRegex(@"\s")]
    private static partial Regex WhiteSpace();
}
