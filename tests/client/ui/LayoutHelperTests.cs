/*
 * Checks the helpers that place, size or fill interface elements: arrangements, magnets, the
 * screen adapters, tiled images and texts with unbreakable spaces. Most tests build a small tree,
 * step a frame so that the layout runs, and compare positions as one string made by PlacesIn. The
 * expected numbers can be worked out by hand from the sizes in the tree. The client is shared, so
 * a test that changes the screen must restore it.
 */
using Brenn.Vexa5.UI;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class LayoutHelperTests(RunningClient client) : ScreenTest(client)
{
    /// <summary>400 by 200, with children 60 high; one of a negative width is hidden.</summary>
    private Arrangement AddArrangement(string settings, params float[] widths)
    {
        // The sign of a width only carries the active flag; the size itself is its absolute value.
        var children = widths.Select(width => $"  - Child\n    size: {MathF.Abs(width)}, 60\n    active: {width > 0}");
        // Each "; " in the settings becomes a line break with the indent of a component's
        // property, so one string can set several.
        var added = AddTree($"- Hand\n  size: 400, 200\n  Arrangement\n    {settings.Replace("; ", "\n    ")}\n{string.Join('\n', children)}");
        Client.Host.Step();
        return added.GetComponent<Arrangement>()!;
    }

    /// <summary>"x,y" of each active child, and "/degrees" when it is turned.</summary>
    private static string PlacesIn(Component parent) => string.Join(' ', parent.GetComponentsInChildren<RectTransform>().Skip(1).Select(static child =>
        $"{MathF.Round(child.AnchoredPosition.x) + 0},{MathF.Round(child.AnchoredPosition.y) + 0}"
        + (MathF.Round(MathF.IEEERemainder(child.LocalEulerAngles.z, 360)) is var turn and not 0 ? $"/{turn}" : "")));

    /// <summary>
    /// By default n children stand at steps of size / (n + 1): 400 / 4 = 100 gives -100, 0, 100.
    /// Without excludeHead and excludeTail the outer two stand on the edges at -200 and 200. A
    /// hidden child leaves its slot empty only with excludeHide off. A fan turns evenly from -30 to
    /// 30, four children by 60 / 3 = 20 degrees each, and leaves a single child upright. In a row,
    /// calEachWidth shares out the free space and gives left edges: (400 - 250) / 3 = 50, then 50 +
    /// 200 + 50 = 300; nopadding puts all 150 between the two.
    /// </summary>
    [Theory]
    [InlineData("", new[] { 50f, 50, 50 }, "-100,0 0,0 100,0")]
    [InlineData("excludeHead: false; excludeTail: false", new[] { 50f, -50, 50 }, "-200,0 200,0")]
    [InlineData("excludeHead: false; excludeTail: false", new[] { 50f }, "-200,0")]
    [InlineData("excludeHide: false", new[] { 50f, -50, 50 }, "-100,0 100,0")]
    [InlineData("dir: horiR", new[] { 50f, 50, 50 }, "-150,0 -200,0 -250,0")]
    [InlineData("dir: vertR; calEachWidth: true", new[] { 50f, 50, 50 }, "0,50 0,0 0,-50")]
    [InlineData("fan: 30", new[] { 50f, 50, 50 }, "-100,54/-30 0,0 100,54/30")]
    [InlineData("fan: 30; dir: vert", new[] { 50f, 50, 50, 50 }, "27,60/-30 3,20/-10 3,-20/10 27,-60/30")]
    [InlineData("fan: 30", new[] { 50f }, "0,0")]
    [InlineData("calEachWidth: true", new[] { 200f, 50 }, "50,-30 300,-30")]
    [InlineData("calEachWidth: true; nopadding: true", new[] { 200f, 50 }, "0,-30 350,-30")]
    [InlineData("calEachWidth: true; nopadding: true", new[] { 200f }, "0,-30")]
    public void An_arrangement_spreads_its_children(string settings, float[] widths, string expected) =>
        Assert.Equal(expected, PlacesIn(AddArrangement(settings, widths)));

    /// <summary>
    /// The vertical case takes the widest child, 100, as its width, and as its height 60 for each
    /// of the two active children and one more, 180.
    /// </summary>
    [Theory]
    [InlineData("hori", 60, 60)] // The narrowest, though hidden, for two children and one more
    [InlineData("vert", 100, 180)]
    public void An_arrangement_takes_the_size_of_its_totals(string dir, float width, float height) =>
        Assert.Equal(new(width, height), AddArrangement($"dir: {dir}; selfPreferred: true", 100, -20, 50).rectTransform.Rect.Size);

    [Fact]
    public void An_arrangement_follows_its_size_and_keeps_its_order_until_told()
    {
        var hand = AddArrangement("", 50, 50, 50, 50);
        EngineObject.DestroyImmediate(hand.Transform.GetChild(3).SceneObject);
        hand.Transform.GetChild(0).SetAsLastSibling();
        hand.rectTransform.SizeDelta = new(800, 200);
        Client.Host.Step();
        // The destroyed child is no longer counted, so the step is 800 / 4 = 200. The child that
        // was moved to the end still has the first place, -200, because the order is read again
        // only on Repos.
        Assert.Equal("0,0 200,0 -200,0", PlacesIn(hand));
        hand.Repos();
        // A child without a RectTransform must not take a slot: the three others still stand 200
        // apart.
        new SceneObject("no rectangle").Transform.SetParent(hand.Transform);
        Client.Host.Step();
        Assert.Equal("-200,0 0,0 200,0", PlacesIn(hand));
    }

    /// <summary>
    /// The sibling is placed by half of both sizes plus the offset. To the right that is 5 + 100 +
    /// 10 + 20 = 135, to the left 5 - 100 + 10 - 20 = -105, so the offset keeps its sign and is not
    /// mirrored. Positive vertical means below: 7 - 25 + 3 - 10 = -25, and above it is 7 + 25 + 3 +
    /// 10 = 45.
    /// </summary>
    [Theory]
    [InlineData(Direction.hori, true, "5,7 135,7")]
    [InlineData(Direction.hori, false, "5,7 -105,7")]
    [InlineData(Direction.vert, true, "5,7 5,-25")]
    [InlineData(Direction.vert, false, "5,7 5,45")]
    public void A_magnet_holds_its_sibling_while_it_grows(Direction direction, bool isPositive, string expected)
    {
        Client.Log.Clear();
        var magnet = AddTree("- Label\n  at: 5, 7\n  size: 100, 50\n  Magnet\n    offset: 10, 3").GetComponent<Magnet>()!;
        // In this frame the magnet has no sibling to hold yet, which must log nothing.
        Client.Host.Step();
        Add<RectTransform>(40, 20);
        magnet.rectTransform.SizeDelta = new(200, 50);
        Client.Host.Step();
        (magnet.Direction, magnet.IsPositive) = (direction, isPositive);
        Client.Host.Step();
        Assert.Equal(expected, PlacesIn(Root));
        Assert.Empty(Client.Log);
    }

    [Fact]
    public void Layouts_follow_a_size_that_a_group_or_a_fitter_gives()
    {
        var hand = AddArrangement("", 50, 50, 50);
        var column = Add<VerticalLayoutGroup>(800, 200);
        column.ChildForceExpandWidth = true;
        hand.Transform.SetParent(column.Transform, false);
        var row = AddTree("""
            - Row
              - Label
                LayoutElement
                  preferredWidth: 300
                ContentSizeFitter
                  horizontalFit: PreferredSize
                Magnet
              - Icon
                size: 40, 20
            """);
        // One frame has to be enough for both chains. The group widens the arrangement to 800,
        // which gives steps of 200; the fitter widens the label to 300, which puts the icon at 150
        // + 20 = 170.
        Client.Host.Step();
        Assert.Equal("-200,0 0,0 200,0", PlacesIn(hand));
        Assert.Equal(170, row.Transform.Find("Icon")!.LocalPosition.x);
    }

    /// <summary>
    /// The camera's size is half the height at 100 pixels a unit, so 2340 gives 11.7. The canvas
    /// matches the width (0) on a screen narrower than 9:16 and the height (1) at that ratio or
    /// wider.
    /// </summary>
    [Theory]
    [InlineData(1080, 2340, 0, 11.7f)]
    [InlineData(540, 960, 1, 4.8f)]
    [InlineData(1536, 2048, 1, 10.24f)]
    public void Canvas_and_camera_follow_the_screen(int width, int height, float match, float cameraSize)
    {
        var camera = AddTree("- Eye\n  Camera\n  OrthographicCameraAdapter").GetComponent<Camera>()!;
        Client.Host.Step();
        Assert.Equal(9.6f, camera.OrthographicSize);
        Client.Host.Resize(width, height);
        Client.Host.Step();
        var seen = (DefaultSceneObjectInfo.CanvasUI.GetComponent<CanvasScaler>()!.MatchWidthOrHeight, camera.OrthographicSize);
        // The size goes back before the assertion, since a failure there would leave the shared
        // client resized for later tests.
        Client.Host.Resize(1080, 1920);
        Assert.Equal((match, cameraSize), seen);
    }

    [Fact]
    public void A_tiled_image_keeps_a_texel_to_a_unit()
    {
        var image = Add<TiledImage>(static image => image.Texture = new(50, 25));
        Assert.Equal(new(0, 0, 2, 4), image.UvRect);
        image.Texture = new(64, 64);
        image.RectTransform.SizeDelta = new(300, 100);
        // The rectangle counts repeats of the texture: 300 / 64 = 4.6875 and 100 / 64 = 1.5625.
        Assert.Equal(new(0, 0, 4.6875f, 1.5625f), image.UvRect);
        Client.Log.Clear();
        // An image without a texture has nothing to divide by and must stay quiet.
        Add<TiledImage>(10, 10);
        Assert.Empty(Client.Log);
    }

    [Theory]
    [InlineData("  Text\n    content: a b\n  NonBreakingSpaceTextComponent")]
    [InlineData("  NonBreakingSpaceTextComponent\n  Text\n    content: a b")]
    public void Spaces_stop_breaking_until_a_script_says_otherwise(string components)
    {
        using var game = new ScriptedGame(Client);
        var text = AddTree("- Label\n" + components).GetComponent<Text>()!;
        Assert.Equal("a\u00a0b", text.Content);
        text.Content = "c d e";
        Assert.Equal("c\u00a0d\u00a0e", text.Content);
        text.Name = "spaced";
        // With the callback taken off, content set afterwards keeps its plain spaces.
        ScriptedGame.Run("Vexa.SceneObject.Find('spaced'):GetComponent(NonBreakingSpaceTextComponent):SetTextDirtyCB(false)");
        text.Content = "f g";
        Assert.Equal("f g", text.Content);

        Add<NonBreakingSpaceTextComponent>(1, 1);
        Assert.Contains("Error: [error]. no text component. name: element", Client.Log);
    }

    [Fact]
    public void Scripts_reach_the_layouts()
    {
        using var game = new ScriptedGame(Client);
        var hand = AddArrangement("", 50, 50, 50);
        hand.Name = "hand";
        ScriptedGame.Run("""
            local hand = Vexa.SceneObject.Find('hand'):GetComponent(Vexa.UI.Arrangement)
            hand.dir = Brenn.Vexa5.UI.Direction.vert
            hand:ForceRepaint()
            local panel = hand.SceneObject:AddComponent(Brenn.Vexa5.UI.BrennScrollPanel)
            panel.OnClick = function() note('click') end
            """);
        // No frame was stepped since the script ran, so ForceRepaint itself has placed the
        // children, 200 / 4 = 50 apart.
        Assert.Equal("0,50 0,0 0,-50", PlacesIn(hand));
        // The test adds no listener: the one found here came with the panel, and the panel's
        // OnClick is reached through it.
        hand.GetComponent<UIEventListener>()!.OnPointerClick(new());
        Assert.Equal("click", ScriptedGame.TakeCalls());
    }

    [Fact]
    public void Layouts_at_rest_allocate_nothing()
    {
        AddTree("""
            - Page
              size: 900, 900
              ScrollRect
                content: ./Hand
              UIScrollController
                vertical: true
                verticalValue: 0.3
              - Hand
                size: 600, 200
                Arrangement
                  fan: 15
                  selfPreferred: true
                - Card
                  size: 100, 160
                  TiledImage
                - Card
                  size: 120, 160
              - Label
                Text
                  content: a b
                NonBreakingSpaceTextComponent
                ContentSizeFitter
                  horizontalFit: PreferredSize
                Magnet
              - Icon
                size: 40, 40
            """);
        // Sizes that feed each other, such as the arrangement's own size inside a scrolled page,
        // must settle; a layout that ran anew in each frame could show up here.
        AssertFramesAllocateNothing();
    }
}
