/*
 * Gives tests a real window in place of the host that the base class made. Show draws one frame,
 * FrameDrawn copies it into a texture, and Seen and AssertSeen read that copy, so a change is
 * visible only after the next Show.
 */
using Vexa;
using Xunit;

namespace Tests;

/// <summary>A canvas in a real window, for what only pixels can prove.</summary>
public abstract class WindowWorld : CanvasWorld
{
    protected const int Width = 360;
    protected const int Height = 640;

    private readonly DesktopHost window;
    private readonly Texture screen = new(Width, Height);

    protected WindowWorld()
    {
        // The base constructor has already run, so its host has to go before the window opens.
        Host.Dispose();
        Assert.SkipWhen(string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "there is no display");
        window = new("test", Width, Height);
        window.FrameDrawn += () => screen.ReadPixels(new(0, 0, Width, Height), 0, 0);
        Canvas = new SceneObject("Canvas").AddComponent<Canvas>();
    }

    public override void Dispose()
    {
        window.Dispose();
        base.Dispose();
    }

    protected void Show() => window.RunFrame(1 / 60.0);

    /// <summary>A pixel of the last picture, from the middle of the screen.</summary>
    protected Color32 Seen(float x, float y) => screen.GetPixel(Width / 2 + (int)x, Height / 2 + (int)y);

    protected void AssertSeen(Color32 expected, float x, float y, int tolerance = 3)
    {
        var seen = Seen(x, y);
        // The channel that is farthest off decides; alpha is not compared.
        var off = Math.Max(Math.Abs(seen.r - expected.r), Math.Max(Math.Abs(seen.g - expected.g), Math.Abs(seen.b - expected.b)));
        Assert.True(off <= tolerance, $"at {x}, {y} stands {(Color)seen} for {(Color)expected}");
    }

    protected static Sprite Paint(int side, Func<int, int, Color32> pixel)
    {
        var texture = new Texture(side, side);
        // A view of the texture's own bytes, not a copy: writing here fills the texture row by
        // row, and Changed must follow.
        var pixels = System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan());
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = pixel(i % side, i / side);
        texture.Changed();
        return new(texture, new(0, 0, side, side), new(0.5f, 0.5f), pixelsPerUnit: 1);
    }

    protected static Sprite Paint(int side, Color32 color) => Paint(side, (_, _) => color);
}
