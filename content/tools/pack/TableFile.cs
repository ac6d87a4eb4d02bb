/*
 * Turns the CSV files of one table into the bytes of a Protobuf message that lists its rows. Read
 * merges the files by the id in the first column and checks their shape. ReadTexts then fills
 * three generated types, while ReadTable finds message, row type and fields by the names of table
 * and columns, and leaves the cells to Set and Value. Unknown tables or columns and rows of the
 * wrong length throw a FormatException.
 */
using System.Collections;
using System.Globalization;
using CfgGen;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Pack;

/// <summary>
/// Reads a table from its text: comma-separated values, the first line naming the columns, the items of a list joined by
/// "|". The file's name is the table's. "texts.csv" gives three tables, through which a text's number leads to its words;
/// there "|" joins the lines of a text.
/// </summary>
internal static class TableFile
{
    private const string Texts = "texts";

    /// <param name="files">The table's file, then those that add rows to it or replace the rows with their ids.</param>
    public static IEnumerable<(string Table, byte[] Bytes)> Read(IReadOnlyList<string> files)
    {
        var table = Path.GetFileNameWithoutExtension(files[0]);
        string[]? columns = null;
        // Setting an id that is already there keeps its place, and a new one goes to the end: rows
        // 1, 2, 3 with an update of 2 and 4 come out as 1, the new 2, 3, 4.
        var rows = new OrderedDictionary<string, string[]>();
        foreach (var file in files)
        {
            using var reader = new StreamReader(file);
            var csv = new LiteCsvReader(reader);
            var head = csv.Read() ?? [];
            // The first file's head sets the columns and is compared with itself; later files need
            // the same names in the same order.
            if (!head.SequenceEqual(columns ??= head))
                throw new FormatException($"{file} has other columns than {files[0]}");
            // Begins anew with each file, so an id may return in a later file but not within one.
            var ids = new HashSet<string>();
            while (csv.Read() is { } cells)
            {
                if (cells is [""])
                    continue;
                if (cells.Length != columns.Length)
                    throw new FormatException($"{file}: \"{string.Join(',', cells)}\" has {cells.Length} cells and not {columns.Length}");
                rows[cells[0]] = ids.Add(cells[0]) ? cells : throw new FormatException($"{file} has the row {cells[0]} twice");
            }
        }
        return table == Texts ? ReadTexts(rows.Values) : [(table, ReadTable(table, columns!, rows.Values))];
    }

    private static IEnumerable<(string, byte[])> ReadTexts(IEnumerable<string[]> rows)
    {
        var (extracter, text, i18n) = (new str_extracter_list(), new text_list(), new text_i18n_list());
        foreach (var row in rows)
        {
            // For id 7 all three rows have the key 7: the first holds "7" as its text, the second
            // points to I18NID 7, and the third has the words.
            var id = uint.Parse(row[0]);
            extracter.Datas.Add(id, new str_extracter { ID = id, Text = row[0] });
            text.Datas.Add(id, new text { TextID = id, I18NID = id });
            i18n.Datas.Add(id, new text_i18n { I18NID = id, Zh = Lines(row[1]), ZhTw = Lines(row[2]), Ja = Lines(row[3]) });
        }
        return [("str_extracter", extracter.ToByteArray()), ("text", text.ToByteArray()), ("text_i18n", i18n.ToByteArray())];

        static string Lines(string cell) => cell.Replace('|', '\n');
    }

    private static byte[] ReadTable(string table, string[] columns, IEnumerable<string[]> rows)
    {
        var list = New(table + "_list");
        var rowType = CfgMsgReflection.Descriptor.FindTypeByName<MessageDescriptor>(table);
        var fields = columns.Select(column => rowType.FindFieldByName(column) ?? throw new FormatException($"the table \"{table}\" has no column \"{column}\"")).ToArray();
        // The accessor gives the message's own list and not a copy, so adding to it fills the
        // message.
        var datas = (IList)list.Descriptor.FindFieldByName("datas").Accessor.GetValue(list);
        foreach (var cells in rows)
        {
            var row = New(table);
            for (var i = 0; i < fields.Length; i++)
                Set(row, fields[i], cells[i]);
            datas.Add(row);
        }
        return list.ToByteArray();
    }

    private static IMessage New(string name) => CfgMsgReflection.Descriptor.FindTypeByName<MessageDescriptor>(name) is { } type
        ? type.Parser.ParseFrom(ByteString.Empty)
        : throw new FormatException($"there is no table \"{name}\"");

    private static void Set(IMessage row, FieldDescriptor field, string cell)
    {
        // The field keeps its default, such as 0 or an empty list; parsing an empty cell as a
        // number would throw.
        if (cell.Length == 0)
            return;
        if (!field.IsRepeated)
        {
            field.Accessor.SetValue(row, Value(field, cell));
            return;
        }
        var items = (IList)field.Accessor.GetValue(row);
        // "1|2" adds two items. Empty items aren't skipped, so "1||2" throws in a list of numbers.
        foreach (var item in cell.Split('|'))
            items.Add(Value(field, item));
    }

    /// <summary>
    /// Types without a case get the text as it is, which suits strings only; a column of another
    /// type needs its own case. Floats are read with a decimal point whatever the machine's
    /// culture.
    /// </summary>
    private static object Value(FieldDescriptor field, string cell) => field.FieldType switch
    {
        FieldType.UInt32 => uint.Parse(cell),
        FieldType.Int64 => long.Parse(cell),
        FieldType.Float => float.Parse(cell, CultureInfo.InvariantCulture),
        _ => cell,
    };
}
