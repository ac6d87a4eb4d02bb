/*
 * Plays drags, clicks and wheel turns on a BrennScrollPanel in the running client and checks where
 * the panel and its children, follower and effects come to rest. AddPanel builds the viewport,
 * panel, items and mark from template text and lets a frame pass; Pull and the ScreenTest helpers
 * then act as the user, and PlaceOf reads the anchored position. Towards its end a column's y
 * grows and a row's x falls. Some tests finish with the pointer down, which the ScreenTest
 * constructor lifts.
 */
using Brenn.Vexa5.UI;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;

namespace Tests;

public class ScrollPanelTests(RunningClient client) : ScreenTest(client)
{
    /// <summary>A viewport of 300 by 400, whose diagonal is 500, and a panel at its start.</summary>
    private BrennScrollPanel AddPanel(Direction dir, float[] lengths, string settings = "", Transform? parent = null)
    {
        var column = dir == Direction.vert;
        var items = lengths.Select(length => $"    - Item\n      size: {(column ? $"300, {length}" : $"{length}, 400")}");
        // Settings are split at a semicolon and one space, and further spaces survive as
        // indentation: "effect:;   * ../Mark" becomes an effect line with a list entry two spaces
        // deeper below it.
        var viewport = AddTree($"""
            - Viewport
              size: 300, 400
              - Panel
                anchor: {(column ? "top" : "left")}
                pivot: {(column ? "0.5, 1" : "0, 0.5")}
                size: 300, 400
                Image
                BrennScrollPanel
                  dir: {dir}
                  autoStretch: true
                  {settings.Replace("; ", "\n      ")}
            {string.Join('\n', items)}
              - Mark
                size: 10, 10
            """, parent);
        Client.Host.Step();
        return viewport.GetComponentInChildren<BrennScrollPanel>()!;
    }

    private static Vector2 PlaceOf(Component component) => ((RectTransform)component.Transform).AnchoredPosition;

    private static string PlacesOfChildren(BrennScrollPanel panel) =>
        string.Join(' ', Enumerable.Range(0, 3).Select(i => PlaceOf(panel.Transform.GetChild(i))).Select(place => $"{place.x},{place.y}"));

    /// <summary>The drag begins after the first 10 pixels, and the way counts from there.</summary>
    private void Pull(float x, float y)
    {
        Press();
        DragTo(0, 10);
        DragTo(x, 10 + y);
    }

    /// <summary>
    /// Each child starts after the head of 10 and the lengths and spaces before it: -10, then -10 -
    /// 100 - 5 = -115, then -115 - 50 - 5 = -170. The space counts after the last child too, so 10
    /// + 105 + 55 + 385 = 555; with a last child of 80 the sum is 255 and the panel keeps the
    /// viewport's size.
    /// </summary>
    [Theory]
    [InlineData(Direction.vert, 80, "center", "0,-10 0,-115 0,-170", 300, 400)]
    [InlineData(Direction.vert, 380, "left", "-150,-10 -150,-115 -150,-170", 300, 555)]
    [InlineData(Direction.hori, 380, "left", "10,0 115,0 170,0", 555, 400)]
    [InlineData(Direction.vertR, 80, "center", "10,0 115,0 170,0", 300, 400)]
    public void Children_line_up_and_the_panel_spans_them(Direction dir, float last, string alignment, string places, float width, float height)
    {
        var panel = AddPanel(dir, [100, 50, last], $"head: 10; space: 5; alignmentHorizontal: {alignment}");
        Assert.Equal((places, new Vector2(width, height)), (PlacesOfChildren(panel), panel.rectTransform.SizeDelta));
    }

    /// <summary>
    /// The factor is 0.8 for 100 pixels, which is 1 - 100 / 500 with the viewport's diagonal. At
    /// 500 that would be 0, but the expected factor there and at 800 is 0.4, so the damping has a
    /// floor.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(100, 80)]
    [InlineData(500, 200)]
    [InlineData(800, 320)]
    public void A_drag_is_damped_by_its_length(float way, float expected)
    {
        var panel = AddPanel(Direction.vert, [3000]);
        Pull(0, way);
        Client.Host.Step(5);
        Assert.Equal(expected, PlaceOf(panel).y, 2);
    }

