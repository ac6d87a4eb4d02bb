/*
 * Checks how INI parses text into a tree of sections and dotted keys, and how it writes that tree
 * back.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class IniTests
{
    [Fact]
    public void Reads_sections_properties_and_comments()
    {
        var ini = new INI().FromText("""
            a=1
            ; note
            [s]
            b="x;y"
            deep.key = 2.5
            lost =
            quote = "
            # end
            """);
        // A semicolon starts a comment even between quotes, so "x;y" is cut to an opening quote
        // and x.
        Assert.Equal(("1", "; note\n", "\"x"), (ini.Visit("a"), ini.Get("s")!.Annotate, ini.Visit("s.b")));
        Assert.Equal((2.5f, 0), (ini.Visit<float>("s.deep.key"), ini.Visit<int>("s.none")));
        // A key without a value, such as "lost", is dropped, and "deep.key" becomes a node of its
        // own.
        Assert.Equal(["b", "deep", "quote"], ini.Get("s")!.GetKeys());
        Assert.Equal("\"", ini.Visit("s.quote"));
        Assert.Equal("# end\n", ini.Annotate);
    }

    [Fact]
    public void Writes_sections_with_their_comments()
    {
        var ini = new INI().FromText(new StringReader("; note\r\n[s]\r\nx = 1\r\n[s.t]\r\ny = 2\r\n[s]\r\nz = 3"));
        ini.Get("s", "z")!.Value = "a]b";
        // Lines end in "\n" whatever was read, and a value with a bracket gets quotes.
        Assert.Equal("; note\n\n[s]\nx = 1\n\n[s.t]\ny = 2\nz = \"a]b\"\n", ini.ToString());
        Assert.Equal("a = \n", new INI().FromText("[a.b]\nx=1").ToText());
    }
}
