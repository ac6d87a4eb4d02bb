using System.Text;
using System.Text.RegularExpressions;

/// <summary>A web page as plain text, without its heading.</summary>
internal readonly record struct LegalPage(string Title, string Content)
{
    // With backtracking, a page full of elements that are never closed takes minutes.
    private const RegexOptions Options = RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.NonBacktracking;

    private static readonly Regex title = new(@"(\<title(.+?)\</title\>)", Options);
    private static readonly Regex unshownStart = new("<(h1|style|title).", Options | RegexOptions.Singleline);
    private static readonly Regex tag = new("<[^>]+>", Options);

    public static LegalPage Read(string html) => new(tag.Replace(title.Match(html).Value, ""), tag.Replace(WithoutUnshown(html), "").Trim());

    /// <summary>A pattern for whole elements would search to the end of the page from every start that is never closed.</summary>
    private static string WithoutUnshown(string html)
    {
        var shown = new StringBuilder();
        var missingEnds = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        var (read, next) = (0, 0);
        while (unshownStart.Match(html, next) is { Success: true } start)
        {
            var endTag = $"</{start.Groups[1].ValueSpan}>";
            var end = missingEnds.Contains(endTag) ? -1 : html.IndexOf(endTag, start.Index + start.Length, StringComparison.OrdinalIgnoreCase);
            if (end < 0)
            {
                missingEnds.Add(endTag);
                next = start.Index + 1;
                continue;
            }
            shown.Append(html.AsSpan(read..start.Index));
            read = next = end + endTag.Length;
        }
        return shown.Append(html.AsSpan(read)).ToString();
    }
}
