using System.Text;

namespace Brenn.Basic;

public partial class KML
{
    private static readonly string[] Plain = ["\n", "\r", "\t", "\b", "[", "<", ">", "]", "\"", "'", "\\"];
    private static readonly string[] Escaped = ["\\n", "\\r", "\\t", "\\b", "\\[", "\\<", "\\>", "\\]", "\\\"", "\\'", "\\\\"];

    /// <summary>
    /// The node and all below it as text: on several lines, indented from <paramref name="lineOffset"/> levels on,
    /// or on one line when that is negative. Types, names and keys aren't escaped.
    /// </summary>
    public string Serialize(int lineOffset = 0)
    {
        var text = new StringBuilder(128);
        Serialize(text, lineOffset, 1);
        return text.ToString();
    }

    public string SerializeEscapedValue(string text) => text.BatchReplace(Plain, Escaped);

    private void Serialize(StringBuilder text, int lineOffset, int depth)
    {
        if (depth > Nesting.Limit)
            throw new KMLParsingException($"Nested deeper than {Nesting.Limit} levels");

        var onLines = lineOffset >= 0;
        if (onLines)
            text.Append(' ', 2 * lineOffset);
        text.Append(startQuote).Append(TypeAndNameToken);
        SerializeAttributes(text);
        text.Append(' ');

        foreach (var assist in assistNodes)
        {
            assist.Serialize(text, -1, depth + 1);
            text.Append(' ');
        }
        if (!assistNodes.IsEmpty)
            text.Length--;

        if (subNodes.IsEmpty)
        {
            text.Append('/').Append(endQuote);
            return;
        }

        text.Append(endQuote);
        if (onLines)
            text.Append('\n');
        foreach (var node in subNodes)
        {
            node.Serialize(text, onLines ? lineOffset + 1 : lineOffset, depth + 1);
            if (onLines)
                text.Append('\n');
        }
        if (onLines)
            text.Append(' ', 4 * lineOffset);
        text.Append(startQuote).Append('/').Append(type).Append(endQuote);
    }

    private void SerializeAttributes(StringBuilder text)
    {
        if (attributes.Count > 0 || value.Exist())
            text.Append(' ');
        foreach (var (key, attribute) in attributes)
        {
            if (key != ValueKey)
                SerializeAttribute(text, key, attribute);
        }
        if (Value.Exist())
            SerializeAttribute(text, ValueKey, Value);
        if (attributes.Count > 0)
            text.Length--;
    }

    private void SerializeAttribute(StringBuilder text, string key, string? attribute)
    {
        text.Append(key);
        if (attribute.Exist())
        {
            // Unquoted, a "//" at the beginning would be read as a comment.
            var quote = attribute.Contains(' ') || attribute.StartsWith("//") ? "\"" : "";
            text.Append('=').Append(quote).Append(SerializeEscapedValue(attribute)).Append(quote);
        }
        text.Append(' ');
    }
}
