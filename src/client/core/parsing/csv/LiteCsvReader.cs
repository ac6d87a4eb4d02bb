using System.Text.RegularExpressions;

/// <summary>Cuts the lines of a table into cells.</summary>
public class LiteCsvReader(TextReader reader)
{
    /// <summary>A comma that no quotes enclose.</summary>
    public static readonly string SPLIT_RE = """,(?=(?:[^"]*"[^"]*")*(?![^"]*"))""";
    public static readonly char[] TRIM_CHARS = ['"'];
    private static readonly Regex split = new(SPLIT_RE);

    public TextReader reader = reader;

    /// <summary>The cells of the next line, or null at the end.</summary>
    public string[]? Read() => reader.ReadLine() is { } line ? EnumerateCsvLine(line) : null;

    /// <summary>Doubled quotes inside a cell stay doubled; backslashes go.</summary>
    public static string[] EnumerateCsvLine(string line)
    {
        var cells = split.Split(line);
        for (var i = 0; i < cells.Length; i++)
            cells[i] = cells[i].Trim(TRIM_CHARS).Replace("\\", "");
        return cells;
    }
}
