namespace Vexa;

/// <summary>No window, no sound device, and a clock that is stepped by hand.</summary>
public sealed class HeadlessHost : Host
{
    public HeadlessHost(int width = 1080, int height = 1920)
    {
        ScreenWidth = width;
        ScreenHeight = height;
        Engine.Start(this);
    }

    public override int ScreenWidth { get; }
    public override int ScreenHeight { get; }

    /// <summary>Runs frames of equal length.</summary>
    public void Step(int frames = 1, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < frames; i++)
            Engine.Frame(seconds);
    }

    public override void Dispose() => Engine.Stop();
}
