using BenchmarkDotNet.Attributes;
using Raylib_cs;
using Vexa;
using Vexa.UI;
using Image = Vexa.UI.Image;
using Transform = Vexa.Transform;

namespace Bench;

/// <summary>
/// A screen of 2,000 small images and 200 texts: the engine's canvas beside a program that draws the same with Raylib alone.
/// "WithoutGpu" is the engine's own work, with nothing sent to the graphics card. The window is tiny, so that the programs
/// are measured more than the painting of pixels; still, the engine's glyphs cover twice those of Raylib's built-in font, which
/// counts where the processor paints them. Needs a display: xvfb-run does.
/// </summary>
public class UiBench
{
    private const int Images = 2000;
    private const int Texts = 200;
    private const int Width = 54;
    private const int Height = 96;

    private readonly string[] words = [.. Enumerable.Range(0, Texts).Select(i => $"Elf number {i}")];
    private Host host = null!;
    private RectTransform[] images = [];
    private Text[] texts = [];
    private Texture2D atlas;
    private Font font;
    private int frame;

    /// <summary>How many of a hundred things are another each frame.</summary>
    [Params(0, 10)]
    public int Changing { get; set; }

    [GlobalSetup(Target = nameof(PlainRaylib))]
    public void OpenPlain()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "plain");
        atlas = Raylib.LoadTextureFromImage(Raylib.GenImageChecked(512, 512, 16, 16, Raylib_cs.Color.Gold, Raylib_cs.Color.Green));
        font = Raylib.GetFontDefault();
        // As smooth as the engine's pictures are.
        Raylib.GenTextureMipmaps(ref atlas);
        Raylib.SetTextureFilter(atlas, TextureFilter.Trilinear);
        Raylib.SetTextureFilter(font.Texture, TextureFilter.Bilinear);
    }

    [GlobalSetup(Target = nameof(Canvas))]
    public void OpenWindow() => Fill(new DesktopHost("canvas", Width, Height));

    [GlobalSetup(Target = nameof(CanvasWithoutGpu))]
    public void OpenHeadless() => Fill(new HeadlessHost(Width, Height));

    private void Fill(Host opened)
    {
        host = opened;
        var canvas = new SceneObject("Canvas", typeof(Canvas)).Transform;
        var sheet = new Texture(512, 512);
        images = [.. Enumerable.Range(0, Images).Select(i =>
        {
            var image = new SceneObject("image", typeof(Image)).GetComponent<Image>()!;
            image.Sprite = new Sprite(sheet, new(i % 32 * 16, i / 32 % 32 * 16, 16, 16), default);
            return Place(image, canvas, i, new(2, 2));
        })];
        texts = [.. Enumerable.Range(0, Texts).Select(i =>
        {
            var text = new SceneObject("text", typeof(Text)).GetComponent<Text>()!;
            (text.Content, text.FontSize, text.Wraps) = (words[i], 10, false);
            Place(text, canvas, i * 10, new(20, 14));
            return text;
        })];
        for (var i = 0; i < 3; i++)
            Engine.Frame(1 / 60.0);
    }

    private static RectTransform Place(Graphic graphic, Transform canvas, int index, Vexa.Vector2 size)
    {
        graphic.Transform.SetParent(canvas, false);
        graphic.RectTransform.SizeDelta = size;
        graphic.RectTransform.AnchoredPosition = new(index % 40 - 20, index / 40 - 25);
        return graphic.RectTransform;
    }

    [Benchmark(Baseline = true)]
    public void PlainRaylib()
    {
        frame++;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        for (var i = 0; i < Images; i++)
        {
            var source = new Rectangle(i % 32 * 16, i / 32 % 32 * 16, 16, 16);
            var shift = i < Images * Changing / 100 ? frame % 8 : 0;
            Raylib.DrawTexturePro(atlas, source, new(i % 40 + shift, i / 40, 2, 2), default, 0, Raylib_cs.Color.White);
        }
        for (var i = 0; i < Texts; i++)
        {
            var text = i < Texts * Changing / 100 ? words[(i + frame) % Texts] : words[i];
            Raylib.DrawTextEx(font, text, new(i % 4 * 10, i / 4), 10, 1, Raylib_cs.Color.White);
        }
        Raylib.EndDrawing();
    }

    [Benchmark]
    public void Canvas()
    {
        Change();
        ((DesktopHost)host).RunFrame(1 / 60.0);
    }

    [Benchmark]
    public void CanvasWithoutGpu()
    {
        Change();
        Engine.Frame(1 / 60.0);
    }

    private void Change()
    {
        frame++;
        for (var i = 0; i < Images * Changing / 100; i++)
            images[i].AnchoredPosition = new(i % 40 - 20 + frame % 8, i / 40 - 25);
        for (var i = 0; i < Texts * Changing / 100; i++)
            texts[i].Content = words[(i + frame) % Texts];
    }
}
