namespace Brenn.Basic;

public class XMLParsingException(string message) : Exception(message);

/// <summary>
/// The steps that reading a document and reading an element share. Each moves the position on;
/// a text that ends too early fails with an index error.
/// </summary>
public class XMLBase
{
    public static bool IsSpace(char c) => c is '\t' or '\n' or '\r' or ' ';

    public static bool IsQuote(char c) => c is '"' or '\'';

    /// <summary>Skips comments too.</summary>
    public static void SkipSpaces(string str, ref int i)
    {
        while (i < str.Length)
        {
            if (IsSpace(str[i]))
            {
                i++;
            }
            else if (i + 4 < str.Length && str.AsSpan(i).StartsWith("<!--"))
            {
                var end = str.IndexOf("--", i + 4, StringComparison.Ordinal);
                i = (end < 0 ? str.Length : end) + 3;
            }
            else
            {
                return;
            }
        }
    }

    /// <summary>The text up to one of the end characters, on which the position stays.</summary>
    public static string GetValue(string str, ref int i, char endChar, char endChar2, bool stopOnSpace)
    {
        var start = i;
        while (str[i] != endChar && str[i] != endChar2 && !(stopOnSpace && IsSpace(str[i])))
            i++;
        return str[start..i];
    }

    /// <summary>Reads a name, which it answers, and the attributes after it.</summary>
    public static string ParseAttributes(
        string str, ref int i, Map<string, string> attributes, char endChar, char endChar2)
    {
        SkipSpaces(str, ref i);
        var name = GetValue(str, ref i, endChar, endChar2, true);
        while (true)
        {
            SkipSpaces(str, ref i);
            if (str[i] == endChar || str[i] == endChar2)
                return name;
            var attribute = GetValue(str, ref i, '=', '=', true);
            SkipSpaces(str, ref i);
            i++;
            SkipSpaces(str, ref i);
            var quote = str[i];
            if (!IsQuote(quote))
                throw new XMLParsingException("Unexpected token after " + attribute);
            i++;
            attributes.Add(attribute, GetValue(str, ref i, quote, quote, false));
            i++;
        }
    }

    protected static void Expect(bool expected, string message)
    {
        if (!expected)
            throw new XMLParsingException(message);
    }
}
