/*
 * Pins down the KML notation from text to tree and back. Most tests read text into a node, change
 * or combine it, and compare its one-line form, so they lean on the reader and the writer
 * together. The later ones cover the change events and whole-tree work: sharing, cloning, walking,
 * templates and assist rules. The last test builds a notation of its own from the inherited
 * reading steps.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class KMLTests
{
    private static string Line(KML node) => node.Serialize(-1);

    /// <summary>
    /// Attributes come out before assist nodes whatever their order in the text, and an empty value
    /// leaves the bare key. Quotes are written only round a value with blanks. Between attributes
    /// // starts a comment, but inside a node's text it belongs to the value. The last case lacks
    /// its closing tag and is still accepted, because a sub-node came before the end.
    /// </summary>
    [Theory]
    [InlineData("a x=1 y />", "<a x=1 y />")]
    [InlineData("<a :b:c/>", "<a:b:c />")]
    [InlineData("<a x = \"1 2\" y='3\"'/>", "<a x=\"1 2\" y=3\\\" />")]
    [InlineData("<a x=1/2\\ 3\\>/>", "<a x=\"1/2 3\\>\" />")]
    [InlineData("<a [s:t y=2/]x=1[u/]/>", "<a x=1 [s:t y=2 /] [u /]/>")]
    [InlineData("<a // x\n y // z\n/>", "<a y />")]
    [InlineData("<a> <b></b> // c\n <c>t</c></a>", "<a ><b /><c .val=t  /></a>")]
    [InlineData("<a> x // y </a>", "<a .val=\" x // y \"  />")]
    [InlineData("<a><b/> ", "<a ><b /></a>")]
    public void Labels_are_read(string text, string line) => Assert.Equal(line, Line(new KML(text)));

    /// <summary>
    /// The numbers are zero-based positions in the text: 7 is the x after &lt;b/&gt;, and 8 in the
    /// second case is the b just past the &lt; that follows "text".
    /// </summary>
    [Theory]
    [InlineData("<a><b/>x</a>", "Unexpected token(7): <a><b/>x</a>")]
    [InlineData("<a>text<b/></a>", "Ending Error a length:15 i:8 code:<a>text<b/></a>")]
    [InlineData("<a>t</b>", "label type mismatch : a | b")]
    [InlineData("<a>t</a x>", "Ending Error a 8")]
    public void Bad_text_says_what_is_wrong(string text, string message) =>
        Assert.Equal(message, Assert.Throws<KML.KMLParsingException>(() => new KML(text)).Message);

    /// <summary>
    /// Running off the end raises a different exception from a malformed text, so a caller that
    /// catches only KMLParsingException misses these.
    /// </summary>
    [Theory]
    [InlineData("<a")]
    [InlineData("<a /")]
    [InlineData("<a x=\"1/>")]
    [InlineData("<a>t")]
    public void Text_that_ends_early_is_out_of_range(string text) =>
        Assert.Throws<IndexOutOfRangeException>(() => new KML(text));

    [Fact]
    public void A_file_holds_nodes_side_by_side()
    {
        Assert.Empty(KML.ParseFile(" // nothing"));
        Assert.Equal(["a", "b:c"], KML.ParseFile("<a/>\n<b:c>t</b> ").Map(node => node.ToString()));
    }

    /// <summary>
    /// Add appends every node read. Or merges both b nodes into the one already there and keeps c.
    /// Xor uses each old node once, so the second b becomes a new node, and it drops c, which the
    /// text doesn't name.
    /// </summary>
    [Theory]
    [InlineData(KML.AssignMode.Add, "<a ><b x=1 /><c /><b y=2 /><b /><d /></a>")]
    [InlineData(KML.AssignMode.Or, "<a ><b x=1 y=2 /><c /><d /></a>")]
    [InlineData(KML.AssignMode.Xor, "<a ><b x=1 y=2 /><b /><d /></a>")]
    public void Text_meets_what_is_there_by_mode(KML.AssignMode mode, string line) =>
        Assert.Equal(line, Line(new KML("<a><b x=1/><c/></a>").Parse("<a><b y=2/><b/><d/></a>", mode)));

    /// <summary>
    /// These hold what the notation itself uses: comment marks, brackets, both quotes, blanks and a
    /// slash at the end. Each goes out once as an attribute and once as the node's value.
    /// </summary>
    [Theory]
    [InlineData("//x")]
    [InlineData("a b\t\n\\<>[]\"'")]
    [InlineData("'x/")]
    public void Values_read_back(string value)
    {
        var node = new KML().SetType("a").SetAttr("x", value).SetValue(value);
        var copy = new KML(node.Serialize());
        Assert.Equal((value, value), (copy["x"], copy.Value));
        Assert.True(node.InfoEqual(copy));
    }

    [Fact]
    public void Lines_are_indented()
    {
        var node = new KML("<a x=1 [s:t y=2/]><b/><c><d/></c></a>");
        Assert.Equal("<a x=1 [s:t y=2 /]>\n  <b />\n  <c >\n    <d />\n    </c>\n</a>", node.Serialize());
    }

    /// <summary>
    /// Sub-nodes may end without closing tags, so only the depth can make this text fail. The node
    /// that contains itself would otherwise recurse until the stack overflowed, which .NET cannot
    /// catch.
    /// </summary>
    [Fact]
    public void Nesting_has_a_limit()
    {
        var text = string.Concat(Enumerable.Repeat("<a>", 600));
        Assert.Throws<KML.KMLParsingException>(() => new KML(text + "<a/>"));

        var node = new KML();
        node.SubNodes.Add(node);
        Assert.Throws<KML.KMLParsingException>(() => node.Serialize());
    }

    [Fact]
    public void Changes_are_reported_except_while_reading()
    {
        var node = new KML();
        var keys = new List<string>();
        node.OnAttrChange += (_, key) => keys.Add(key);
        // This handler runs in the middle of Parse, where SetAttr stays silent unless it is
        // forced.
        node.OnCreateSubNodeBegin += (parent, _) => parent.SetAttr("quiet", "").SetAttr("forced", "", force: true);

        // The "y" in the expected list comes from RemoveAttr; setting it was silent.
        node.SetAttr("x", "1").SetAttr("y", "2", canTriggerCallBack: false).RemoveAttr("y");
        node.Parse("<a z=3><b/></a>");
        Assert.Equal(["x", "y", "forced"], keys);
    }

    /// <summary>
    /// The first read has already met b when the x stops it. The second must match b afresh and
    /// drop c, and inParse must be off or later changes would go unreported.
    /// </summary>
    [Fact]
    public void A_failed_read_leaves_no_trace_in_the_next()
    {
        var node = new KML("<a><b/><c/></a>");
        Assert.Throws<KML.KMLParsingException>(() => node.Parse("<a><b/>x", KML.AssignMode.Xor));
        Assert.False(node.inParse);
        Assert.Equal("<a ><b x=1 /></a>", Line(node.Parse("<a><b x=1/></a>", KML.AssignMode.Xor)));
    }

    /// <summary>
    /// Text that isn't a number gives 0, not the default: "12a" reads as 0 and a missing key as 7.
    /// In a vector the same holds piece by piece, so the gap in "1,,3" becomes 7 and the "a" in
    /// "a|2_3" becomes 0.
    /// </summary>
    [Fact]
    public void Numbers_fall_back_to_the_default_only_without_text()
    {
        var node = new KML("<a i=12a v=1,,3 w=a|2_3 f=1.5/>");
        Assert.Equal((0, 7, 1.5f), (node.GetAttrInt("i", 7), node.GetAttrInt("none", 7), node.GetAttrFloat("f")));
        Assert.Equal([1, 7, 3], node.GetAttrIntVector("v", 7));
        Assert.Equal([0f, 2f, 3f], node.GetAttrVector("w", 7));
    }

    /// <summary>
    /// Null counts as a set value too: it hides the text that was read instead of falling back to
    /// it, and the node still isn't empty.
    /// </summary>
    [Fact]
    public void The_set_value_covers_the_read_one()
    {
        var node = new KML("<a>read</a>");
        Assert.Equal("read", node.Value);
        Assert.Null(node.SetValue(null).Value);
        Assert.False(node.IsEmpty);
    }

    [Fact]
    public void A_tree_is_built_and_edited_node_by_node()
    {
        var root = new KML().SetTypeAndNameToken("a:top");
        var events = new List<string>();
        // The handler runs before the new node has its label, hence the empty quotes in the
        // expected events.
        root.OnCreateSubNodeEnd += (_, node) => events.Add($"created '{node}'");
        root.OnSubNodesChange += (_, kind, index, _) => events.Add($"{kind} {index}");
        root.OnNameChange += (node, name) => events.Add($"{node.Name} to {name}");

        var first = root.CreateSubNode("<b:one/>");
        var second = root.CreateSubNode("<b/>");
        root.CreateAssistNode("[s:t/]").SetAttrTag("flag", true);
        // GetSub with a null name takes the first b of any name, while TryGetSubNode("b") wants
        // the one without a name.
        Assert.Equal((first, second, first), (root.GetSub("b", null), root.TryGetSubNode("b"), root.TryGetSubNode("b:one")));

        // Replacing a sub-node reports no change, nor does setting the name it already has.
        // OnNameChange fires while the node still bears its old name.
        root.ReplaceExistSub(first, new KML("<c/>")).RemoveSub(second).SetName("top").SetName("new");
        Assert.Equal("<a:new [s:t flag /]><c /></a>", Line(root));
        Assert.Equal(["Add 0", "created ''", "Add 1", "created ''", "Remove 1", "top to new"], events);
    }

    // ---- Whole trees

    [Fact]
    public void Syncing_shares_sub_nodes_and_appending_shares_assist_nodes()
    {
        var origin = new KML("<a x=1 [s y=1/]><b/></a>");
        origin.SetTemp("note", 7);

        // SyncInfoFromKML copies assist nodes and shares sub-nodes, so "late" shows up but y stays
        // 1. AppendBy shares the assist node, keeps its own x=2 and takes no sub-nodes.
        var synced = new KML().SyncInfoFromKML(origin);
        var appended = new KML("<c x=2/>").AppendBy(origin);
        origin.SubNodes.First.SetAttr("late", "");
        origin.AssistNodes.First.SetAttr("y", "2");
        Assert.Equal(("<a x=1 [s y=1 /]><b late /></a>", 7), (Line(synced), synced.GetTemp("note")));
        Assert.Equal("<c x=2 [s y=2 /]/>", Line(appended));
    }

    /// <summary>
    /// Taking out x, equal in both, calls the handler that throws. inParse must be put back even
    /// then.
    /// </summary>
    [Fact]
    public void A_failed_extraction_does_not_silence_the_node()
    {
        var node = new KML("<a x=1/>");
        node.OnAttrChange += (_, _) => throw new InvalidOperationException();
        Assert.Throws<InvalidOperationException>(() => node.ExtractTemplate(new KML("<a x=1/>")));
        Assert.False(node.inParse);
    }

    /// <summary>
    /// A clone is no exact copy when siblings share a label: both b nodes end up in one.
    /// </summary>
    [Fact]
    public void A_clone_merges_siblings_of_one_label() =>
        Assert.Equal("<a ><b x=1 y=2 /></a>", Line(new KML("<a><b x=1/><b y=2/></a>").Clone()));

    [Fact]
    public void Only_the_first_node_of_a_walk_can_come_after_its_sub_nodes()
    {
        var tree = new KML("<a><b><c/></b><d/></a>");
        var walked = "";
        // parentFirst isn't handed down: a comes last, yet b still comes before its own c.
        tree.DoKML((node, depth) => walked += $"{node.Type}{depth} ", parentFirst: false);
        // A node that fails the condition takes its whole branch with it, so c is skipped along
        // with b.
        tree.DoKMLWhenConditionMeetForMeAndAnsistor(node => node.Type != "b", (node, _) => walked += node.Type);
        Assert.Equal("b1 c2 d1 a0 ad", walked);
        Assert.Equal("a,b,d", string.Join(',', tree.GetAllPosterity(_ => true, 2)));
        Assert.Empty(tree.GetAllPosterity(null));
        Assert.Same(tree, tree.GetPosterity("a", null));
    }

    /// <summary>
    /// The equal x is dropped, w is kept with an empty value because the node lacks it, and the
    /// changed b becomes an assist node. Translating lays these over the template, so w comes back
    /// empty rather than absent.
    /// </summary>
    [Fact]
    public void A_template_and_the_differences_from_it_give_the_node()
    {
        var template = new KML("<a x=1 w=5><b z=4/></a>");
        var difference = new KML("<a x=1 y=2><b z=3/></a>").ExtractTemplate(template);
        Assert.Equal("<a y=2 w [b z=3 /]/>", Line(difference));
        Assert.Equal("<a x=1 w y=2 [b z=3 /]><b z=3 /></a>", Line(difference.TranslateKML(template)));
        Assert.Equal("<a />", Line(template.ExtractTemplate(template.Clone())));
    }

    /// <summary>
    /// The comparison runs one way: all of the small tree's labels must be found in the large one,
    /// which may hold more.
    /// </summary>
    [Fact]
    public void Structures_are_compared_by_label_alone()
    {
        var small = new KML("<a><b x=1/></a>");
        var large = new KML("<a><b/><c/></a>");
        Assert.True(small.HasSameStructuresWith(large));
        Assert.False(large.HasSameStructuresWith(small));
        Assert.False(small.InfoEqual(large));
    }

    [Fact]
    public void Assist_rules_are_applied_attribute_by_attribute()
    {
        var root = new KML("<a [b x=1 y=2 /]><b k=1 /><b k=2 /></a>");
        var changes = new List<string>();
        root.Traversal((_, child) => child.OnAttrChange += (node, key) => changes.Add(key + node["k"]));
        root.SetPosterityAttributesByAssist();
        // One attribute goes to all matching nodes before the next begins, so a handler may see a
        // node with x set and y still missing.
        Assert.Equal(["x1", "x2", "y1", "y2"], changes);
    }

    /// <summary>A notation of its own, put together from the reading steps: "#some words; key=value [assist /];".</summary>
    private sealed class Tagged : KML
    {
        public Tagged() => RegisterEvent();

        public void Read(string text)
        {
            var i = IsSharp(text[0]) ? 1 : 0;
            name = GetWordUntilChar(text, ref i, ';', '@');
            // The i++ steps over the character that ended the name. ParseAttributes moves i on
            // itself, and the text needs a closing semicolon or the index runs past its end.
            for (i++; text[i] != ';';)
                ParseAttributes(text, ref i, AssignMode.Add);
        }
    }

    /// <summary>
    /// Read calls the steps without going through Parse, so x is reported here, while y belongs to
    /// the assist node and is not.
    /// </summary>
    [Fact]
    public void A_derived_class_reads_with_the_same_steps()
    {
        var node = new Tagged();
        var changes = new List<string>();
        node.OnAttrChange += (_, key) => changes.Add(key);
        node.Read("#two words; x=1 [s y=2 /] ;");
        Assert.Equal("<:two words x=1 [s y=2 /]/>", Line(node));
        Assert.Equal(["x"], changes);
    }
}
