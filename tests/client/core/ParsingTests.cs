/*
 * Exercises the readers that turn text, bytes and process output into values: CSV tables, line
 * files, separated lists, fixed-size records and shell scripts. Much of it concerns odd input,
 * where some readers give a default and others throw. The expected values show which of the two a
 * caller has to reckon with.
 */
using Orlith;
using Vexa;
using XCommon;
using XKit;
using Xunit;

namespace Tests;

public class ParsingTests(RunningClient client)
{
    [Fact]
    public void Tables_answer_by_column()
    {
        // The first line holds a key with its value, the second the column names and the third
        // their types; rows start after that. The name "v" stands three times, so its cells form a
        // list.
        var table = CsvObj.Parse("t", "\uFEFF_version,3,x\nid,v,v,v,text\nint,int,int,int,string\n1,5,,7,\"a,\"\"b\\\"\"\"\n4294967295,1,2,3,\n");
        Assert.Equal(3, table.GetHeadInt32("_version"));
        Assert.Equal([5, 0, 7], table.QueryInt32List(0, "v"));
        // The empty second cell ends this list, so the 7 behind it is missing, whereas the query
        // above reads the gap as 0.
        Assert.Equal([5], table.QueryInt32ListSkipEmpty(0, "v"));
        // Quotes keep the comma inside the cell, and doubled quotes stay doubled.
        Assert.Equal("a,\"\"b", table.QueryString(0, "text"));
        Assert.Equal((uint.MaxValue, true, 0, ""), (table.QueryUInt32(1, "id"), table.QueryBool(0, "id"), table.QueryInt32(0, "none"), table.QueryString(1, "text")));
        Assert.Equal([1], table.QueryInt64List(0, "id"));
        Assert.Equal([1.5f, -2], CsvUtil.GetFloatSeqFromStringSplit("1.5;-2", ';'));
        Assert.Throws<FormatException>(() => CsvUtil.GetIntSeqFromStringSplit("1;;2", ';'));
    }

    [Fact]
    public void Texts_are_read_as_lines_wherever_they_lie()
    {
        const string text = "a\r\n\r\nb\n";
        var file = Application.DataPath + "/resources/lines.txt";
        File.WriteAllText(file, "\uFEFF" + text);
        using var tree = new BundleTree(client, "", ("texts.ab", [("lines.txt", text)]));
        var bundle = AssetBundleUtil.LoadBundle("bundleresources/texts.ab")!;

        // File, resource and bundle must agree: the byte order mark, carriage returns and empty
        // lines are gone. A missing source gives null, not an empty list.
        Assert.All([Parser.ReadTxt(file), Parser.ReadTxtInResources("lines"), Parser.ReadTxtInAB(bundle, "lines")], lines => Assert.Equal(["a", "b"], lines!));
        Assert.All([Parser.ReadTxt(file + "x"), Parser.ReadTxtInResources("none"), Parser.ReadTxtInAB(bundle, "none.txt")], Assert.Null);
        File.Delete(file);
    }

    [Fact]
    public void Lists_and_colours_name_their_mistakes()
    {
        Assert.Equal([1, 2], Parser.IntListParse("1||2"));
        Assert.EndsWith("a", Assert.Throws<FormatException>(() => Parser.IntArrayParse("1|a|b")).Message);
        // Values wrap to 16 bits: 65537 - 65536 = 1.
        Assert.Equal([1], Parser.UshortListParse("65537"));
        // Only the alpha part is lenient and becomes 0 when unreadable; an empty green part
        // throws.
        Assert.Equal(new Color32(10, 20, 30, 0), Parser.Color32Parse("10|20|30|x"));
        Assert.Throws<FormatException>(() => Parser.Color32Parse("10||20"));
        Assert.Equal((9, false), (Parser.IntParse("", out var isSuccess, 9), isSuccess));
        // Text without surrounding quotes gives an empty string, not the text itself.
        Assert.Equal(("a", ""), (Parser.StringParse("\"a\""), Parser.StringParse("a")));
    }

    [Fact]
    public void Records_are_read_only_inside_their_memory()
    {
        // Two records of two bytes, low byte first: the second is 2 + 1 * 256 = 258. The fifth
        // byte belongs to no record, and a count that needs more bytes than there are is refused
        // at once.
        var parser = new XMemoryParser<ushort>([1, 0, 2, 1, 9], 2);
        Assert.Equal(258, parser[1]);
        Assert.Throws<ArgumentOutOfRangeException>(() => parser[2]);
        Assert.Throws<ArgumentOutOfRangeException>(() => new XMemoryParser<ushort>([1, 0, 2], 2));
    }

    [Fact]
    public void A_script_may_write_much_and_its_failure_is_told()
    {
        var folder = Directory.CreateTempSubdirectory("""with blank, \ and \" too""").FullName;
        // Each stream gets more than a pipe usually holds, error output first. A caller that reads
        // one stream to its end before the other would hang here.
        File.WriteAllText(folder + "/much.sh", "head -c 300000 /dev/zero >&2; head -c 300000 /dev/zero; exit $1");
        ProcessHelper.Run("much.sh", "0", folder, true, "", true);
        File.WriteAllText(folder + "/fail.sh", "echo out; echo err >&2; exit 3");
        var error = Assert.Throws<InvalidOperationException>(() => ProcessHelper.Run("fail.sh", "x", folder, true, "", false));
        Assert.StartsWith("dir: , command: /bin/bash ", error.Message);
        Assert.Equal("out\n err\n", error.InnerException!.Message);

        File.WriteAllText(folder + "/quiet.sh", "exit 3");
        // Unlike Run, RunBat does not throw on a failing script but hands back the process, whose
        // exit code the caller must check.
        using var shell = ProcessHelper.RunBat("/bin/bash", "quiet.sh", folder, true);
        Assert.Equal(3, shell.ExitCode);
        error = Assert.Throws<InvalidOperationException>(() => ProcessHelper.RunBat("nothing", "x", folder, false));
        Assert.Equal($"dir: {folder}, command: nothing x", error.Message);
        Directory.Delete(folder, true);
    }
}
