/*
 * Parses a CSV text into head pairs, column names and records, and answers typed queries by row
 * index and column name. Parse reads strictly in order, since the role of a line depends on its
 * position. The cells stay strings and are converted anew at each query. Single-value queries go
 * through QueryByName and use the first column of that name, while list queries go through List
 * and gather all columns that share it.
 */
using System.Globalization;
using XKit;

/// <summary>
/// A table: lines "_key,value", the column names, one line that nobody reads, then the records. Columns that share a name make
/// a list.
/// </summary>
public class CsvObj
{
    public string name = "";
    public List<HeadKVData> headKV = [];
    public List<string> head = [];
    public List<string[]> records = [];

    public static CsvObj Parse(string csvName, string content)
    {
        var table = new CsvObj { name = csvName };
        // A byte order mark left in front would hide the underscore of the first cell and end the
        // head pairs before they began.
        var reader = new LiteCsvReader(new StringReader(content.TrimStart('\uFEFF')));
        var cells = reader.Read();
        // The key keeps its underscore, so GetHeadString has to be asked for "_key", not "key". A
        // line of this kind needs a second cell.
        for (; cells is not null && cells[0].StartsWith('_'); cells = reader.Read())
            table.headKV.Add(new HeadKVData(cells[0], cells[1]));
        // The loop has already read this line, the first without an underscore. If the text ended
        // before it, the table has no columns.
        table.head.AddRange(cells ?? []);
        reader.Read();
        while (reader.Read() is { } record)
            table.records.Add(record);
        return table;
    }

    public string GetHeadString(string keyName)
    {
        if (headKV.Find(pair => pair.key == keyName) is { } found)
            return found.value;
        LogMgr.LogError("get head error", name, keyName);
        return "";
    }

    public int GetHeadInt32(string keyName) => XT.Str2Int32(GetHeadString(keyName));

    public int GetHeadNameCount(string name) => head.Count(column => column == name);

    public int GetFirstHeadNameIdx(string name) => head.IndexOf(name);

    /// <summary>
    /// An unknown column is logged and answered with an empty string, but a row out of range or a
    /// record too short for the column throws.
    /// </summary>
    public string QueryByName(int row, string name)
    {
        var column = GetFirstHeadNameIdx(name);
        if (column >= 0)
            return records[row][column];
        LogMgr.LogError("name not found ", this.name, ".csv", name);
        return "";
    }

    public string QueryString(int row, string name) => QueryByName(row, name);
    public int QueryInt32(int row, string name) => XT.Str2Int32(QueryByName(row, name));
    public long QueryInt64(int row, string name) => XT.Str2Int64(QueryByName(row, name));
    public uint QueryUInt32(int row, string name) => (uint)QueryInt32(row, name);
    /// <summary>
    /// An empty cell or an unknown column gives 0; other text that is no number throws.
    /// </summary>
    public float QueryFloat(int row, string name) => QueryByName(row, name) is { Length: > 0 } cell ? float.Parse(cell, CultureInfo.InvariantCulture) : 0;
    public bool QueryBool(int row, string name) => QueryInt32(row, name) == 1;

    public int[] QueryInt32List(int row, string name) => [.. List(nameof(QueryInt32List), row, name).Select(XT.Str2Int32)];
    public uint[] QueryUInt32List(int row, string name) => [.. List(nameof(QueryUInt32List), row, name).Select(XT.Str2UInt32)];
    public long[] QueryInt64List(int row, string name) => [.. List(nameof(QueryInt64List), row, name).Select(XT.Str2Int64)];

    // These end before the first empty cell.
    public int[] QueryInt32ListSkipEmpty(int row, string name) => [.. UntilEmpty(nameof(QueryInt32ListSkipEmpty), row, name).Select(XT.Str2Int32)];
    public uint[] QueryUInt32ListSkipEmpty(int row, string name) => [.. UntilEmpty(nameof(QueryUInt32ListSkipEmpty), row, name).Select(XT.Str2UInt32)];
    public long[] QueryInt64ListSkipEmpty(int row, string name) => [.. UntilEmpty(nameof(QueryInt64ListSkipEmpty), row, name).Select(XT.Str2Int64)];

    /// <summary>
    /// Cells 5, 0, empty, 7 give 5 and 0: a zero doesn't end the list, and what follows the gap is
    /// lost.
    /// </summary>
    private IEnumerable<string> UntilEmpty(string query, int row, string name) => List(query, row, name).TakeWhile(static cell => cell.Length > 0);

    /// <summary>A single column is no list, which is logged, but it is answered like one.</summary>
    private IEnumerable<string> List(string query, int row, string name)
    {
        var count = GetHeadNameCount(name);
        if (count <= 1)
            LogMgr.LogError($"err in {query} csv", this.name, ".csv", name, count);
        // Values come in column order: with the names a, b, a, asking for a reads columns 0 and 2.
        // An unknown name gives an empty list. The cells are read only when the caller enumerates,
        // so a bad row throws there, after the count was checked.
        return Enumerable.Range(0, head.Count).Where(column => head[column] == name).Select(column => records[row][column]);
    }
}
