/*
 * Renders UI shaders and a world text in a real window and checks the resulting pixels. The
 * constructor sets up a blue background and a red image; a test swaps the material, sets its
 * properties and reads the next frame. Look turns chosen points into a short string, ShareOf
 * measures the share of pixels of some colour, and Shape makes test pictures. Points are counted
 * in pixels from the middle of the screen, with y upwards.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>The game's own shaders and materials, each on a red image in the middle of a blue screen.</summary>
public class ShaderTests : WindowWorld
{
    private const int ImageWidth = 180;
    private const int ImageHeight = 320;

    private readonly Image image;

    public ShaderTests()
    {
        Application.DataPath = AppContext.BaseDirectory;
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Background, camera.Transform.Position) = (true, Height / 200f, Color.Blue, new(0, 0, -10));
        image = Add<Image>("Image", new(ImageWidth, ImageHeight));
        image.Color = Color.Red;
    }

    /// <summary>
    /// The loaded material is copied, so that settings made by a test go to the copy and not to the
    /// loaded one.
    /// </summary>
    private Material Use(string name) => image.Material = new(Resources.Load<Material>($"materials/ui/{name}")!);

    /// <summary>The next frame at some points: '#' is the image, '.' what lies behind, '+' a mix of both.</summary>
    private string Look(params (int X, int Y)[] points)
    {
        // Renders a frame, so settings made since the last look take effect; the points below are
        // then read from that one frame.
        Show();
        return string.Concat(points.Select(point => Seen(point.X, point.Y) switch
        {
            { r: 255, g: 0, b: 0 } => '#',
            { r: 0, g: 0, b: 255 } => '.',
            { g: 0 } => '+',
            _ => '?',
        }));
    }

    /// <summary>How much of the image's place has a colour in the next frame.</summary>
    private float ShareOf(Func<Color, bool> isWanted)
    {
        Show();
        // Goes over 180 by 320 pixels, x from -90 to 89 and y from -160 to 159. A result of
        // exactly 1 or 0 therefore means that no pixel differs.
        return Enumerable.Range(0, ImageWidth * ImageHeight)
            .Average(i => isWanted(Seen(i % ImageWidth - ImageWidth / 2, i / ImageWidth - ImageHeight / 2)) ? 1f : 0);
    }

    /// <summary>White, and opaque where the test says.</summary>
    private static Texture Shape(int width, int height, Func<int, int, bool> covers)
    {
        var texture = new Texture(width, height);
        // A pixel takes four bytes: the first three are 255, and the fourth, the alpha, comes from
        // the test. At a width of 8, byte 39 is the alpha of pixel 9, which is column 1, row 1;
        // rows count from the bottom.
        for (var i = 0; i < texture.Pixels.Length; i++)
            texture.Pixels[i] = (byte)(i % 4 < 3 || covers(i / 4 % width, i / 4 / width) ? 255 : 0);
        // Must follow the writing of the bytes, to tell the texture that its pixels have changed.
        texture.Changed();
        return texture;
    }

    [Fact]
    public void The_spotlight_goes_from_no_hole_by_a_box_to_an_ellipse()
    {
        var material = image.Material = new(Resources.Load<Shader>("shaders/ui/CircularHollow.shader"));
        // Two units to a pixel: 100 by 200 pixels, 40 above the middle.
        material.SetVector("_Canvas", new(Width / 2, Height / 2, 0.5f, 0.5f));
        material.SetVector("_Center", new(0, 80, 0, 0));
        material.SetFloat("_Width", 200);
        material.SetFloat("_Height", 400);
        (int, int)[] points = [(0, 40), (48, 40), (56, 40), (66, 40), (0, -58), (0, -76), (47, 137)];
        // Before the ellipse value is set there is no hole.
        Assert.Equal("#######", Look(points));
        material.SetFloat("_Ellipse", 0.1f);
        // The hole reaches from x = -50 to 50 and from y = -60 to 140. The point at 56 lies on its
        // soft edge, and the last point, just inside the corner, is cut out.
        Assert.Equal("..+#.#.", Look(points));
        material.SetFloat("_Ellipse", 1);
        // A full ellipse leaves the corners covered, so only the last point changes back to the
        // image.
        Assert.Equal("..+#.##", Look(points));
    }

    [Theory]
    [InlineData(64, 0, 0.7778f, 90, 90)]
    [InlineData(16, -2.2222f, 0, 40, 160)]
    public void The_icon_hollow_keeps_the_shape_of_its_picture(int pictureWidth, float x, float y, int halfWidth, int halfHeight)
    {
        // The picture's upper right quarter is cut out.
        var picture = Shape(pictureWidth, 64, (column, row) => column >= pictureWidth / 2 && row >= 32);
        image.Sprite = new(picture, new(0, 0, pictureWidth, 64), default);
        var material = Use("IconHollow");
        material.SetVector("_Extend", new(x, y, 0, 0));
        // Half size: the cut picture reaches half as far from the middle as the given half width
        // and height.
        material.SetFloat("_Size", 0.5f);
        var (right, top) = (halfWidth / 2, halfHeight / 2);
        // The first two points lie in the opaque quarter, near its inner and outer corner. The
        // others are 3 pixels past its right and upper edge, or in the clear quarters.
        Assert.Equal("..####", Look((5, 5), (right - 3, top - 3), (right + 3, 5), (5, top + 3), (-5, 5), (5, -5)));
        material.SetFloat("_Size", 0);
        Assert.Equal(1, ShareOf(color => color == Color.Red));
    }

    [Fact]
    public void The_blend_colour_covers_a_picture_and_keeps_its_shape()
    {
        image.Sprite = new(Shape(8, 8, (column, _) => column < 4), new(0, 0, 8, 8), default);
        var material = Use("ColorMask");
        Assert.True(material.HasProperty("_BlendColor"));
        Assert.Equal("#.", Look((-60, 0), (60, 0)));
        material.SetColor("_BlendColor", new(0, 1, 0, 0.6f));
        // The question mark stands for green in the mix; the clear half of the picture stays
        // clear.
        Assert.Equal("?.", Look((-60, 0), (60, 0)));
        // Four tenths of the red remain, 102 of 255, and six tenths of green come in, 153.
        AssertSeen(new(102, 153, 0), -60, 0);
    }

    [Fact]
    public void The_alpha_texture_lies_over_its_rectangle()
    {
        var material = Use("RectAlphaMask");
        material.SetTexture("_AlphaTex", Shape(2, 2, (_, row) => row == 1));
        // The scale holds the rectangle's centre in screen pixels, 20 to the right of the middle,
        // and the offset below holds its size, 80 by 200. It covers x from -20 to 60 and y from
        // -100 to 100.
        material.SetTextureScale("_AlphaTex", new(Width / 2 + 20, Height / 2));
        material.SetTextureOffset("_AlphaTex", new(80, 200));
        // The upper row is opaque and the lower clear, so the middle shows a mix. The last four
        // points lie just outside the four sides, where nothing is drawn.
        Assert.Equal("##+....", Look((-18, 98), (58, 55), (20, 0), (20, -55), (-22, 55), (62, 55), (20, 102)));
    }

    [Fact]
    public void A_picture_dissolves_from_whole_to_nothing_behind_a_glowing_front()
    {
        var material = Use("Dissolve");
        (float Whole, float Glowing) At(float value, float size)
        {
            material.SetFloat("_Value", value);
            material.SetFloat("_DissSize", size);
            // Neither the image nor the background has any green, so green marks the glowing
            // front. The two shares come from two frames with the same settings.
            return (ShareOf(color => color == Color.Red), ShareOf(color => color.g > 0));
        }
        Assert.Equal((1, 0), At(0, 0.2f));
        Assert.Equal((0, 0), At(1, 0.2f));
        // The shares in between depend on the pattern, so ranges are checked: less is whole as the
        // value rises, and more glows as the front widens.
        Assert.InRange(At(0.25f, 0).Whole, 0.7f, 0.95f);
        Assert.InRange(At(0.75f, 0).Whole, 0.05f, 0.3f);
        Assert.InRange(At(0.5f, 0.05f).Glowing, 0.02f, 0.1f);
        Assert.InRange(At(0.5f, 0.2f).Glowing, 0.15f, 0.4f);
    }

    [Fact]
    public void Lines_cut_a_bar_into_units()
    {
        var material = Use("HpUnits");
        int[] Lines()
        {
            var row = Look([.. Enumerable.Range(-ImageWidth / 2, ImageWidth).Select(x => (x, 0))]);
            // Returns the columns, counted from the image's left edge, where something is drawn;
            // between the lines the background shows.
            return [.. Enumerable.Range(0, ImageWidth).Where(x => row[x] != '.')];
        }
        // Ten units of 18 pixels have nine lines between them, each two pixels wide: the first
        // takes columns 17 and 18.
        Assert.Equal(Enumerable.Range(1, 9).SelectMany(line => new[] { 18 * line - 1, 18 * line }), Lines());
        material.SetFloat("_UnitCount", 3);
        // Three units of 60 pixels leave two lines.
        Assert.Equal([59, 60, 119, 120], Lines());
    }

    [Fact]
    public void The_pure_colour_covers_only_with_its_keyword()
    {
        var material = image.Material = new(Resources.Load<Shader>("shaders/ui/UIColorCover.shader"));
        material.SetColor("_PureColor", Color.Green);
        // The colour is set already, but without the keyword the image keeps its red.
        Assert.Equal("#", Look((0, 0)));
        material.EnableKeyword("CoverEnable");
        Assert.Equal(1, ShareOf(color => color == Color.Green));
    }

    [Fact]
    public void A_text_in_the_world_shows_its_changes()
    {
        image.Enabled = false;
        var text = new SceneObject("Sign").AddComponent<SkaldWorldText>();
        (text.Content, text.FontSize, text.Color, text.Alignment) = ("■■", 0.8f, Color.Red, TextAnchor.MiddleCenter);
        (int, int)[] points = [(-40, 0), (40, 0), (-40, 100)];
        // Each block is about 80 pixels wide, so the pair has its centres near -40 and 40.
        Assert.Equal("##.", Look(points));
        text.MaxVisibleCharacters = 1;
        // The hidden character keeps its place: the first block stays on the left and is not
        // centred anew.
        Assert.Equal("#..", Look(points));
        text.Transform.Position = new(0, 1);
        // One unit up is 100 pixels, which brings the block to the third point.
        Assert.Equal("..#", Look(points));
        text.Enabled = false;
        Assert.Equal("...", Look(points));
    }
}
