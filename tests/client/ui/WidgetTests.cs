/*
 * Checks the widgets of the UI kit: texts, progress bars, sliders, size fitters, number frames and
 * masks. Widgets are created through Add, whose callback fills in fields before the widget is
 * used, or through AddTree and a prefab. The tests then set values, let a frame pass where the
 * widget does its layout in its update, and compare sizes, positions and texts. Tests of
 * translated texts set the static ConstMgr.Language first and set it back at the end.
 */
using Orlith;
using Vexa;
using Vexa.UI;
using XKit;
using XKit.UI;
using Xunit;

namespace Tests;

public class WidgetTests(RunningClient client) : ScreenTest(client)
{
    /// <summary>
    /// A stored text is replaced when it begins with two backquotes and a seven-digit id; what
    /// follows the id is dropped. A letter among the digits, too few digits or needTranslate being
    /// false leaves the text as it is.
    /// </summary>
    [Theory]
    [InlineData("``9000072预览", true, "你好")]
    [InlineData("``9000072", true, "你好")]
    [InlineData("``9000072", false, "``9000072")]
    [InlineData("``900007a", true, "``900007a")]
    [InlineData("``90", true, "``90")]
    public void A_text_finds_its_own_words(string stored, bool translates, string shown)
    {
        ConstMgr.Language = "zh";
        // The tables are loaded after the language is set, and before the text is added that looks
        // itself up in them.
        OtherModule.Ins.LoadText();
        Assert.Equal(shown, Add<UIText>(t => (t.Content, t.needTranslate) = (stored, translates)).Content);
        ConstMgr.Language = "";
    }

    [Fact]
    public void A_rich_text_takes_whatever_stands_there_for_an_id()
    {
        ConstMgr.Language = "zh";
        OtherModule.Ins.LoadText();
        Assert.Equal("你好", Add<UITextMesh>(t => t.Content = "``9000072").Content);
        // Where UIText leaves a malformed id alone, UITextMesh shows the text of id 0.
        Assert.Equal(XT.GetStrExtracter(0), Add<UITextMesh>(t => t.Content = "``900007a").Content);
        ConstMgr.Language = "";
    }

    [Fact]
    public void A_text_types_itself_and_one_that_is_gone_stops()
    {
        var text = Add<UIDynamicText>(300, 100);
        // Drives the scheduler by hand, so that one tick is exactly the 0.1 seconds one letter
        // takes.
        void Tick() => ScheduleUtil.Default.Update(0.1f);
        text.SetDynamicText("abc", 0.1f);
        // The old content goes at once; the first letter, which is set larger than the rest, waits
        // for the first tick.
        Assert.Equal("", text.Content);
        Tick();
        Assert.Equal("<size=70>a</size>", text.Content);
        Tick();
        Assert.Equal("<size=70>a</size>b", text.Content);
        Tick();
        Assert.Equal(("<size=70>a</size>bc", ""), (text.Content, text.DynamicText));

        text.SetDynamicText("xyz", 0.1f);
        Tick();
        // Counted while the text is still typing, so its timer is included. The timer is not
        // removed with the object but finds it gone at the next tick and ends itself.
        var timers = ScheduleUtil.Default.scheduleList.Count;
        EngineObject.DestroyImmediate(text.SceneObject);
        Tick();
        Assert.Equal(timers - 1, ScheduleUtil.Default.scheduleList.Count);
    }

    [Fact]
    public void A_decoration_rides_on_the_edge_of_the_bar()
    {
        // The bar is not handed its parts: it finds them by the names "progress" and "decoration".
        UIProgress AddBar(FillMethod method) => Add<UIProgress>(bar =>
        {
            var filled = Add<Image>(200, 20, bar.Transform, "progress");
            (filled.Type, filled.FillMethod, filled.FillOrigin) = (ImageType.Filled, method, 2);
            filled.RectTransform.AnchoredPosition = new(5, 3);
            Add<Image>(10, 10, bar.Transform, "decoration");
        });
        var straight = AddBar(FillMethod.Horizontal);
        Assert.Equal(new Vector3(5, 3), straight.decoration!.Transform.LocalPosition);
        // The percentage is limited to 1. The decoration then sits at the right end of the 200
        // wide image, whose centre is at 5: 5 + 100 = 105.
        straight.SetPercent(1.5f);
        Client.Host.Step();
        Assert.Equal((1, new Vector3(105, 3)), (straight.progressImage!.FillAmount, straight.decoration.Transform.LocalPosition));
        // The second tween takes over from the first, so the bar ends at 0.5 and isn't pulled back
        // to 0.
        straight.SetPercentUseTween(0);
        straight.SetPercentUseTween(0.5f);
        Client.Host.Step(40);
        Assert.Equal(0.5f, straight.m_currentPercent);

        var round = AddBar(FillMethod.Radial360);
        round.SetPercent(0.75f);
        Client.Host.Step();
        // At three quarters the edge of the circle points left, at a distance of 10, half the
        // image's height. The image's own position of (5, 3) isn't added here, unlike with the
        // straight bar.
        Assert.Equal(-10, round.decoration!.Transform.LocalPosition.x, 3);
        Assert.Equal(0, round.decoration.Transform.LocalPosition.y, 3);
    }

