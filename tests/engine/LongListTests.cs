/*
 * Checks scrolling views that keep items only for the entries in or near sight. View builds a view
 * with a template, Provider hands out items and notes each index asked for, and Seen writes the
 * places of the visible items as text from the view's upper left corner. Tests scroll by call, by
 * property or by a simulated finger with Drag and then LetGo, and compare the places, the indexes
 * asked for and the number of items kept.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class LongListTests : CanvasWorld
{
    /// <summary>
    /// The indexes in the order in which the provider was asked; tests clear it to look at a single
    /// stretch of scrolling.
    /// </summary>
    private readonly List<int> asked = [];

    /// <summary>A view of 300 by 400 in the middle of the screen, with a template of 100 by 100.</summary>
    private T View<T>() where T : ScrollRect
    {
        // ScrollRect is all that T promises, so AddTemplate is looked up on the real type at run
        // time and the compiler does not check the call.
        var view = Add<Image>("view", new(300, 400)).SceneObject.AddComponent<T>();
        ((dynamic)view).AddTemplate(Add<Image>("Row", default, new(100, 100), view.Transform).SceneObject);
        return view;
    }

    private Func<int, T?> Provider<T>(RecyclingView<T> view, Func<int, float>? height = null) where T : RecycledItem => index =>
    {
        asked.Add(index);
        var item = view.Take();
        if (height is not null)
            item.RectTransform.SetSizeWithCurrentAnchors(Axis.Vertical, height(index));
        return item;
    };

    /// <summary>
    /// Heights of 50, 125 and 200 in turn, so that no place can be had by multiplying an index.
    /// </summary>
    private static float Uneven(int index) => 50 + index % 3 * 75;

    /// <summary>From the view's upper left corner, with y downwards.</summary>
    private static Rect PlaceOf(RecycledItem? item)
    {
        var rect = item!.RectTransform.Rect;
        var corner = item.Transform.TransformPoint(new(rect.x, rect.YMax));
        // The view's middle is at 540, 960, so its left edge is at 540 - 150 = 390 and its top at
        // 960 + 200 = 1160.
        return new(corner.x - 390, 1160 - corner.y, rect.width, rect.height);
    }

    /// <summary>Every item that is switched on, as "index:left,top".</summary>
    private static string Seen(ScrollRect view) => string.Join(" ", view.GetComponentsInChildren<RecycledItem>().OrderBy(item => item.Index)
        .Select(item => $"{item.Index}:{PlaceOf(item).x + 0f:0.##},{PlaceOf(item).y + 0f:0.##}"));

    private void Drag(float by, int frames, Action? each = null)
    {
        Host.MovePointer(new(540, 960));
        Host.Press();
        Host.Step();
        // The first move is 10 units in the direction of the drag, whatever the step. The callback
        // is skipped for that frame, so it sees only frames in which the pointer has moved by the
        // full step. The pointer is still down at the end.
        var y = 960 + 10f * MathF.Sign(by);
        for (var i = 0; i <= frames; i++)
        {
            Host.MovePointer(new(540, y + i * by));
            Host.Step();
            if (i > 0)
                each?.Invoke();
        }
    }

    private void LetGo()
    {
        // Resting the pointer lets the speed of the drag die down before the release; the frames
        // after it let the view settle.
        Host.Step(60);
        Host.Release();
        Host.Step(90);
    }

    [Fact]
    public void Only_the_rows_in_view_exist_wherever_a_list_is_sent()
    {
        var list = View<ListView>();
        (list.Spacing, list.Padding) = (10, new(5, 5, 20, 30));
        list.Init(1_000_000, Provider(list, Uneven));
        // Row 1 starts at 20 + 50 + 10 = 80 and row 2 at 80 + 125 + 10 = 215. No frame has run
        // yet: Init fills the view at once.
        Assert.Equal("0:5,20 1:5,80 2:5,215", Seen(list));
        Assert.Equal(290, PlaceOf(list.GetItem(1)).width);
        list.ScrollTo(900_000, inset: 30.25f);
        // Row 899999 is 200 high, so it starts at 30.25 - 10 - 200 = -179.75 and is still partly
        // in view.
        Assert.Equal("899999:5,-179.75 900000:5,30.25 900001:5,90.25 900002:5,225.25", Seen(list));
        list.VerticalNormalizedPosition = 0;
        Host.Step(5);
        // The last row is 50 high and ends above the bottom padding, at 400 - 30 - 50 = 320.
        Assert.Equal("999997:5,-25 999998:5,110 999999:5,320", Seen(list));
        list.Count = 5;
        Assert.Equal("2:5,-25 3:5,185 4:5,245", Seen(list));
        list.Count = 0;
        Assert.Equal("", Seen(list));
        // The items are switched off and kept for reuse, and a jump across a million rows has made
        // only a handful.
        Assert.InRange(list.Content!.ChildCount, 4, 7);
    }

    [Theory]
    [InlineData(-37.25f)]
    [InlineData(37.25f)]
    public void Rows_stay_under_the_finger_while_unknown_ones_come_in(float step)
    {
        var list = View<ListView>();
        // The estimate of 30 is far below the real heights, so each row that comes in corrects the
        // length, and that must not shift the rows in sight.
        list.Init(1_000_000, Provider(list, Uneven), new() { Margin = 60, EstimatedLength = 30 });
        list.ScrollTo(900_000);
        asked.Clear();
        var (held, top) = (900_001, PlaceOf(list.GetItem(900_001)).y);
        Drag(step, 300, () =>
        {
            Assert.Equal(top - step, PlaceOf(list.GetItem(held)).y, 0.01f);
            // The next frame follows the row now in the middle, as the old one will leave the
            // view. Row edges lie on quarters of a unit, so 200.1 falls inside exactly one row.
            var middle = list.GetComponentsInChildren<ListItem>().Single(item => PlaceOf(item).Contains(new(1, 200.1f)));
            (held, top) = (middle.Index, PlaceOf(middle).y);
        });
        // Dragging one way must not ask for any row twice.
        Assert.Equal(asked.Distinct(), asked);
        Assert.Equal(step * 60, list.Velocity.y, 5f);
    }

    [Fact]
    public void A_row_is_refreshed_in_place_and_its_neighbours_follow_its_text_within_the_frame()
    {
        var list = Add<ListView>("view", new(300, 400));
        var template = Add<Text>("Line", default, new(10, 10), list.Transform);
        template.SceneObject.AddComponent<ContentSizeFitter>().VerticalFit = ContentSizeFitter.FitMode.PreferredSize;
        list.AddTemplate(template.SceneObject);
        string[] lines = ["精灵", "家园"];
        list.Init(2, index =>
        {
            var item = list.Take("Line");
            (item.GetComponent<Text>()!.Content, item.ExtraSpacing) = (lines[index], 7);
            return item;
        });
        var (first, text) = (list.GetItem(0)!, list.GetItem(0)!.GetComponent<Text>()!);
        var oneLine = text.PreferredHeight;
        Assert.True(first.IsNew);

        lines[0] = "精灵的家园精灵的家园";
        list.Refresh(0);
        Assert.Equal((first, false), (list.GetItem(0), first.IsNew));
        // The longer text takes two lines, and the 7 of extra spacing come on top.
        Assert.InRange(PlaceOf(list.GetItem(1)).y, 2 * oneLine + 7, 2 * oneLine + 9);
        text.Content = "精灵";
        Host.Step();
        Assert.Equal(oneLine + 7, PlaceOf(list.GetItem(1)).y);
    }

    [Fact]
    public void A_provider_may_fail_or_change_the_count_and_a_hidden_list_catches_up()
    {
        var list = View<ListView>();
        var provide = Provider(list);
        list.Init(3, index =>
        {
            var item = provide(index);
            if (index == 2 && list.Count == 3)
                list.Count = 50;
            return index == 1 ? throw new InvalidOperationException() : item;
        });
        Host.Step();
        asked.Clear();
        Host.Step(3);
        // The row whose provider threw keeps its room of 100 but shows nothing, and it is not
        // asked for again in each frame. Row 3 is there because the count was raised in the middle
        // of filling.
        Assert.Equal(("0:0,0 2:0,200 3:0,300", 0), (Seen(list), asked.Count));

        list.SceneObject.SetActive(false);
        list.Count = 80;
        list.ScrollTo(70);
        list.SceneObject.SetActive(true);
        Host.Step();
        // Nothing was asked for while the list was hidden; afterwards it goes straight to row 70
        // without a detour through the old place.
        Assert.Equal([70, 71, 72, 73], asked);
    }

    [Theory]
    [InlineData(Axis.Vertical, "4:0,0 5:140,0 6:0,200 7:140,200", "6:0,0 7:140,0 8:280,0 9:0,200")]
    [InlineData(Axis.Horizontal, "4:0,0 5:0,190 6:150,0 7:150,190", "4:0,0 5:0,190 6:150,0 7:150,190 8:300,0 9:300,190")]
    public void A_grid_has_as_many_cells_in_a_line_as_fit(Axis direction, string seen, string whenWider)
    {
        var grid = View<GridView>();
        (grid.Direction, grid.Spacing, grid.Cells) = (direction, 20, new() { Size = new(130, 180), Gap = 10 });
        grid.Init(10, Provider(grid));
        grid.ScrollTo(5);
        Assert.Equal(seen, Seen(grid));
        Assert.Equal(direction == Axis.Vertical ? (3, 0) : (0, 3), (grid.GetItem(6)!.Row, grid.GetItem(6)!.Column));

        // Moving the middle by half of the growth, 65 to the right and 10 up, keeps the upper left
        // corner where PlaceOf expects it. Three cells now need 410 of the 430 in width, while the
        // height of 380 still holds two.
        var rect = (RectTransform)grid.Transform;
        (rect.SizeDelta, rect.AnchoredPosition) = (new(430, 380), new(65, 10));
        Host.Step(90);
        Assert.Equal(whenWider, Seen(grid));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_staggered_grid_puts_each_item_in_the_shortest_lane_however_it_gets_there(bool lengthsAreTold)
    {
        var grid = View<StaggeredGrid>();
        grid.Init(3000, Provider(grid, lengthsAreTold ? null : Uneven), new() { Padding1 = 10, Padding2 = 30, ColumnOrRowCount = 2, ItemWidthOrHeight = 120 },
            new() { LengthOf = lengthsAreTold ? Uneven : null });
        // Item 2 goes below item 0, as 50 is less than 125; items 3 and 4 go to the second lane at
        // 125 and 175, as the first now reaches 250. The lanes start at 10 and 150: 300 less the
        // paddings and two lanes leaves a gap of 20.
        const string beginning = "0:10,0 1:150,0 2:10,50 3:150,125 4:150,175 5:10,250 6:150,300 7:150,350";
        Assert.Equal(beginning, Seen(grid));

        grid.ScrollTo(2000);
        Assert.Equal(new Vector2(120, 0), new(PlaceOf(grid.GetItem(2000)).width, PlaceOf(grid.GetItem(2000)).y));
        // With lengths told, the way to item 2000 can be computed; otherwise the items before it
        // have to be made to learn their heights.
        Assert.Equal(lengthsAreTold, asked.Count < 30);
        grid.VerticalNormalizedPosition = 0;
        Assert.Equal(400, PlaceOf(grid.GetItem(2999)).YMax);
        Assert.InRange(grid.Content!.ChildCount, 8, 12);

        grid.Count = 8;
        Assert.Equal(400, PlaceOf(grid.GetItem(7)).YMax);
        grid.ScrollTo(0);
        Assert.Equal(beginning, Seen(grid));
    }

    [Fact]
    public void A_list_that_is_pulled_far_enough_stays_open_until_it_has_loaded()
    {
        var list = View<PullList>();
        var (states, loads) = (new List<PullState>(), 0);
        list.Head.Indicator = Add<Image>("head", default, new(300, 60), list.Transform).RectTransform;
        list.Head.StateChanged += states.Add;
        list.Head.Pulled += () => loads++;
        list.Init(2, Provider(list));
        Drag(-20, 3);
        LetGo();
        Assert.Equal([PullState.Pulling, PullState.Idle], states);

        states.Clear();
        for (var i = 0; i < 2; i++)
        {
            Drag(-50, 8);
            LetGo();
        }
        // The second pull comes while the first is still loading, so it must not load again.
        Assert.Equal((1, "0:0,100 1:0,200"), (loads, Seen(list)));
        // The indicator is 60 high and its middle is 70 below the top, so it ends at 100, right
        // above the first row.
        Assert.Equal(1160 - 70, list.Head.Indicator.Position.y, 0.01f);
        list.Head.Finish();
        Host.Step(90);
        Assert.Equal("0:0,0 1:0,100", Seen(list));
        Assert.Equal([PullState.Pulling, PullState.Ready, PullState.Loading, PullState.Idle], states);
        Assert.False(list.Head.Indicator.SceneObject.ActiveSelf);

        // Nobody listens at the tail.
        Drag(50, 8);
        LetGo();
        Assert.Equal("0:0,0 1:0,100", Seen(list));
    }

    [Fact]
    public void What_is_loaded_at_the_tail_takes_the_place_of_the_gap()
    {
        var grid = View<PullGrid>();
        grid.Cells = new() { Size = new(100, 200), PerLine = 1 };
        grid.Tail.Pulled += () => asked.Add(-1);
        grid.Init(2, Provider(grid));
        Drag(50, 8);
        LetGo();
        Assert.Equal([0, 1, -1], asked);
        // The count grows before Finish, so the new row fills the gap of 100 and the old rows stay
        // where they are.
        grid.Count = 4;
        grid.Tail.Finish();
        Host.Step(30);
        Assert.Equal("0:0,-100 1:0,100 2:0,300", Seen(grid));
    }

    [Fact]
    public void A_copy_of_a_list_shows_only_its_own_entries()
    {
        var list = View<ListView>();
        list.Init(100, Provider(list));

        var copy = EngineObject.Instantiate(list, Canvas.Transform);
        copy.Init(2, Provider(copy));

        // The items made for the first list were copied along with it and must not show up among
        // the copy's two.
        Assert.Equal("0:0,0 1:0,100", Seen(copy));
    }

    [Fact]
    public void A_row_whose_height_is_no_number_takes_no_room()
    {
        var list = View<ListView>();
        list.Init(2, Provider(list));

        list.GetItem(0)!.RectTransform.SizeDelta = new(300, float.NaN);

        // Row 1 moves up from 100 to 1: the broken height counts as a single unit and does not
        // spread to the places after it.
        Assert.Equal("0:0,0 1:0,1", Seen(list));
    }

    [Fact]
    public void A_provider_may_destroy_its_list()
    {
        var list = View<ListView>();
        list.Init(100, index =>
        {
            if (index == 9)
                EngineObject.DestroyImmediate(list.SceneObject);
            // Once the list is gone there is nothing to take an item from, so the provider answers
            // with null, and the filling under way has to cope with both.
            return list ? list.Take() : null;
        });
        list.Content!.AnchoredPosition = new(0, 700);

        Assert.Empty(Logged(() => Host.Step()));
        Assert.False(list);
    }
}
