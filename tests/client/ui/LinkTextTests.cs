/*
 * Checks a text whose tags become links and pictures. Show sets the content, returns the text's
 * mesh and steps a frame; the tests then compare vertices, four to a character, with the images
 * that the text keeps in its children hrefPool and imgPool. Clicks are aimed at the middle of a
 * character taken from that mesh. The pictures come from a bundle tree made in the constructor,
 * which has to outlive the text.
 */
using System.Text;
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class LinkTextTests : ScreenTest
{
    private static readonly Color clicked = new Color32(128, 0, 128);

    private readonly BundleTree bundles;
    private readonly LinkImageText text;

    public LinkTextTests(RunningClient client)
        : base(client)
    {
        // Latin-1 maps each byte to one character and back, so the bytes of the picture survive
        // the way through a string.
        var picture = Encoding.Latin1.GetString(new Texture(2, 2).EncodeToPng());
        bundles = new(client, "bundleresources/art.ab:", ("art.ab", [("art/dew.png", picture), ("art/leaf.png", picture)]));
        text = Add<LinkImageText>(600, 300, name: "notice");
        text.FontSize = 30;
    }

    public override void Dispose()
    {
        // The elements go first, while the bundles behind their sprites are still there.
        base.Dispose();
        bundles.Dispose();
    }

    /// <summary>
    /// The pool's child may not exist yet, which gives an empty array and not a failure.
    /// </summary>
    private Image[] Pool(string name, Component? of = null) => (of ?? text).Transform.Find(name)?.GetComponentsInChildren<Image>() ?? [];

    private DrawVertex[] Show(string content)
    {
        text.Content = content;
        var mesh = MeshOf(text);
        Client.Host.Step();
        return mesh;
    }

    /// <summary>
    /// Vertices 0 and 2 of a character are opposite corners, so their mean is its centre.
    /// </summary>
    private static Vector2 Middle(DrawVertex[] mesh, int character) => (mesh[4 * character].Position + mesh[4 * character + 2].Position) / 2;

    [Fact]
    public void Each_link_answers_with_its_own_address_and_a_handler_may_keep_it_from_the_browser()
    {
        using var game = StartScripts();
        // The handler returns true for "item" alone, which keeps that link from the browser; the
        // other link goes on to it.
        ScriptedGame.Run("""
            notice = Vexa.SceneObject.Find('notice'):GetComponent(LinkImageText)
            notice:AddHrefClick(function(link, arg) note(link, arg) return link == 'item' end)
            """);
        var mesh = Show("<b>a</b><href link=item arg=7>bc</href>d<href\u00a0link=file:///etc/passwd arg=x y>ef</href>g");
        // The seven quads are a to g without any tags. The second link is written with a no-break
        // space after its tag name and must be recognised all the same.
        Assert.Equal("-++-++-", string.Concat(mesh.Chunk(4).Select(quad => quad[0].Color == new Color32(0, 0, 255) ? '+' : '-')));
        Assert.Equal(Add<Text>(plain => (plain.Content, plain.FontSize, plain.RaycastTarget) = ("<b>a</b>bcdefg", 30, false)).PreferredWidth,
            Convert.ToSingle(ScriptedGame.Run("return notice.preferredWidth")));

        Client.Log.Clear();
        // Character 3 is the "d" between the links: nothing is called and the links stay blue.
        ClickAt(Middle(mesh, 3));
        Assert.Equal(Color.Blue, (Color)MeshOf(text)[4].Color);
        ClickAt(Middle(mesh, 2));
        Assert.Equal(("item 7", 0), (ScriptedGame.TakeCalls(), Client.Log.Count));
        ClickAt(Middle(mesh, 4));
        Assert.Equal("file:///etc/passwd x y", ScriptedGame.TakeCalls());
        // The handler returned false here, so the address was passed on and refused for its scheme
        // with a single log entry.
        Assert.Contains("Only http and https", Assert.Single(Client.Log));
        Assert.Equal(clicked, (Color)MeshOf(text)[4].Color);
        Assert.Equal([clicked, clicked], Pool("hrefPool").Select(line => line.Color));
    }

    [Fact]
    public void A_link_is_underlined_in_each_of_its_lines_and_underlines_are_used_again()
    {
        text.RectTransform.SizeDelta = new(160, 300);
        var mesh = Show("精灵的家园<href link=a arg=>欢迎你们回家来</href>");
        var lines = Pool("hrefPool");
        // At 30 a character, 160 holds five. The plain text fills the first line, so the link's
        // seven characters start at 5 and 10, with widths of 5 * 30 = 150 and 2 * 30 = 60.
        Assert.Equal([(mesh[4 * 5 + 3].Position, 3f), (mesh[4 * 10 + 3].Position, 3f)], lines.Select(line => (line.Transform.LocalPosition, line.RectTransform.Rect.height)));
        Assert.Equal(150, lines[0].RectTransform.Rect.width, 4f);
        Assert.Equal(60, lines[1].RectTransform.Rect.width, 4f);

        Show("<href link=a arg=>家</href><href link=b arg=></href>");
        Assert.Equal(lines, Pool("hrefPool"));
        // The empty link gets no underline, so the second image is kept but switched off.
        Assert.Equal([true, false], lines.Select(line => line.Enabled));
        AssertFramesAllocateNothing();
    }

    [Fact]
    public void Pictures_stand_in_the_places_of_their_tags()
    {
        const string Content = "<href link=a arg=>ab</href><quad name=art/dew size=40 h=40 color=OxFFFFFFFF />c<quad name=art/leaf size=20 h=24 color=OxFF000080 />d";
        // Content[27..] skips the whole link, so this text has the same characters without being a
        // LinkImageText: the picture tags are characters 2 and 4.
        var plain = MeshOf(Add<Text>(other => (other.RectTransform.SizeDelta, other.FontSize, other.Content) = (new(600, 300), 30, "ab" + Content[27..])));
        var mesh = Show(Content);
        var images = Pool("imgPool");
        // A picture's middle lies half its width and a quarter of its height from corner 3 of its
        // character: 40 / 2 and 40 / 4, then 20 / 2 and 24 / 4.
        Assert.Equal(
            [("dew", new Vector2(40, 40), Color.White, plain[11].Position + new Vector3(20, 10)), ("leaf", new(20, 24), new Color32(255, 0, 0, 128), plain[19].Position + new Vector3(10, 6))],
            images.Select(image => (image.Sprite!.Name, image.RectTransform.SizeDelta, image.Color, image.Transform.LocalPosition)));
        // The four corners of the tag's own quad fall on one point, so it covers no area, while
        // the "d" after it keeps its place.
        Assert.All(mesh[16..20], vertex => Assert.Equal(plain[16].Position, vertex.Position));
        Assert.Equal(plain[20].Position, mesh[20].Position);

        Show("<quad name=art/leaf width=1.5 h=40 color=OxFFFFFFFF />");
        Assert.Equal(images, Pool("imgPool"));
        // Without a size the width is a factor of the font size: 1.5 * 30 = 45.
        Assert.Equal(("leaf", new Vector2(45, 40), false), (images[0].Sprite!.Name, images[0].RectTransform.SizeDelta, images[1].Enabled));

        // A copy comes with the images of its original, and must not leave them standing.
        var copy = EngineObject.Instantiate(text.SceneObject, Root).GetComponent<LinkImageText>()!;
        copy.Content = "nothing";
        Assert.Equal([false, false], Pool("imgPool", copy).Select(image => image.Enabled));
        EngineObject.DestroyImmediate(copy);
        EngineObject.DestroyImmediate(text);
        // Destroying the component takes its images along; a destroyed object counts as false.
        Assert.False(images[0]);
    }

    [Theory]
    [InlineData("name=art/dew size=50% h=40 color=OxFFFFFFFF")]
    [InlineData("name=art/dew size=40 h=40 color=OxFFFFFF")]
    [InlineData("name=../bundleresources/art/dew size=40 h=40 color=OxFFFFFFFF")]
    [InlineData("name=art/none size=40 h=40 color=OxFFFFFFFF")]
    public void A_faulty_tag_loses_its_picture_and_nothing_else(string faulty)
    {
        const string Sound = "<quad name=art/dew size=40 h=40 color=OxFFFFFFFF />";
        Show($"<quad {faulty} />{Sound}");
        // Images go by the order of the tags, so the faulty first tag holds on to image 0,
        // switched off, and the sound one gets image 1.
        Assert.Equal([false, true], Pool("imgPool").Select(image => image.Enabled));
        Show(Sound);
        Assert.Equal([true, false], Pool("imgPool").Select(image => image.Enabled));
    }
}
