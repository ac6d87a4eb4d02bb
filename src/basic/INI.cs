using System.Globalization;
using Brenn.Basic.Helper;

namespace Brenn.Basic;

/// <summary>
/// A tree of sections and properties, read from and written as INI text. Comments are kept with what follows
/// them, but only those of sections are written again.
/// </summary>
public class INI
{
    public enum _Type
    {
        Prop,
        Section,
    }

    private static readonly char[] LABEL_COMMENT = [';', '#'];
    private const char LABEL_ASSIGN = '=';

    // A value with one of these is written between quotes.
    private static readonly char[] LABEL_FILTER = ['=', ';', '\n', '\r', '[', ']'];

    public string? Key { get; set; }
    public string? Value { get; set; }

    /// <summary>The comments before this node.</summary>
    public string? Annotate { get; set; }

    public _Type Type { get; set; }

    public Dictionary<string, INI> SubNodes { get; } = [];

    // ---- Access

    public INI? Get(params string[] keys) => GetSub(0, keys);

    public INI? GetSub(int ind_start, params string[] keys)
    {
        var node = this;
        for (var i = ind_start; node != null && (i == ind_start || i < keys.Length); i++)
            node = node.SubNodes.GetValueOrDefault(keys[i].Trim());
        return node;
    }

    public INI GetOrCreateSub(int ind_start, params string[] keys)
    {
        var node = this;
        for (var i = ind_start; i == ind_start || i < keys.Length; i++)
        {
            var key = keys[i].Trim();
            if (!node.SubNodes.TryGetValue(key, out var sub))
                node.SubNodes.Add(key, sub = new INI { Key = key });
            node = sub;
        }
        return node;
    }

    /// <summary>The value at the end of a path with dots.</summary>
    public string? Visit(string route) => Get(route.Split('.'))?.Value;

    public T? Visit<T>(string route) => Get<T>(route.Split('.'));

    /// <summary>The value converted; the type's default when there is no such node.</summary>
    public T? Get<T>(params string[] keys) => Get(keys) is { } node
        ? (T?)Convert.ChangeType(node.Value, typeof(T), CultureInfo.InvariantCulture)
        : default;

    public string[] GetKeys() => [.. SubNodes.Keys];

    // ---- Reading

    public INI FromText(string code) => FromLines(code.Split('\n'));

    public INI FromText(TextReader reader)
    {
        return FromLines(Lines());

        IEnumerable<string> Lines()
        {
            while (reader.ReadLine() is { } line)
                yield return line;
        }
    }

    private INI FromLines(IEnumerable<string> lines)
    {
        var comment = SGen.New;
        var section = this;
        foreach (var line in lines)
            Readline(line, ref comment, ref section);
        Annotate = comment.End;
        return this;
    }

    /// <summary>Reads one line; the comments gathered so far and the current section go from line to line.</summary>
    public void Readline(string _line, ref SGen.Builder _sb_comment, ref INI _section_current)
    {
        var line = _line.Trim();
        if (line.Length == 0)
            return;
        if (LABEL_COMMENT.Contains(line[0]))
        {
            _sb_comment.Append(line).Append('\n');
        }
        else if (line is ['[', .., ']'])
        {
            _section_current = GetOrCreateSub(0, line[1..^1].Split('.'));
            _section_current.Type = _Type.Section;
            _section_current.TakeComment(_sb_comment);
        }
        else
        {
            ReadProperty(line, _sb_comment, _section_current);
        }
    }

    private static void ReadProperty(string line, SGen.Builder comment, INI section)
    {
        var commentStart = line.IndexOfAny(LABEL_COMMENT);
        if (commentStart >= 0)
        {
            comment.Append(line[commentStart..]);
            line = line[..commentStart];
        }
        var parts = line.Split(LABEL_ASSIGN, StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length != 2)
        {
            comment.Clear();
            return;
        }
        var key = parts[0].Trim();
        var value = parts[1].Trim();
        if (!section.SubNodes.TryGetValue(key, out var property))
            property = section.GetOrCreateSub(0, key.Split('.'));
        property.Key = key;
        property.Value = value is ['"', .., '"'] ? value[1..^1] : value;
        property.Type = _Type.Prop;
        property.TakeComment(comment);
    }

    private void TakeComment(SGen.Builder comment) => Annotate += comment.Clear();

    // ---- Writing

    public string ToText() => ToText(SGen.New, "").End;

    public override string ToString() => ToText();

    /// <summary>Appends this node, which stands at the path, and all under it.</summary>
    public SGen.Builder ToText(SGen.Builder builder, string path)
    {
        if (Type == _Type.Section)
            builder.Append(Annotate).Append("\n[").Append(path).Append("]\n");
        foreach (var sub in SubNodes.Values)
        {
            if (sub.Type == _Type.Section)
            {
                sub.ToText(builder, path.Exist() ? $"{path}.{sub.Key}" : sub.Key!);
            }
            else
            {
                var quote = sub.Value != null && sub.Value.IndexOfAny(LABEL_FILTER) >= 0 ? "\"" : "";
                builder.Append(sub.Key).Append(" = ").Append(quote).Append(sub.Value).Append(quote).Append('\n');
            }
        }
        return builder;
    }
}
