using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Vexa;

/// <summary>What no crash report may hold: texts that were named as secrets, and what looks like one.</summary>
public static partial class Secrets
{
    private const string Hidden = "***";

    /// <summary>Shorter ones would be found in every other word.</summary>
    private const int ShortestSecret = 4;

    private static readonly ConcurrentDictionary<string, bool> known = [];

    /// <summary>Names a text as a secret, and gives it back.</summary>
    public static string Keep(string secret)
    {
        if (secret is { Length: >= ShortestSecret })
            known[secret] = true;
        return secret;
    }

    internal static string Hide(string text)
    {
        foreach (var secret in known.Keys.OrderByDescending(static secret => secret.Length))
            text = text.Replace(secret, Hidden, StringComparison.Ordinal);
        text = LoginInAddress().Replace(text, "://" + Hidden + "@");
        text = QueryInAddress().Replace(text, "$1?" + Hidden);
        return NamedValue().Replace(text, "$1" + Hidden);
    }

    [GeneratedRegex(@"://[^\s/@]+@")]
    private static partial Regex LoginInAddress();

    [GeneratedRegex("""(://[^\s?"']+)\?[^\s"']+""")]
    private static partial Regex QueryInAddress();

    [GeneratedRegex("""((?:token|password|secret|appkey)["']?\s*[:=]\s*)(?:"[^"\n]*"|'[^'\n]*'|[^\s,;&}]+)""", RegexOptions.IgnoreCase)]
    private static partial Regex NamedValue();
}
