using System.Text.RegularExpressions;

/// <summary>A web page as plain text, without its heading.</summary>
internal readonly record struct LegalPage(string Title, string Content)
{
    // With backtracking, a page full of elements that are never closed takes minutes.
    private const RegexOptions Options = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.NonBacktracking;

    private static readonly Regex title = new(@"(\<title(.+?)\</title\>)", Options);
    private static readonly Regex unshown = new(@"(\<h1(.+?)\</h1\>)|(\<style(.+?)\</style\>)|(\<title(.+?)\</title\>)", Options | RegexOptions.Singleline);
    private static readonly Regex tag = new("<[^>]+>", Options);

    public static LegalPage Read(string html) => new(tag.Replace(title.Match(html).Value, ""), tag.Replace(unshown.Replace(html, ""), "").Trim());
}
