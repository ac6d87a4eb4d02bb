/*
 * Checks the XML reader on whole documents, on bad ones and on the typed attribute getters, then
 * the walk and the writer. Most tests parse a short text, take its Root and look at the nodes or
 * at the text written from them.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class XmlTests
{
    /// <summary>
    /// Blanks before the prolog and text after the root are passed over. An element holding only
    /// blanks has a null value, so it is written as a closed tag.
    /// </summary>
    [Fact]
    public void Reads_prolog_elements_and_text()
    {
        var document = new XML("""
             <?xml version="1.0" encoding='utf-8'?> <!DOCTYPE root> <!-- a <comment> -->
            <root><a x='"' y = "a b"> text </a><!-- between --><b/> <b kind="2"> </b></root> more
            """);
        Assert.Equal(["version", "encoding"], document.Declarations.KeySeq);
        var root = document.Root;
        Assert.Equal(("\"", "a b", " text "), (root.GetChild("a")!["x"], root.GetChild("a")!["y"], root.GetChild("a")!.Value));
        Assert.Equal(2, root.GetChildren("b").Count);
        Assert.Null(root.SubNodes.Last.Value);
        Assert.Equal("<root><a x=\"\"\" y=\"a b\"> text </a><b/><b kind=\"2\"/></root>", root.ToString());
    }

    /// <summary>
    /// Values need quotes, and text and elements can't be mixed under one parent; which came first
    /// decides the message.
    /// </summary>
    [Theory]
    [InlineData("text", "Unexpected token")]
    [InlineData("<a x=1/>", "Unexpected token after x")]
    [InlineData("<a>text<b/></a>", "Invalid ending on tag a")]
    [InlineData("<a><b/>text</a>", "Unexpected token")]
    [InlineData("<a></b>", "Start/end tag name mismatch: a and b")]
    public void Refuses_with_the_reason(string text, string message) =>
        Assert.Equal(message, Assert.Throws<XMLParsingException>(() => new XML(text)).Message);

    /// <summary>
    /// Without a depth limit, the long text and the node that contains itself would both overflow
    /// the stack and end the process.
    /// </summary>
    [Fact]
    public void Ends_early_or_nests_too_deep_with_an_error()
    {
        Assert.Throws<IndexOutOfRangeException>(() => new XML("<a><b x='1'"));
        Assert.Throws<XMLParsingException>(() => new XML(string.Concat(Enumerable.Repeat("<a>", 100_000))));
        var node = new XML("<a/>").Root;
        node.SubNodes.Add(node);
        Assert.Throws<XMLParsingException>(node.ToString);
    }

    [Fact]
    public void Attributes_convert()
    {
        var node = new XML("<a n='12' bad='abc' real='1.5' yes=' TRUE ' day='Friday' list='1,2|x_'/>").Root;
        Assert.Equal((12, 0, 7), (node.GetAttrInt("n", 7), node.GetAttrInt("bad", 7), node.GetAttrInt("none", 7)));
        Assert.Equal((1.5f, true, true), (node.GetAttrFloat("real"), node.GetAttrBool("yes"), node.GetAttrBool("none", true)));
        Assert.Equal(DayOfWeek.Friday, node.GetAttrEnum("day", DayOfWeek.Monday));
        // Commas, bars and underscores all separate. The x is no number and gives 0; the empty
        // piece after the underscore gets the default, 9.
        Assert.Equal([1, 2, 0, 9], node.GetAttrIntVector("list", 9));
    }

    [Fact]
    public void Walks_and_indents()
    {
        var root = new XML("<root><a><c/></a><b/></root>").Root;
        var pairs = new List<string>();
        root.Traversal((parent, child) => pairs.Add(parent.Name + child.Name));
        Assert.Equal(["roota", "ac", "rootb"], pairs);
        Assert.Equal("  <root>\n    <a>\n      <c/>\n</a>\n    <b/>\n</root>", root.Serialize(1));
    }
}
