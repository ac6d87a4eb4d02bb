using System.Diagnostics;

namespace Vexa;

/// <summary>A window on the desktop, the sound device, and frames in real time.</summary>
public sealed class DesktopHost : Host
{
    /// <summary>After a hiccup or a pause, game time goes on by no more than this.</summary>
    private const double LongestStep = 0.25;

    private readonly Window window;
    private readonly EventPump events;
    private readonly GpuDevice gpu;
    private readonly AudioDevice? audio;
    private readonly QuitSignals signals;
    private readonly MemoryWatch memory = new();

    /// <summary>Opens the window: 9 : 16, as large as fits into the wanted size, or into the display up to 1080 x 1920.</summary>
    /// <exception cref="NoWindowException" />
    public DesktopHost(string title, int width = 0, int height = 0)
    {
        window = new(title, width, height);
        events = new(window);
        gpu = new(window.Gl);
        audio = AudioDevice.Open();
        GraphicsFacts.Read(window.Gl);
        signals = new();
        Engine.Start(this);
    }

    public override int ScreenWidth => window.Width;
    public override int ScreenHeight => window.Height;

    /// <summary>Called after each frame, before it is shown.</summary>
    public event Action? FrameDrawn;

    /// <summary>Runs frames until the application quits.</summary>
    public void Run()
    {
        var clock = Stopwatch.StartNew();
        var last = 0.0;
        while (!Application.IsQuitting)
        {
            // A signal is no event, so even a minimised window looks up now and then.
            events.Run(patience: events.IsMinimised ? 100 : 0);
            window.LetScreenSleep(Application.ScreenMaySleep || events.IsMinimised);
            if (events.IsMinimised)
                continue;
            var now = clock.Elapsed.TotalSeconds;
            if (memory.HasRunLow(now))
                Application.WarnOfLowMemory();
            RunFrame(now - last);
            last = now;
            if (Application.TargetFrameRate > 0 && now + 1.0 / Application.TargetFrameRate - clock.Elapsed.TotalSeconds is > 0 and var rest)
                Thread.Sleep(TimeSpan.FromSeconds(rest));
        }
    }

    /// <summary>Runs one frame and shows it. A fault of the engine's own costs the player this frame and not the game.</summary>
    public void RunFrame(double passed)
    {
        Guard.Run(this, passed, static (_, passed) => Engine.Frame(Math.Min(passed, LongestStep), passed), nameof(RunFrame));
        FrameDrawn?.Invoke();
        window.Present();
    }

    public override void Clear(Color? color, Rect viewport, RenderTexture? target) => gpu.Clear(color, viewport, target);

    public override void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target) => gpu.Draw(list, toClip, viewport, target);

    public override void ReadPixels(RenderTexture? source, int x, int y, int width, int height, Span<byte> pixels) =>
        gpu.ReadPixels(source, x, y, width, height, pixels);

    public override void Forget(Texture texture) => gpu.Forget(texture);

    public override void WarmUp(Shader shader) => gpu.Compile(shader, "");

    public override string Clipboard
    {
        get => Window.Clipboard;
        set => Window.Clipboard = value;
    }

    public override Rect? TextInputArea
    {
        get => window.TextInputArea;
        set => window.TextInputArea = value;
    }

    public override void Dispose()
    {
        Engine.Stop();
        audio?.Dispose();
        window.Dispose();
        signals.Dispose();
    }
}