    [Fact]
    public void It_coasts_by_the_whole_way_of_the_drag_until_it_is_pressed()
    {
        var panel = AddPanel(Direction.vert, [3000]);
        Pull(0, 100);
        // Holding still for 30 frames before letting go shows that the speed comes from the whole
        // way, not from the last movement.
        Client.Host.Step(30);
        Client.Host.Release();
        Client.Host.Step(2, 0.1);
        // The way of 100 is damped to 80; then two frames of 0.1 seconds add 20 and nine tenths of
        // that, 18.
        Assert.Equal(80 + 20 + 18, PlaceOf(panel).y, 2);
        Press();
        Release();
        Client.Host.Step(9);
        Assert.Equal(118, PlaceOf(panel).y, 2);
    }

    /// <summary>
    /// The far end is the content less the viewport: 600 - 400 = 200 for a column, -(600 - 300) =
    /// -300 for a row. Content of 100 is shorter than the viewport, so it rests at 0.
    /// </summary>
    [Theory]
    [InlineData(Direction.vert, 600, 0, -100, 0)]
    [InlineData(Direction.vert, 600, 0, 700, 200)]
    [InlineData(Direction.vert, 100, 0, 100, 0)]
    [InlineData(Direction.hori, 600, 100, 0, 0)]
    [InlineData(Direction.hori, 600, -500, 0, -300)]
    [InlineData(Direction.hori, 100, -100, 0, 0)]
    public void It_springs_back_to_its_ends_and_rests_there(Direction dir, float length, float x, float y, float expected)
    {
        var panel = AddPanel(dir, [length], "followerEnabled: true; followerIndex: 0; effect:;   * ../Mark");
        Pull(x, y);
        Release();
        Client.Host.Step(600);
        var rest = PlaceOf(panel);
        Assert.Equal(expected, rest.x + rest.y, 0.05f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Client.Host.Step(10);
        Assert.Equal((0, rest), (GC.GetAllocatedBytesForCurrentThread() - before, PlaceOf(panel)));
    }

    [Fact]
    public void It_drifts_by_itself()
    {
        var panel = AddPanel(Direction.hori, [3000]);
        panel.acceleration = -4;
        Client.Host.Step(3, 0.1);
        Assert.Equal(-1 - 2 - 2.9f, PlaceOf(panel).x, 2);
    }

    [Fact]
    public void A_click_is_told_once_however_often_it_was_enabled_and_never_after_a_drag()
    {
        var panel = AddPanel(Direction.vert, [3000]);
        panel.OnClick = () => Tell("click");
        panel.GetComponent<UIEventListener>()!.unClickWhenMove = false;
        Pull(0, 50);
        Release();
        AssertTold("");

        // Switched off in the middle of a drag, it never hears of the end.
        Pull(0, -300);
        panel.SceneObject.SetActive(false);
        Release();
        panel.SceneObject.SetActive(true);
        Client.Host.Step(300);
        // The panel was off when the pointer was lifted, so its return to 0 shows that switching
        // it off ended the drag.
        Assert.Equal(0, PlaceOf(panel).y, 0.05f);
        Press();
        Release();
        // A second subscription made on enabling would tell "click click" here.
        AssertTold("click");
    }

    /// <summary>
    /// Pull leaves the pointer at -90 and the panel at -80. If the button comes back, the next 100
    /// pixels are damped as a way of their own and add another -80, held while the pointer stays
    /// down. Otherwise the drag is over and the panel springs back to 0.
    /// </summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, -160)]
    public void A_drag_ends_with_the_button_that_it_began_on_unless_that_comes_back(bool comesBack, float expected)
    {
        var panel = AddPanel(Direction.vert, [3000]);
        var button = Add<Image>(300, 3000, panel.Transform.GetChild(0)).SceneObject.AddComponent<UIEventListener>();
        Pull(0, -100);
        button.SceneObject.SetActive(false);
        button.SceneObject.SetActive(comesBack);
        DragTo(0, -190);
        Client.Host.Step(300);
        Assert.Equal(expected, PlaceOf(panel).y, 0.05f);
    }

    /// <summary>
    /// The way (-60, 80) is 100 long, so both parts are damped by 0.8, to -48 and 64. The column
    /// still gets its share when the row's viewport is stretched and the row stays put.
    /// </summary>
    [Theory]
    [InlineData("", -48, 64)]
    [InlineData("stretched", 0, 64)]
    [InlineData("deaf", -48, 0)]
    public void A_row_in_a_column_shares_the_drag_with_it(string kind, float rowX, float columnY)
    {
        var column = AddPanel(Direction.vert, [400, 3000], $"reactive: {kind != "deaf"}");
        var row = AddPanel(Direction.hori, [3000], parent: column.Transform.GetChild(0));
        if (kind == "stretched")
            (row.ParentRectTransform!.AnchorMin, row.ParentRectTransform.AnchorMax, row.ParentRectTransform.SizeDelta) = (default, Vector2.One, default);
        // Without the listener, which passes drags on too.
        row.GetComponent<UIEventListener>()!.Enabled = false;
        Pull(-60, 80);
        Assert.Equal((new Vector2(rowX, 0).ToString(), new Vector2(0, columnY).ToString()), (PlaceOf(row).ToString(), PlaceOf(column).ToString()));
    }

    [Fact]
    public void Followers_go_after_their_child()
    {
        var panel = AddPanel(Direction.vert, [100, 200, 900], "followerEnabled: true; followerOffset: -20");
        var mark = panel.Transform.Parent!.Find("Mark")!;
        Client.Host.Step();
        Assert.Equal((default, new Vector2(0.5f, 1)), (PlaceOf(mark), ((RectTransform)mark).AnchorMin));
        panel.followerIndex = 5;
        Client.Host.Step();
        // Index 5 is past the three children and is taken as the last, which starts at -(100 +
        // 200). With the offset the goal is -320, and one frame covers 0.35 of the way.
        Assert.Equal(-320 * 0.35f, PlaceOf(mark).y, 2);
        panel.ScollToEnd();
        Client.Host.Step(60);
        Assert.Equal(new(0, 800 - 320), PlaceOf(mark));

        Client.Log.Clear();
        EngineObject.DestroyImmediate(panel.Transform.GetChild(2).SceneObject);
        Client.Host.Step();
        Assert.Empty(Client.Log);
    }

    /// <summary>
    /// The glow is centred in a child 400 high, so its top edge lies 150 below the child's.
    /// Scrolled by 149 it is inside by one pixel; at 150 it touches the edge and is hidden.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(149, true)]
    [InlineData(150, false)]
    public void Effects_show_only_while_wholly_inside_wherever_the_viewport_went(float scrolled, bool shown)
    {
        var panel = AddPanel(Direction.vert, [400, 900]);
        var glow = Add<RectTransform>(100, 100, panel.Transform.GetChild(0));
        glow.SceneObject.SetActive(!shown);
        panel.effect = [null!, glow];
        panel.ParentRectTransform!.AnchoredPosition = new(300, 0);
        panel.SetContentAnchoredPosition(new(99, scrolled));
        Client.Host.Step();
        Assert.Equal(shown, glow.SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(Direction.vert, 0, 0, 60)]
    [InlineData(Direction.hori, 0, -60, 0)]
    [InlineData(Direction.vert, 400, 0, 0)]
    public void The_wheel_moves_it_along_while_the_pointer_is_over_it(Direction dir, float pointerX, float x, float y)
    {
        var panel = AddPanel(dir, [3000]);
        // No button is down, so this just moves the pointer: first onto the panel, so that a final
        // place of 400, beyond the half width of 150, makes it leave.
        DragTo(1, 0);
        DragTo(pointerX, 0);
        Client.Host.Scroll(-2);
        Client.Host.Step(9);
        Assert.Equal(new Vector2(x, y).ToString(), PlaceOf(panel).ToString());
    }

    [Fact]
    public void A_scroll_rectangle_is_pinned_to_its_controller_which_a_clip_can_drive()
    {
        var list = AddTree("""
            - List
              size: 300, 400
              Image
              ScrollRect
                content: ./Content
              UIScrollController
                vertical: true
                verticalValue: 0.25
                horizontalValue: 1
              - Content
                size: 900, 2000
            """).GetComponent<ScrollRect>()!;
        Client.Host.Step();
        Pull(0, 100);
        Client.Host.Step();
        // The drag can't move y from the controller's 0.25. The template switches on vertical
        // alone, so horizontalValue has no effect and x stays at the middle.
        Assert.Equal("(0.50, 0.25)", list.NormalizedPosition.ToString());

        var player = list.SceneObject.AddComponent<Animation>();
        player.AddClip(new("UIScrollController.verticalValue: 0:0.25, 0.1:0.75"), "up");
        player.Play("up");
        Client.Host.Step(9);
        Assert.Equal(0.75f, list.VerticalNormalizedPosition, 3);
    }
}
