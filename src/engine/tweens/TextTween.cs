using System.Text;
using System.Text.RegularExpressions;

namespace Vexa.Tweens;

public enum ScrambleMode
{
    None = 0,
    All = 1,
    Uppercase = 2,
    Lowercase = 3,
    Numerals = 4,
}

/// <summary>
/// Brings in a text character by character, in place of the one that is there or, when relative, behind it; what is still to
/// come can show random characters. In a rich text, tags take no time and are never cut.
/// </summary>
public sealed partial class TextTween(
    Func<string> getter, Action<string> setter, string end, float seconds, ScrambleMode scramble, EngineObject? target, bool richText = false)
    : Tweener<string>(getter, setter, end, seconds, target)
{
    private const string Upper = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    private const string Lower = "abcdefghijklmnopqrstuvwxyz";
    private const string Digits = "0123456789";
    private const int RollsPerSecond = 30;

    private readonly string randoms = scramble switch
    {
        ScrambleMode.All => Upper + Lower + Digits,
        ScrambleMode.Uppercase => Upper,
        ScrambleMode.Lowercase => Lower,
        ScrambleMode.Numerals => Digits,
        _ => "",
    };

    private readonly StringBuilder builder = new();
    private string shown = "";

    /// <summary>What <see cref="shown"/> was made of: a text is made only when it is another.</summary>
    private (string Start, string End, bool IsRelative, int Gone, int Arrived, int Roll) shownFor;

    private protected override void Apply(float share)
    {
        var (start, goal) = (Start ?? "", End ?? "");
        var (gone, arrived) = (Cut(start, share), Cut(goal, share));
        var state = (start, goal, IsRelative, gone, arrived, randoms.Length > 0 ? (int)(Elapsed * RollsPerSecond) : 0);
        if (state != shownFor)
        {
            builder.Clear().Append(IsRelative ? start : "").Append(goal, 0, arrived);
            if (randoms.Length > 0)
                AppendScrambled(goal, arrived);
            else if (!IsRelative)
                builder.Append(start.AsSpan(gone));
            (shown, shownFor) = (builder.ToString(), state);
        }
        Value = shown;
    }

    private void AppendScrambled(string text, int at)
    {
        while (at < text.Length)
        {
            var character = SkipTags(text, at);
            builder.Append(text, at, character - at);
            if (character < text.Length)
                builder.Append(randoms[Random.Shared.Next(randoms.Length)]);
            at = After(text, character);
        }
    }

    /// <summary>The place in a text that has a share of its characters before it.</summary>
    private int Cut(string text, float share)
    {
        var count = 0;
        for (var i = SkipTags(text, 0); i < text.Length; i = SkipTags(text, After(text, i)))
            count++;
        var before = (int)MathF.Round(count * share);
        if (share >= 1 || before >= count)
            return text.Length;
        var at = 0;
        while (before-- > 0)
            at = After(text, SkipTags(text, at));
        return at;
    }

    private static int After(string text, int at) => at + (at < text.Length && char.IsSurrogatePair(text, at) ? 2 : 1);

    private int SkipTags(string text, int at)
    {
        if (richText && at < text.Length && text[at] == '<')
        {
            foreach (var tags in Tags().EnumerateMatches(text.AsSpan(at)))
                return at + tags.Length;
        }
        return at;
    }

    [GeneratedRegex("^(?:</?[a-z#][^<>]*>)+")]
    private static partial Regex Tags();
}
