/*
 * Checks how TextGenerator lays out text and how the Text component uses it. Most tests fill one
 * generator and read its vertices or line count; the last two put a Text on the canvas. Every
 * character takes four vertices, line breaks and spaces included, so the first corner of character
 * n is vertex 4n. Positions are measured from the middle of the extents.
 */
using Vexa.UI;
using Xunit;

namespace Tests;

public class TextTests : CanvasWorld
{
    private readonly TextGenerator generator = new();

    private static TextSettings Wide => new() { Extents = new(1000, 300), FontSize = 40 };

    /// <summary>
    /// Valid tags count for nothing, closed or not, but a quad tag counts as one character. What is
    /// no tag stays text: "&lt;quad &lt;b&gt;x" leaves the six characters of "&lt;quad " and the x.
    /// An emoji of two UTF-16 units is one character, and absurd sizes do not change the count.
    /// </summary>
    [Theory]
    [InlineData("精灵 elf", 6)]
    [InlineData("a <b>b</b> <size=20>c</size><color=#ff000080>d</color>", 6)]
    [InlineData("<color=#0000FF>open", 4)]
    [InlineData("1 < 2 <3>", 9)]
    [InlineData("x<quad name=coin size=40 h=40 color=OxFFFFFFFF />y", 3)]
    [InlineData("<quad <b>x", 7)]
    [InlineData("two\nlines", 8)]
    [InlineData("😀", 1)]
    [InlineData("<size=9000>大</size><size=1e30%>A</size><quad size=1e30>", 3)]
    [InlineData("", 0)]
    public void Every_character_has_four_vertices_and_markup_none(string text, int characters)
    {
        generator.Populate(text, Wide);
        Assert.Equal(characters * 4, generator.VertexCount);
        // Counting alone must agree with building.
        Assert.Equal(characters * 4, generator.CountVertices(text, Wide));
    }

    [Fact]
    public void Quads_go_round_from_the_upper_left_and_span_the_line()
    {
        generator.Populate("'g\n.", Wide);
        var v = generator.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
        Assert.True(v[0].x < v[1].x && v[0].y == v[1].y && v[1].x == v[2].x && v[2].y < v[1].y && v[3].x == v[0].x && v[3].y == v[2].y);
        // An apostrophe and a "g" have equal top and bottom: quads have the height of the line,
        // not of the glyph.
        Assert.Equal((v[0].y, v[2].y), (v[4].y, v[6].y));
        Assert.True(v[8].y < v[6].y, "the second line's top lies below the first line's bottom");
        // The upper left corner of 1000 by 300 is (-500, 150).
        Assert.Equal(-500, v[0].x);
        Assert.Equal(150, v[0].y);
    }

    /// <summary>
    /// At size 40, two Chinese characters fit into 100, so five need three lines. A word joined by
    /// a no-break space still breaks when it is too long, and a width of 0 means no wrapping.
    /// </summary>
    [Theory]
    [InlineData("one two", 100, 2)]
    [InlineData("one\u00a0two", 100, 2)]
    [InlineData("精灵的家园", 100, 3)]
    [InlineData("精灵，家园", 90, 3)]
    [InlineData("one two", 0, 1)]
    public void Lines_break_at_the_edge(string text, float width, int lines)
    {
        generator.GetPreferredHeight(text, new() { Extents = new(width, 0), FontSize = 40 });
        Assert.Equal(lines, generator.LineCount);
    }

    [Fact]
    public void Words_stay_whole_unless_joined_by_a_no_break_space()
    {
        var narrow = Wide with { Extents = new(100, 300) };
        generator.Populate("one two", narrow);
        // Vertex 16 opens the fifth character, the "t" of "two", which begins a line at the left
        // edge, -50.
        Assert.Equal(-50, generator.Vertices[16].Position.x);
        generator.Populate("one\u00a0two", narrow);
        // The joined text breaks at some other character, so the "t" is not at the edge.
        Assert.NotEqual(-50, generator.Vertices[16].Position.x);
    }

    [Fact]
    public void A_text_fits_into_the_size_that_it_asks_for()
    {
        var text = Add<Text>("text", new(10, 10));
        text.Content = "Homeland 家园, 3rd try";
        text.SceneObject.AddComponent<ContentSizeFitter>().HorizontalFit = ContentSizeFitter.FitMode.PreferredSize;
        var oneLine = new TextGenerator().GetPreferredHeight("x", text.GetGenerationSettings(default));
        Host.Step();
        // The fitter has widened the rectangle from 10, so the text needs the height of one line
        // only.
        Assert.Equal(oneLine, text.PreferredHeight);
        Assert.InRange(text.RectTransform.Rect.width, 300, 500);
    }

    [Fact]
    public void Changes_are_told_before_the_mesh_is_built()
    {
        var text = Add<Text>("text", new(500, 50));
        text.VerticesChanged += () => text.Content = text.Content.Replace(' ', '\u00a0');
        text.Content = "a b";
        // Read without a step in between: the handler has run by the time the assignment returns.
        // It sets the property it listens to, which settles because the second replacement changes
        // nothing.
        Assert.Equal("a\u00a0b", text.Content);
    }
}
