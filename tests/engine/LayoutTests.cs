/*
 * Checks where layout groups, fitters and layout elements put their rectangles. A test builds a
 * small tree under the canvas, runs the layout by a frame step or at once through LayoutRebuilder,
 * and compares the corners and widths that Places writes out as text. Other tests count
 * measurements, compare remembered results with a forced layout after random changes, and check
 * that a layout which keeps marking itself comes to an end.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>Marks itself again each time that it is arranged.</summary>
public class Restless : ScriptComponent, ILayoutController
{
    public int Count;
    public void SetLayoutHorizontal() => Count++;
    public void SetLayoutVertical() => LayoutRebuilder.MarkLayoutForRebuild((RectTransform)Transform);
}

public class LayoutTests : CanvasWorld
{
    private LayoutElement Element(Transform parent, float min, float preferred, float flexible = -1)
    {
        // No expected result contains the starting size of 7 by 7, so an element that the layout
        // has missed shows up in the comparison.
        var element = Add<LayoutElement>("element", default, new(7, 7), parent);
        (element.MinWidth, element.PreferredWidth, element.FlexibleWidth) = (min, preferred, flexible);
        element.PreferredHeight = 20;
        return element;
    }

    private static string Places(Component group) => string.Join(" ", Enumerable.Range(0, group.Transform.ChildCount).Select(i =>
    {
        var rect = (RectTransform)group.Transform.GetChild(i);
        // The child's lower left corner, measured from the group's lower left corner with y
        // upwards: in a group 600 high, a first row 200 high stands at 400.
        var corner = (Vector2)rect.LocalPosition + rect.Rect.Position - ((RectTransform)group.Transform).Rect.Position;
        return $"{corner.x:0.#},{corner.y:0.#},{rect.Rect.width:0.#}";
    }));

    [Theory]
    [InlineData(200, "10,5,60 80,5,110")]
    [InlineData(120, "10,5,40 60,5,50")]
    [InlineData(94, "10,5,27 47,5,37")]
    public void A_row_shares_its_room(float width, string places)
    {
        // Padding and spacing take 30 of the width. At 200, the 170 left cover the preferred 60
        // and 50, and the other 60 go to the flexible second element. At 120, the 90 left are just
        // the preferred 40 and 50. At 94, the 64 left exceed the minimum of 50 by 14 of the 40
        // wanted, so each gets 35% of its way from minimum to preferred: 27 and 37.
        var row = Add<HorizontalLayoutGroup>("row", new(width, 30));
        (row.Padding, row.Spacing) = (new(10, 10, 5, 5), 10);
        Element(row.Transform, 20, width == 200 ? 60 : 40);
        Element(row.Transform, 30, 50, 1);
        Host.Step();
        Assert.Equal(places, Places(row));
    }

    [Fact]
    public void A_column_grows_with_its_texts_within_one_frame()
    {
        var column = Add<VerticalLayoutGroup>("column", new(200, 10));
        column.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        var text = Add<Text>("text", default, new(1, 1), column.Transform);
        text.Content = "精灵";
        Add<Text>("more", default, new(1, 1), column.Transform).Content = "x";
        Host.Step();
        var height = column.RectTransform.Rect.height;
        text.Content = "精灵的家园精灵的家园";
        Host.Step();
        Assert.Equal(text.PreferredHeight, text.RectTransform.Rect.height);
        Assert.True(column.RectTransform.Rect.height > height + 40);

        height = text.RectTransform.Rect.height;
        // Narrowing the column breaks the text into more lines, so the heights have to be measured
        // after the new widths are set, within the same frame.
        column.RectTransform.SetSizeWithCurrentAnchors(Axis.Horizontal, 100);
        Host.Step();
        Assert.True(text.RectTransform.Rect.height > height + 40);
    }

    [Fact]
    public void A_row_grows_with_the_sprite_of_its_image()
    {
        var row = Add<HorizontalLayoutGroup>("row", new(200, 10));
        FitHeight(row);
        var image = Add<Image>("image", default, default, row.Transform);
        foreach (var side in (int[])[20, 60])
        {
            // The second round replaces a sprite that is already laid out, so the change itself
            // must bring about a new layout.
            image.Sprite = new(new Texture(side, side), new(0, 0, side, side), default);
            Host.Step();
            Assert.Equal((side, $"0,0,{side}"), (row.RectTransform.Rect.height, Places(row)));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_forced_layout_is_right_at_once(bool childrenFitThemselves)
    {
        var column = Add<VerticalLayoutGroup>("column", new(200, 100));
        // When the children fit themselves, the column only adds up heights that it does not set,
        // so the fitters below must have run before the column is measured.
        column.ChildControlHeight = !childrenFitThemselves;
        FitHeight(column);
        for (var i = 0; i < 3; i++)
        {
            var element = Element(column.Transform, 0, 50);
            element.PreferredHeight = 200;
            if (childrenFitThemselves)
                FitHeight(element);
        }
        LayoutRebuilder.ForceRebuildLayoutImmediate(column.RectTransform);
        Assert.Equal((600, "0,400,50 0,200,50 0,0,50"), (column.RectTransform.Rect.height, Places(column)));
    }

    [Fact]
    public void A_forced_layout_reaches_below_an_object_without_a_rectangle()
    {
        var (outer, plain) = (Add<RectTransform>("outer", default), new SceneObject("plain").Transform);
        // The plain transform between the two has no rectangle and no layout of its own, yet the
        // search for fitters has to go on through it to reach the element.
        plain.SetParent(outer);
        var element = Element(plain, 0, 50);
        FitHeight(element);
        LayoutRebuilder.ForceRebuildLayoutImmediate(outer);
        Assert.Equal(20, ((RectTransform)element.Transform).Rect.height);
    }

    [Theory]
    [InlineData("narrow", "-25,80,150")]
    [InlineData("low", "0,-5,100")]
    [InlineData("expanding", "75,80,150")]
    [InlineData("grid", "-25,40,150")]
    public void A_fitter_wins_over_the_group_around_it_and_both_rest(string kind, string place)
    {
        // The group places the element first, then the fitter resizes it about its middle. A slot
        // 100 wide with 150 in it starts at -25, one 300 wide at 75; 20 in a height of 10 starts
        // at -5, and in a grid cell 100 high at 40.
        var size = new Vector2(kind == "expanding" ? 300 : 100, kind == "low" ? 10 : 100);
        LayoutGroup group = kind == "grid" ? Add<GridLayoutGroup>(kind, size) : Add<VerticalLayoutGroup>(kind, size);
        (group as VerticalLayoutGroup)?.ChildForceExpandWidth = kind == "expanding";
        var element = Element(group.Transform, 0, 150);
        FitHeight(element);
        if (kind != "low")
            element.GetComponent<ContentSizeFitter>()!.HorizontalFit = ContentSizeFitter.FitMode.PreferredSize;
        Host.Step();
        Assert.Equal(place, Places(group));
        // Group and fitter disagree about the size, so they could go on marking each other;
        // nothing may be queued once the frame is over.
        Assert.Equal((LayoutStep.Done, false), (group.RectTransform.Layout.Next, group.RectTransform.Layout.IsQueued));
    }

    private static void FitHeight(Component beside) => beside.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;

    private class CountingText : Text
    {
        public override float PreferredHeight
        {
            get
            {
                // Records each reading of the height by the text's name, which lets a test tell
                // from the steps what was measured and how often.
                Steps.Add(Name);
                return base.PreferredHeight;
            }
        }
    }

    [Fact]
    public void Only_what_has_changed_is_measured_again()
    {
        var column = Add<VerticalLayoutGroup>("column", new(200, 10));
        FitHeight(column);
        var texts = "abc".Select(name => Add<CountingText>($"{name}", default, default, column.Transform)).ToArray();
        Host.Step(2);
        // One reading each over two frames: the second frame must do with what the first has found
        // out.
        Assert.Equal("a b c", TakeSteps());
        texts[1].Content = "精灵的家园精灵的家园";
        Host.Step(2);
        Assert.Equal("b", TakeSteps());
    }

    /// <summary>What is remembered between frames must never show.</summary>
    [Fact]
    public void After_any_changes_a_frame_leaves_nothing_for_a_forced_layout_to_do()
    {
        // The fixed seed repeats the same changes on each run, so a failure can be reproduced.
        var random = new Random(11);
        var root = Add<VerticalLayoutGroup>("root", new(600, 10));
        FitHeight(root);
        List<HorizontalOrVerticalLayoutGroup> groups = [root];
        List<Text> texts = [Add<Text>("text", default, default, root.Transform)];
        Transform Panel(Transform parent) => Add<LayoutElement>("panel", default, default, parent).Transform;
        T Any<T>(List<T> all) => all[random.Next(all.Count)];
        Action[] changes =
        [
            () => groups.Add(Add<VerticalLayoutGroup>("column", default, new(90, 90), Any(groups).Transform)),
            () => groups.Add(Add<HorizontalLayoutGroup>("row", default, new(90, 90), Any(groups).Transform)),
            () =>
            {
                // The stretched group takes its size from a panel that another group arranges, so
                // it is resized without being a direct child of that group.
                groups.Add(Add<VerticalLayoutGroup>("stretched", default, default, Panel(Any(groups).Transform)));
                (groups[^1].RectTransform.AnchorMin, groups[^1].RectTransform.AnchorMax) = (Vector2.Zero, Vector2.One);
            },
            () => texts.Add(Add<Text>("text", default, default, Any(groups).Transform)),
            () => Any(texts).Content = new('精', random.Next(12)),
            () => Any(texts).Transform.SetParent(Any(groups).Transform, false),
            () => Any(texts).Transform.SetAsFirstSibling(),
            () => Any(texts).SceneObject.SetActive(random.Next(3) > 0),
            () => Any(groups).SceneObject.SetActive(random.Next(9) > 0),
            () => Any(groups).Enabled = random.Next(5) > 0,
            () => Any(groups).ChildControlHeight = random.Next(3) > 0,
            () => Any(groups).ChildForceExpandWidth = random.Next(2) > 0,
            () => root.RectTransform.SetSizeWithCurrentAnchors(Axis.Horizontal, random.Next(200, 900)),
        ];
        for (var frame = 0; frame < 300; frame++)
        {
            for (var i = 0; i < 3; i++)
                changes[random.Next(changes.Length)]();
            // The root is among the groups that a change may switch off, and without it the frame
            // would have nothing to lay out.
            root.SceneObject.SetActive(true);
            Host.Step();
            // ToArray fixes the places now; a lazy query would be read only after the forced
            // layout and would compare that layout with itself.
            var before = groups.Select(Places).ToArray();
            LayoutRebuilder.ForceRebuildLayoutImmediate(root.RectTransform);
            Assert.Equal(before, groups.Select(Places));
        }
    }

    [Fact]
    public void A_grid_fills_its_rows_from_the_top()
    {
        // Two cells and a gap need 90 of the 100 in width, a third would need 140 and goes to the
        // next row, whose bottom is at 100 - 20 - 5 - 20 = 55.
        var grid = Add<GridLayoutGroup>("grid", new(100, 100));
        (grid.CellSize, grid.Spacing) = (new(40, 20), new(10, 5));
        for (var i = 0; i < 3; i++)
            Element(grid.Transform, 0, 0);
        Host.Step();
        Assert.Equal("0,80,40 50,80,40 0,55,40", Places(grid));
    }

    [Fact]
    public void The_highest_priority_answers_and_marking_inside_a_pass_ends()
    {
        var rect = (RectTransform)Element(Canvas.Transform, 10, 30).Transform;
        var strong = rect.SceneObject.AddComponent<LayoutElement>();
        (strong.LayoutPriority, strong.PreferredWidth) = (2, 20);
        // The stronger element sets no minimum, so that answer still comes from the weaker one.
        Assert.Equal((20, 10), (LayoutUtility.GetPreferredWidth(rect), LayoutUtility.GetMinWidth(rect)));

        var restless = rect.SceneObject.AddComponent<Restless>();
        LayoutRebuilder.MarkLayoutForRebuild(rect);
        Assert.Contains("\"element\"", Assert.Single(Logged(() => Host.Step(3))));
        // At least one pass in each of the three frames, but a bounded number of them, although
        // each pass asks for another; the single message must name the object.
        Assert.InRange(restless.Count, 3, 30);
    }
}
