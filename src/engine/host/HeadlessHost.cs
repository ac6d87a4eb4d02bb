namespace Vexa;

/// <summary>No window, no sound device, and a clock that is stepped by hand.</summary>
public sealed class HeadlessHost : Host
{
    private (int Width, int Height) size;

    public HeadlessHost(int width = 1080, int height = 1920)
    {
        Resize(width, height);
        Engine.Start(this);
    }

    public override int ScreenWidth => size.Width;
    public override int ScreenHeight => size.Height;

    public void Resize(int width, int height) => size = (width, height);

    /// <summary>Runs frames of equal length.</summary>
    public void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
            Engine.Frame(seconds);
    }

    public void WarnOfLowMemory() => Application.WarnOfLowMemory();

    public override void Dispose() => Engine.Stop();
}
