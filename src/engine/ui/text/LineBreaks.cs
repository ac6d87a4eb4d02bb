namespace Vexa.UI;

/// <summary>Where a line may end.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "，。、；：？！）】》」』〉〕”’…—～·％,.;:?!)]}%°";
    private const string NeverLast = "（【《「『〈〔“‘([{";

    /// <summary>Whether a line may end between two neighbours: after spaces and around Chinese characters.</summary>
    public static bool Allowed(int before, int after)
    {
        if (after == ' ' || before == '\u00a0' || after == '\u00a0')
            return false;
        if (before == ' ')
            return true;
        if (after < char.MaxValue && NeverFirst.Contains((char)after) || before < char.MaxValue && NeverLast.Contains((char)before))
            return false;
        return StandsAlone(before) || StandsAlone(after);
    }

    /// <summary>Whether a character is a word of its own.</summary>
    public static bool StandsAlone(int rune) =>
        rune is StyledCharacter.Placeholder or >= 0x2e80 and <= 0xa4cf or >= 0xac00 and <= 0xd7af or >= 0xf900 and <= 0xfaff or >= 0xff00 and <= 0xffef or >= 0x1f000;
}
