/*
 * Draws pictures and characters through the shared atlas and looks at the resulting pixels, to
 * check that limits on its space and memory never show on screen. AddIcon gives each number its
 * own plain colour, so a mixed-up or overwritten picture is noticed at once, and AddBlock adds a
 * green text that must survive whatever else competes for room. Show draws a frame and AssertSeen
 * reads a pixel, counted from the middle of the window with y upwards. Several tests draw further
 * frames, since room is given back only over time.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class AtlasTests : WindowWorld
{
    /// <summary>
    /// The casts wrap round: number 8 gives red 296 - 256 = 40, green 88, blue 247. Numbers 256
    /// apart share a colour, but neighbours in a list always differ in blue.
    /// </summary>
    private static Color32 ColorOf(int icon) => new((byte)(icon * 37), (byte)(icon * 11), (byte)(255 - icon), 255);

    private Image AddIcon(int number, int side, Vector2 place, Transform? parent = null)
    {
        // The icon covers 40 x 40 however large its picture is, so side sets the room taken in the
        // atlas and not the look.
        var icon = Add<Image>("icon", place, new(40, 40), parent);
        icon.Sprite = Paint(side, ColorOf(number));
        return icon;
    }

    private void AddBlock()
    {
        var text = Add<Text>("text", new(150, 290), new(40, 60));
        (text.Content, text.FontSize, text.Alignment, text.Color) = ("█", 40, TextAnchor.MiddleCenter, Color.Green);
    }

    [Fact]
    public void A_list_of_more_icons_than_fit_shows_each_as_it_is_and_wins_their_room_back()
    {
        var mask = Add<RectMask2D>("mask", new(200, 120));
        var content = Add<RectTransform>("content", default, default, mask.Transform);
        for (var i = 0; i < 300; i++)
            AddIcon(i, 256, new(i % 5 * 40 - 80, 40 - i / 5 * 40), content);
        AddBlock();
        var resting = new SceneObject("resting").AddComponent<Canvas>();
        AddIcon(100, 256, new(0, -200), resting.Transform);
        Show();
        // Of 300 icons, the mask shows three rows of five; with the resting one that makes 16
        // pictures of 256 x 256. The upper bound leaves room for margins and the text, but not for
        // icons out of sight.
        Assert.InRange(Assert.Single(Atlas.Pages).AreaTaken, 16 * 256 * 256, 17 * 264 * 264);

        // Moving the content up by 40 brings the next row to the top, so icon row * 5 + i stands
        // where icon i began. At row 57 the last icons, 285 to 299, are in view.
        for (var row = 0; row <= 57; row++)
        {
            content.AnchoredPosition = new(0, row * 40);
            Show();
            for (var i = 0; i < 15; i++)
                AssertSeen(ColorOf(row * 5 + i), i % 5 * 40 - 80, 40 - i / 5 * 40);
            AssertSeen(Color.Green, 150, 290);
            AssertSeen(ColorOf(100), 0, -200);
        }
        // Frames without scrolling give the atlas time to win back room from icons long gone; then
        // each batch must draw from an atlas page again.
        for (var frame = 0; frame < 35; frame++)
            Show();
        Assert.All(Canvas.DrawList.Batches, batch => Assert.IsType<AtlasPage>(batch.Texture));
        AssertSeen(ColorOf(299), 80, -40);
    }

    [Fact]
    public void More_in_sight_than_all_pages_hold_is_drawn_right_and_then_rests()
    {
        for (var i = 0; i < 45; i++)
            AddIcon(i, 512, new(i % 5 * 40 - 80, i / 5 * 40 - 160));
        AddBlock();
        // All 45 icons are in sight at once, so none can make way for another; the colours must be
        // right from the first frame on, not only once things have settled.
        for (var frame = 0; frame < 4; frame++)
        {
            Show();
            for (var i = 0; i < 45; i++)
                AssertSeen(ColorOf(i), i % 5 * 40 - 80, i / 5 * 40 - 160);
            AssertSeen(Color.Green, 150, 290);
        }
        // An unchanged version over 40 frames shows that the draw list is not rebuilt again and
        // again in a vain search for room.
        var version = Canvas.DrawList.Version;
        for (var frame = 0; frame < 40; frame++)
            Show();
        Assert.Equal((version, Atlas.MostPages), (Canvas.DrawList.Version, Atlas.Pages.Count));
    }

    [Fact]
    public void Huge_characters_are_made_only_in_sight_and_not_kept_for_ever()
    {
        AddBlock();
        var text = Add<Text>("huge", new(-100, -200), new(100, 100));
        text.Wraps = false;
        for (var round = 0; round < 60; round++)
        {
            // Each round brings 40 characters not used before, on one unwrapped line that runs far
            // out of the window.
            text.Content = "<size=512>" + string.Concat(Enumerable.Range(0x4e00 + round * 40, 40).Select(c => (char)c));
            Show();
            // The first round may take 2 MiB, which holds only if characters out of sight are not
            // made. Later rounds may keep some older ones, but stay below 36 MiB after 2400
            // characters.
            Assert.InRange(Glyphs.Bytes, 0, round == 0 ? 2 << 20 : 36 << 20);
            AssertSeen(Color.Green, 150, 290);
        }
    }

    [Fact]
    public void Huge_characters_on_one_spot_meet_a_ceiling_and_take_no_other_text_away()
    {
        var text = Add<Text>("marks", new(-100, -100), new(100, 700));
        (text.Wraps, text.Color) = (false, Color.Red);
        // These combining marks do not advance, so 200 shapes, two in each size from 512 down to
        // 413, lie on one spot and are all in sight. Leaving out what is not seen cannot help
        // here; only a ceiling can.
        text.Content = string.Concat(Enumerable.Range(413, 100).Reverse().Select(size => $"<size={size}>\u20dd\u20de"));
        AddBlock();
        for (var frame = 0; frame < 3; frame++)
        {
            Show();
            Assert.InRange(Glyphs.Bytes, 16 << 20, 32 << 20);
            AssertSeen(Color.Green, 150, 290);
        }
    }

    [Fact]
    public void Characters_too_large_for_the_atlas_come_back_after_all_were_thrown_away()
    {
        var text = Add<Text>("huge", new(600, 800));
        (text.Content, text.FontSize, text.Alignment) = ("█", 500, TextAnchor.MiddleCenter);
        Show();

        // The text itself is not touched, so drawing has to notice by itself that its characters
        // are gone and make them anew.
        Glyphs.Reset();
        Show();

        AssertSeen(Color.White, 0, 0);
    }

    [Fact]
    public void A_small_picture_shows_its_new_pixels_and_beyond_its_edge_no_neighbour()
    {
        var picture = AddIcon(1, 16, new(0, 100)).Sprite!.Texture;
        AddIcon(200, 16, new(100, 100));
        var wide = Add<RawImage>("wide", new(120, 40));
        (wide.Texture, wide.UvRect) = (picture, new(0, 0, 3, 1));
        Show();
        // The wide image runs from -60 to 60 and spans three picture widths, so x = 20 lies beyond
        // the first. It must show the picture's own colour, not that of icon 200.
        AssertSeen(ColorOf(1), 20, 0);

        picture.Pixels.AsSpan().Fill(255);
        // Writing into Pixels is followed by Changed, which announces the new content to whatever
        // holds a copy.
        picture.Changed();
        Show();
        AssertSeen(Color.White, 0, 100);
    }

    [Fact]
    public void A_text_in_the_world_stands_at_its_anchor()
    {
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Background) = (true, Height / 200f, Color.Blue);
        // Half the height is Height / 200 units, so one unit covers 100 pixels and the text at y =
        // 1 appears 100 pixels above the middle.
        camera.Transform.Position = new(0, 0, -10);
        var text = new SceneObject("sign").AddComponent<TextMesh>();
        (text.Text, text.FontSize, text.Color, text.Anchor) = ("█", 60, Color.Green, TextAnchor.MiddleLeft);
        text.Transform.Position = new(0, 1);
        Show();
        AssertSeen(Color.Green, 30, 100);
        AssertSeen(Color.Blue, -10, 100);
        AssertSeen(Color.Blue, 70, 100);
    }

    [Fact]
    public void Shrunk_pictures_are_smooth_and_take_nothing_from_neighbours_or_invisible_pixels()
    {
        // Each screen pixel covers three columns of stripes; picking single ones would give black
        // or white instead of grey.
        Add<Image>("stripes", new(0, 100), new(30, 30)).Sprite = Paint(90, (x, _) => x % 2 == 0 ? Color.White : Color.Black);
        Add<Image>("red", new(-50, 0), new(10, 10)).Sprite = Paint(90, Color.Red);
        Add<Image>("blue", new(50, 0), new(10, 10)).Sprite = Paint(90, Color.Blue);
        // The transparent columns are red, which must not tint the result: half green over black
        // gives 128.
        Add<Image>("veil", new(0, -100), new(30, 30)).Sprite = Paint(600, (x, _) => x % 2 == 0 ? Color.Green : new(1, 0, 0, 0));
        Show();
        for (var i = 0; i < 10; i++)
        {
            AssertSeen(new(128, 128, 128, 255), i, 100, tolerance: 20);
            // The samples run diagonally from corner to corner, where colour from a neighbour in
            // the atlas would show first.
            AssertSeen(Color.Red, i - 55, i - 5);
            AssertSeen(Color.Blue, i + 45, 4 - i);
            AssertSeen(new(0, 128, 0, 255), i, -100);
        }
    }
}
