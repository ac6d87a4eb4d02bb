/*
 * Checks when Censor passes a text, with a filled filter and again after Clear.
 */
using XCommon;
using Xunit;

namespace Tests;

public class CensorWordsTests
{
    /// <summary>
    /// Blanks inside a word are skipped, case matters, and the beginning of a word, such as "ae",
    /// is no hit. Empty text never passes.
    /// </summary>
    [Theory]
    [InlineData("abx", false)]
    [InlineData("xxab", false)]
    [InlineData("a b", false)]
    [InlineData("aef", false)]
    [InlineData("bcd", true)]
    [InlineData("ae", true)]
    [InlineData("AB", true)]
    [InlineData("   ", true)]
    [InlineData("", false)]
    public void A_text_is_clean_without_a_listed_word(string text, bool clean)
    {
        var filter = new CensorWords();
        foreach (var word in new[] { "abcd", "ab", "aef", "" })
            filter.AddWord(word, 0);
        Assert.Equal(clean, filter.Censor(text));

        filter.Clear();
        Assert.Equal(text != "", filter.Censor(text));
    }
}
