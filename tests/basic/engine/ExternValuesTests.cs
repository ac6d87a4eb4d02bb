/*
 * Fixes the text forms of vectors, offsets, colours and curves, in both directions, along with
 * some list helpers and vectors in JSON. Writers tend to leave out zeros, and readers fill in
 * missing or unreadable parts, so the tests spell out which default applies where. ExternBasicType
 * and ExternColor each have a colour reader with the same name, and their results differ.
 */
using Brenn.Basic;
using Brenn.Vexa5;
using Vexa;
using Xunit;

namespace Tests;

public class ExternValuesTests
{
    [Fact]
    public void Vectors_leave_out_zeros()
    {
        // The argument is the number of decimals. A zero leaves its place empty between the
        // commas.
        Assert.Equal("1.2,,5.7", new Vector3(1.234f, 0, 5.678f).V3TryConvertToString(1));
        // 0.04 rounds to 0 at one decimal, and with nothing left to write the commas go too.
        Assert.Equal("", new Vector3(0, 0, 0.04f).V3TryConvertToString(1));
        Assert.Equal("0,0", new Vector3(0.3f, -0.3f, 0.3f).V3TryConvertToString(true));
        Assert.Equal("0.3,0.3", new Vector3(0.3f, 0.3f, 0.3f).V3TryConvertToString(false));
        Assert.Equal(",,,123456789", new RectOffset(0, 0, 0, 123456789).TryConvertToString());
        // The unreadable x becomes 0 and the fifth part is ignored.
        Assert.Equal(",2,,3", ExternBasicType.TryConvertToRectOffset(",2,x,3,4").TryConvertToString());
        Assert.Equal(("0.3", ",2.3"), (new Vector2(0.3f, 0.3f).TryConvertToString(false), new Vector2(0, 2.34f).TryConvertToString(1)));
    }

    /// <summary>
    /// Missing or unreadable parts read as 0, spaces are accepted and a fourth part is dropped.
    /// </summary>
    [Theory]
    [InlineData(",,5", 0, 0, 5)]
    [InlineData("1, 2.5 ,3,4", 1, 2.5, 3)]
    [InlineData("a,2", 0, 2, 0)]
    [InlineData(null, 0, 0, 0)]
    public void Vectors_read_what_is_there(string? text, float x, float y, float z) =>
        Assert.Equal(new Vector3(x, y, z), ExternBasicType.TryConvertToVector3(text));

    /// <summary>
    /// In the short form a colour digit counts sixteenfold: F gives 15 * 16 = 240 and 8 gives 128.
    /// The 0x after the # is skipped, and text without # gives white.
    /// </summary>
    [Theory]
    [InlineData("#ff0000", 255, 0, 0, 255)]
    [InlineData("#FF000080", 255, 0, 0, 128)]
    [InlineData("#F80", 240, 128, 0, 255)]
    [InlineData("#F80F", 240, 128, 0, 15)]
    [InlineData("#0xF80", 240, 128, 0, 255)]
    [InlineData("FF0000", 255, 255, 255, 255)]
    public void Hexadecimal_colours_read_in_every_length(string text, byte r, byte g, byte b, byte a) =>
        Assert.Equal((Color)new Color32(r, g, b, a), ExternColor.hexToColor(text));

    [Fact]
    public void Bad_hexadecimal_colours_raise()
    {
        Assert.Throws<FormatException>(() => ExternColor.hexToColor("#xyz"));
        Assert.Throws<ArgumentOutOfRangeException>(() => ExternColor.hexToColor("#12"));
    }

    [Fact]
    public void Colours_become_hexadecimal()
    {
        // Channels outside 0 to 1 are clamped, and full opacity is not written.
        Assert.Equal("#FF0000", new Color(2, -1, 0).colorToHex());
        // Half opacity is 127.5, which is cut to 127 or 7F here, while the decimal writer below
        // rounds it to the even 128.
        Assert.Equal("#FF00007F", new Color(1, 0, 0, 0.5f).colorToHex());
    }

    /// <summary>The two readers differ in what a missing channel is.</summary>
    [Theory]
    [InlineData("255,,0", 1, 0, 0, 1, 1, 1, 0, 1)]
    [InlineData("x", 0, 0, 0, 1, 0, 1, 1, 1)]
    [InlineData("", 0, 0, 0, 1, 1, 1, 1, 1)]
    [InlineData("#00FF00", 0, 1, 0, 1, 0, 1, 0, 1)]
    public void Decimal_colours_have_two_readers(
        string text, float r1, float g1, float b1, float a1, float r2, float g2, float b2, float a2)
    {
        // For "255,,0" the empty green is 0 to the first reader and 1 to the second. The second
        // reads an unreadable part as 0 but a missing one as 1, so "x" gives 0, 1, 1.
        Assert.Equal(new Color(r1, g1, b1, a1), ExternBasicType.TryConvertToColor(text));
        Assert.Equal(new Color(r2, g2, b2, a2), ExternColor.TryConvertToColor(text));
    }

    [Fact]
    public void Decimal_colours_round_halves_to_even()
    {
        Assert.Equal("255,128,0,255", new Color(1, 0.5f, 0).ColorTryConvertToString());
        Assert.Throws<IndexOutOfRangeException>(() => ExternColor.TryConvertToColor("1,2,3,4,5"));
    }

    [Fact]
    public void Curves_read_back()
    {
        var curve = new AnimationCurve(new Keyframe(0, 0, 0, 1), new Keyframe(1, 0.1f, 1, 0));
        // Keys are separated by a bar and hold five numbers each; the third is not among the four
        // constructor arguments.
        Assert.Equal("0,0,0,0,1|1,0.1,0,1,0", curve.Serialize());

        // The copy starts with other keys to show that reading replaces them.
        var copy = AnimationCurve.Linear(0, 5, 9, 9);
        copy.Deserialize(curve.Serialize());
        Assert.Equal([curve[0], curve[1]], [copy[0], copy[1]]);
        Assert.Equal(2, copy.Length);

        copy.Deserialize(new AnimationCurve().Serialize());
        Assert.Equal(0, copy.Length);
        Assert.Throws<IndexOutOfRangeException>(() => copy.Deserialize("1,2|"));
    }

    [Fact]
    public void Lists_work_as_sets_and_colours()
    {
        List<string> list = ["a", "b", "a"];
        // "b" is already there, so Append adds nothing; Replace then changes just the first "a".
        ExternSeq.Append(list, "b");
        ExternSeq.Replace(list, "a", "c");
        Assert.Equal("c, b, a", list.Combine(", "));
        Assert.Equal("a,b", new List<string> { "a", "", "b" }.Combine(","));
        // The unreadable "x" gives 0, 255 gives 1 and the missing blue becomes 1.
        Assert.Equal(new Color(0, 1, 1), new Seq<string>(["x", "255"]).ToColor());
    }

    [Fact]
    public void A_vector_in_json_needs_its_names_free()
    {
        var json = new Json();
        json.FromVector3("pos", new(1, 2.5f, 3));
        Assert.Equal(new Vector3(1, 2.5f, 3), json.ToVector3("pos"));
        // The first vector has taken the names, and a second write raises instead of overwriting.
        Assert.Throws<JsonException>(() => json.FromVector3("pos", Vector3.One));
    }
}
