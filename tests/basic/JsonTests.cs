/*
 * Pins down the behaviour of Json and its readers and writers, odd results included, so that a
 * change to the parser shows up here. Most tests go through Json.Create and ToString, which turn
 * text into a tree of nodes and back. The others edit nodes, read them as typed values, lay a
 * JsonReader over defaults, or use the shared serializer and the deserializer directly.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class JsonTests
{
    /// <summary>
    /// A whole number strictly inside the int range stays int, and the range's two ends are already
    /// expected as long. A real becomes float if it fits, else double, as 3.5e40 does. What can't
    /// be read gives 0 and no error: 1e5 has neither a point nor a capital E, and the last number
    /// is too large for long.
    /// </summary>
    [Fact]
    public void Numbers_take_the_smallest_kind_that_holds_them()
    {
        var list = Json.Create(
            "[1,2147483647,-2147483648,4294967296,1e5,0x10,12abc,2.5,1.5e3,3.5e40,1E+07,-1E+300,99999999999999999999]")!;
        Assert.Equal(
            [1, 2147483647L, -2147483648L, 4294967296L, 0, 0, 0, 2.5f, 1500f, 3.5e40, 1e7f, -1e300, 0],
            list.SeqData);
    }

    /// <summary>
    /// Commas may be missing or doubled, but a stray colon in a list leaves a null. An unknown word
    /// spoils a whole list, while in an object it only makes that member null. The later of two
    /// equal names wins, text after the first value is ignored, and an unknown escape is dropped
    /// together with its letter.
    /// </summary>
    [Theory]
    [InlineData("[1 2,,3,]", "[1,2,3]")]
    [InlineData("[1:2]", "[1,null,2]")]
    [InlineData("[tru]", null)]
    [InlineData("[+5]", null)]
    [InlineData("[1, ", null)]
    [InlineData("  ", null)]
    [InlineData("\"text\"", null)]
    [InlineData("{\"a\":1,\"b\":tru,\"a\":2} more", "{\"a\":2,\"b\":null}")]
    [InlineData("[\"x\\qy\\u00E9\\/\"]", "[\"xy\\u00e9/\"]")]
    [InlineData("[{},[[]]]", "[{},[[]]]")]
    public void Reads_leniently(string text, string? expected) => Assert.Equal(expected, Json.Create(text)?.ToString());

    /// <summary>
    /// Reading past the end yields a value that can't become a character, hence the wording. The
    /// number is the position reached, which is the text's length here: 6 for {"a":1.
    /// </summary>
    [Theory]
    [InlineData("", "Json Deserialize Error : [0| ] Value was either too large or too small for a character.")]
    [InlineData("{\"a\":1", "Json Deserialize Error : [6| {\"a\":1] Value was either too large or too small for a character.")]
    [InlineData("{true", "Json Deserialize Error : [5| {true] Value was either too large or too small for a character.")]
    [InlineData("[:", "Json Deserialize Error : [2| [:] Value was either too large or too small for a character.")]
    public void Broken_off_text_fails_with_all_of_it(string text, string message) =>
        Assert.Equal(message, Assert.Throws<Exception>(() => Json.Create(text)).Message);

    [Fact]
    public void Writes_plain_ascii_that_reads_back()
    {
        var node = Json.Create()
            .Add("é\"", "\n\u0001😀\u007f/")
            .Add("reals", Json.Create().Add(0.1f).Add(16777217.0).Add(1e7f).Add(0.30000000000000004).Add(3f).Add(1e-5f))
            .Add("others", Json.Create().Add('"').Add(DayOfWeek.Friday).Add((byte)7).Add(true).Add((object?)null));
        var text = node.ToString();
        Assert.Equal(
            """
            {"\u00e9\"":"\n\u0001\ud83d\ude00\u007f/","reals":[0.1,16777217,1E+07,0.30000000000000004,3,1E-05],"others":["\"","Friday",7,true,null]}
            """, text);
        // Reading makes a float of every real that is small enough.
        Assert.Equal(text.Replace("0.30000000000000004", "0.3"), Json.Create(text)!.ToString());
    }

    [Fact]
    public void Nesting_has_a_limit_instead_of_a_stack_overflow()
    {
        string Nested(int depth) => new string('[', depth) + new string(']', depth);
        Assert.Equal(Nested(512), Json.Create(Nested(512))!.ToString());
        Assert.Throws<Exception>(() => Json.Create(Nested(100_000)));

        // A node that contains itself has no end, so only the writer's own depth limit stops it,
        // with an exception that can be caught.
        var loop = new Json();
        loop.Add("self", loop);
        Assert.Throws<JsonException>(loop.ToString);
    }

    [Fact]
    public void Editing_and_paths()
    {
        var root = new Json();
        // Builds {"a":[{"b":5}]}, which the paths below walk by name, index and name.
        root.CreateChild("a", true).CreateSeqChild().Add("b", 5);
        Assert.Equal(5, root.Get("a", 0, "b"));
        Assert.Equal("[Json Get] wrong input for key 0 1.5",
            Assert.Throws<JsonException>(() => root.Get(1.5f)).Message);
        Assert.Throws<JsonException>(() => root.Get("a", 0, "b", "c"));
        Assert.Equal("[Json Add] the Name (a) is already exist. ",
            Assert.Throws<JsonException>(() => root.Add("a", 1)).Message);

        var list = root.Child("a")!;
        // With one item, index 1 passes SetValue's own check, which refuses only what is larger
        // than the count, and fails in the list beneath. Index 2 is caught by the check itself,
        // hence the two kinds of exception.
        Assert.Throws<ArgumentOutOfRangeException>(() => list.SetValue(1, 0));
        Assert.Equal("SetValue Index 2 is Larger than Count 1",
            Assert.Throws<JsonException>(() => list.SetValue(2, 0)).Message);
        Assert.False(list.Del(1));
        Assert.False(root.Del(0));

        // Nodes inside a clone are the same ones.
        root.Clone.Child("a")!.Add(6);
        Assert.Equal([0, 1], list.Keys);
        Assert.True(root.Del("a"));
        Assert.Equal("{}", root.ToString());
    }

    [Fact]
    public void Typed_reads_convert_between_numbers_only()
    {
        var node = Json.Create("""{"long":4294967296,"real":-2.9,"big":3.5e10,"text":"5","one":1,"null":null}""")!;
        // 4294967296 is 2^32, whose low 32 bits are all zero, so as an int it becomes 0. A real
        // loses its fraction, -2.9 giving -2, and one that is too large stops at the type's
        // maximum.
        Assert.Equal((0, -2, int.MaxValue), (node.Int("long"), node.Int("real"), node.Int("big")));
        // The -2 left of -2.9 wraps around in an unsigned type: 2^32 - 2 here, and 256 - 2 = 254
        // as a byte below.
        Assert.Equal((4294967294u, uint.MaxValue), (node.Uint("real"), node.Uint("big")));
        Assert.Equal((-2L, 1f, 254), (node.Long("real"), node.Float("one"), node.GetByte("real")));
        Assert.Equal(("-2.9", "0001"), (node.String("real"), node.String("one", "{0:D4}")));
        // Null can't tell a missing member from one that is null.
        Assert.True(node.Null("null") && node.Null("absent") && !node.Null("one"));

        // Text is not parsed as a number, even when it holds one.
        Assert.Equal("[JsonUtility (Parse)Int] type of mapitem is dismatch  ,5 (System.String)",
            Assert.Throws<JsonException>(() => node.Int("text")).Message);
        Assert.Throws<JsonException>(() => node.Bool("one"));
        Assert.Throws<JsonException>(() => node.String("null"));
        Assert.Equal("[JsonUtility (Parse)Check] index -1 is out of range ",
            Assert.Throws<JsonException>(() => node.BoolByIndex(-1)).Message);
    }

    [Fact]
    public void Reader_writes_over_its_defaults_and_not_into_them()
    {
        var defaults = Json.Create("""{"a":1,"child":{"b":2}}""")!;
        var reader = JsonReader.Create(defaults);
        // Add refuses a name that the defaults already have; only assigning through [] replaces
        // it, and then for this reader alone.
        Assert.Throws<JsonException>(() => reader.Add("a", 2));
        reader["a"] = 2;
        Assert.Equal((2, 1, 2), (reader.Int("a"), defaults.Int("a"), reader.Child("child").Int("b")));
        Assert.Equal("JsonReader 禁止用[]取用Json Child", Assert.Throws<Exception>(() => reader["child"]).Message);
        // Create accepts a bare number; the exception comes with the first question about keys.
        Assert.Throws<JsonException>(() => JsonReader.Create("1").HasKey("a"));
    }

    [Fact]
    public void Json_file_is_read_once()
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, """{"a":1}""");
        Assert.Equal(1, JsonReaderManager.CreateReader(path).Int("a"));
        // With the file gone, the second reader can only come from what was remembered for this
        // path.
        File.Delete(path);
        Assert.Equal(1, JsonReaderManager.CreateReader(path).Int("a"));
    }

    [Fact]
    public void The_shared_writer_starts_anew_also_after_a_failure()
    {
        var loop = new Json();
        loop.Add(loop);
        // The failure strikes when part of the text is already written. None of it may turn up in
        // the next result, since both calls use the same instance.
        Assert.Throws<JsonException>(() => Json.Serializer.PublicInstance.Write(loop));
        Assert.Equal("[1]", Json.Serializer.PublicInstance.Write(new Json().Add(1)));
    }

    [Fact]
    public void A_reader_gives_value_after_value_until_it_is_disposed()
    {
        var reader = new Json.Deserializer("1 true 3");
        // Values need only a space between them, and each call goes on where the last one stopped.
        Assert.Equal([1, true], [reader.ParseValue(), reader.ParseValue()]);
        reader.Dispose();
        Assert.Throws<ObjectDisposedException>(reader.ParseValue);
    }
}
