using Vexa;
using Vexa.Tweens;
using Vexa.UI;
using Xunit;

namespace Tests;

public class CanvasTests : CanvasWorld
{
    private string Corners(int first) => string.Join(" ", Canvas.DrawList.Vertices.Slice(first, 4).ToArray().Select(v => $"{v.Position.x:0.#},{v.Position.y:0.#}"));

    [Theory]
    [InlineData(0, 1080, 1920)]
    [InlineData(1, 1080, 1920)]
    public void The_canvas_covers_the_screen_in_units_of_its_design(float match, float width, float height)
    {
        Host.Dispose();
        using var small = new HeadlessHost(540, 1200);
        var canvas = new SceneObject("small", typeof(Canvas), typeof(CanvasScaler)).GetComponent<Canvas>()!;
        canvas.GetComponent<CanvasScaler>()!.MatchWidthOrHeight = match;
        var rect = (RectTransform)canvas.Transform;
        Assert.Equal(match == 0 ? width : height, match == 0 ? rect.Rect.width : rect.Rect.height, 1);
        Assert.Equal(540, rect.Rect.width * canvas.ScaleFactor, 1);
        Assert.Equal(new Vector3(0, 0), rect.TransformPoint(rect.Rect.Position));
    }

    [Fact]
    public void A_root_canvas_stays_on_the_screen_whatever_its_parent_does()
    {
        var parent = new SceneObject("parent").Transform;
        Canvas.Transform.SetParent(parent);
        Add<Image>("image", new(10, 10));
        Host.Step();
        // Within the frame.
        parent.TweenMove(new(300, 40), 0).OnComplete(() => (parent.LocalScale, parent.LocalEulerAngles) = (new(2, 2, 2), new(0, 0, 90)));
        Host.Step();
        Assert.Equal("535,965 545,965 545,955 535,955", Corners(0));
    }

    [Fact]
    public void Small_pictures_and_text_go_out_together_in_sibling_order()
    {
        var first = new Texture(8, 8);
        var second = new Texture(8, 8);
        Add<Image>("a", new(10, 10)).Sprite = new(first, new(0, 0, 8, 8), default);
        Add<Text>("b", new(300, 100)).Content = "精灵 elf";
        var last = Add<Image>("c", new(20, 20));
        last.Sprite = new(second, new(0, 0, 8, 8), default);
        Host.Step();
        Assert.Single(Canvas.DrawList.Batches);
        Assert.Equal("535,965 545,965 545,955 535,955", Corners(0));

        last.Transform.SetAsFirstSibling();
        Host.Step();
        Assert.Equal("530,970 550,970 550,950 530,950", Corners(0));
    }

    [Fact]
    public void Nothing_is_built_while_nothing_changes()
    {
        for (var i = 0; i < 20; i++)
            Add<Text>("text", new(200, 50)).Content = "text " + i;
        Host.Step(5);
        var version = Canvas.DrawList.Version;
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(version, Canvas.DrawList.Version);
    }

    [Fact]
    public void Groups_fade_and_masks_cut_what_is_below_them()
    {
        var mask = Add<RectMask2D>("mask", new(100, 100));
        var inside = Add<Image>("inside", new(40, 0), new(50, 50), mask.Transform);
        Add<Image>("outside", new(200, 0), new(50, 50), mask.Transform);
        var group = mask.SceneObject.AddComponent<CanvasGroup>();
        group.Alpha = 0.5f;
        inside.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        Host.Step();
        Assert.Equal(4, Canvas.DrawList.VertexCount);
        Assert.Equal(new Rect(490, 910, 100, 100), Canvas.DrawList.Batches[0].Clip);
        Assert.Equal(63, Canvas.DrawList.Vertices[0].Color.a);
        Add<Image>("within both", default, new(50, 50), Add<RectMask2D>("inner", new(60, 0), new(100, 40), mask.Transform).Transform);
        Host.Step();
        Assert.Equal(new Rect(550, 940, 40, 40), Canvas.DrawList.Batches[1].Clip);
        group.Alpha = 0;
        Host.Step();
        Assert.Equal(0, Canvas.DrawList.VertexCount);
    }

    [Fact]
    public void Images_fill_and_keep_their_borders()
    {
        var image = Add<Image>("image", new(100, 100));
        (image.Type, image.FillMethod, image.FillAmount) = (ImageType.Filled, FillMethod.Radial360, 0.25f);
        image.FillOrigin = 2;
        Host.Step();
        // The fan's middle, the top, the corner and the right side.
        Assert.Equal("540,960 540,1010 590,1010 590,960", Corners(0));

        image.Sprite = new(new Texture(30, 30), new(0, 0, 30, 30), default, new(10, 10, 10, 10));
        image.Type = ImageType.Sliced;
        Host.Step();
        Assert.Equal(36, Canvas.DrawList.VertexCount);
        Assert.Equal("500,1000 580,1000 580,920 500,920", Corners(16));
    }

    [Fact]
    public void A_scaler_that_is_off_or_gone_scales_nothing()
    {
        var scaler = Canvas.SceneObject.AddComponent<CanvasScaler>();
        scaler.ReferenceResolution = new(540, 960);

        scaler.Enabled = false;
        Assert.Equal(1, Canvas.ScaleFactor);
        scaler.Enabled = true;
        Assert.Equal(2, Canvas.ScaleFactor);
        EngineObject.DestroyImmediate(scaler);
        Assert.Equal(1, Canvas.ScaleFactor);
    }
}