    [Fact]
    public void A_slider_counts_whole_numbers_that_floats_can_not_and_tells_each_once()
    {
        // This is 2^53 + 1, the first whole number a double can't represent, so a value that
        // passes through floating point on its way would come out changed.
        const long big = 9_007_199_254_740_993;
        var add = Add<UIEventListener>(10, 10);
        var slider = Add<UISlider>(s => (s.slider, s.btnAdd) = (Add<Slider>(100, 10), add));
        slider.SetCallback(value => Tell(value.ToString()));
        void Plus() => add.OnPointerClick(new PointerEventData());
        slider.maxValue = 10;
        slider.value = 9;
        slider.value = 9;
        Plus();
        Plus();
        // Setting the same value again tells it again, and so does a button step that is held at
        // the maximum of 10.
        AssertTold("9 9 10 10");

        slider.maxValue = big;
        slider.value = big - 2;
        // One step is far too small to move the inner slider at this size, so the widget has to
        // keep the exact number itself.
        Plus();
        AssertTold($"{big - 2} {big - 1}");
        // The mark of the button step is gone, though the toolkit's slider didn't move with it.
        slider.slider.Value = 100;
        // The inner slider's end stands for the exact maximum, not for its rounded floating-point
        // value.
        slider.slider.Value = slider.slider.MaxValue;
        AssertTold($"100 {big}");
    }

    [Fact]
    public void A_slider_follows_a_drag_up_to_its_end()
    {
        var track = Add<Image>(400, 40).SceneObject.AddComponent<Slider>();
        track.HandleRect = Add<RectTransform>(20, 40, track.Transform);
        var slider = Add<UISlider>(s => s.slider = track);
        slider.maxValue = 8;
        slider.SetCallback(value => Tell(value.ToString()));
        // The track runs from -200 to 200. At -100 a quarter is passed, which is 2 of 8; at 100 it
        // is three quarters, so 6; and 300 lies beyond the end and counts as 8, however far the
        // pointer strays up or down.
        Press(-100);
        DragTo(100, 0);
        Assert.Equal(100, track.HandleRect.LocalPosition.x);
        DragTo(300, 200);
        Release();
        AssertTold("2 6 8");
    }

    [Fact]
    public void A_fitter_keeps_within_bounds_of_which_the_smallest_wins()
    {
        var fitter = Add<UISizeFitter>(f =>
        {
            (f.bHorizontal, f.HorizontalAdd, f.quoteRectTransform) = (true, 20, Add<RectTransform>(100, 100));
            f.minRectTransform = Add<RectTransform>(90, 90);
        });
        float Width()
        {
            Client.Host.Step();
            return ((RectTransform)fitter.Transform).Rect.width;
        }
        // The reference is 100 wide and 20 is added. A maximum of 95 cuts that down, but one of 80
        // falls below the minimum rectangle of 90, and the minimum wins.
        Assert.Equal(120, Width());
        fitter.HorizontalMax = 95;
        Assert.Equal(95, Width());
        fitter.HorizontalMax = 80;
        Assert.Equal(90, Width());
    }

    [Fact]
    public void The_snail_says_only_whole_percents_that_are_done()
    {
        var snail = EngineObject.Instantiate(Resources.Load<SceneObject>("prefabs/ui/snail_progress")!, Root).GetComponent<SnailWidget>()!;
        // Read before any progress is set, because the snail's position is compared with where it
        // started.
        var start = snail.tran_snail.LocalPosition.x;
        snail.SetSnailProgress(0.999f);
        // Percents are cut off, not rounded, so 100 can't appear before the work is done.
        Assert.Equal("99<size=24>%</size>", snail.text_progress.Content);
        snail.SetSnailProgress(0.25f);
        // A quarter of the 800 wide track is covered with mucus, the other 600 are grass, and the
        // snail has moved by the same 200.
        Assert.Equal((200, 600, start + 200), (snail.rectTran_mucus.Rect.width, snail.rectTran_grass.Rect.width, snail.tran_snail.LocalPosition.x));
    }

    [Fact]
    public void A_number_frame_grows_with_its_label()
    {
        var widget = Add<NumConWidget>(w =>
        {
            w.img = Add<UIImage>(80, 40);
            w.label = Add<UIText>(10, 40);
            w.labelSizeFilter = w.label.SceneObject.AddComponent<ContentSizeFitter>();
            w.labelSizeFilter.HorizontalFit = ContentSizeFitter.FitMode.PreferredSize;
        });
        widget.SetLabel("1");
        // The short label leaves the picture at its width of 80. A long one widens it to the
        // label's preferred width plus 20.
        Assert.Equal(80, widget.img!.RectTransform.Rect.width);
        widget.SetLabel("1234567890");
        Assert.Equal(widget.label!.PreferredWidth + 20, widget.img.RectTransform.Rect.width, 1);
        Assert.True(widget.label.PreferredWidth > 100);
    }

    [Fact]
    public void A_number_beside_a_picture_loses_the_picture_and_its_room_until_the_goal_is_reached()
    {
        var widget = Add<NumConWidget2>(w =>
            (w.reachTexture, w.img, w.label, w.frame) = (new Sprite(Texture.White, new(0, 0, 1, 1), default), Add<UIImage>(40, 40), Add<UIText>(100, 40), Add<RectTransform>(10, 40)));
        (float, Color32) Show(bool reach)
        {
            // The status comes first, because the frame is measured with or without the picture.
            // Reaching the goal brings it back and with it 40 of width, from 140 to 180.
            widget.SetReach(reach);
            widget.ReSetFrameSize();
            return (widget.frame!.Rect.width, widget.label!.Color);
        }
        Assert.Equal((140, new Color32(168, 82, 85, 255)), Show(false));
        Assert.Equal((180, new Color32(57, 146, 57, 255)), Show(true));
    }

    [Fact]
    public void A_bar_of_hit_points_changes_its_width_and_cuts_its_own_cover_into_units()
    {
        var bar = AddTree("""
            - Bar
              size: 400, 20
              UIProgressHp
                m_currentPercent: 0.25
                cover: ./cover
              - bg
                Image
              - progress
                Image
              - cover
                Image
            """).GetComponent<UIProgressHp>()!;
        // A quarter of 400. After the change below the bar is 300 wide and a quarter of that is
        // 75.
        Assert.Equal(100, bar.currentProgressWidth);
        bar.SetWidthPerc(1.5f);
        bar.progressScale = 2;
        Client.Host.Step();
        Assert.Equal((75, 300, 2), (bar.currentProgressWidth, bar.bgImage!.RectTransform.Rect.width, bar.progressImage!.Transform.LocalScale.x));

        // Puts in a material that stands for one shared with other bars. A count of 10 leaves it
        // in place, while 4 gives the cover a material of its own, so that the shared one keeps
        // its unit count of 0.
        var shared = bar.cover!.Material = new Material((Shader?)null);
        bar.SetCoverCount(10);
        Assert.Same(shared, bar.cover.Material);
        bar.SetCoverCount(4);
        Assert.Equal((4, 0), (bar.cover.Material.GetFloat("_UnitCount"), shared.GetFloat("_UnitCount")));
        // A count of 0 hides the cover, and the later 5 doesn't bring it back.
        bar.SetCoverCount(0);
        bar.SetCoverCount(5);
        Assert.False(bar.cover.SceneObject.ActiveSelf);
        AssertFramesAllocateNothing();
    }

    [Fact]
    public void A_mask_of_the_kit_lets_the_pointer_through_to_an_area_that_draws_nothing()
    {
        var area = Add<UINonDrawingGraphic>(400, 400, Add<UIMask>(100, 100).Transform, "area");
        Assert.Empty(MeshOf(area));
        // The point is 150 right of the centre: outside the mask, which reaches 50, but inside the
        // area, which reaches 200. The area is hit there although its mesh is empty.
        Assert.Equal("area", RayCastTool.GetCastObjFirst(new(540 + 150, 960))?.Name);
    }
}
