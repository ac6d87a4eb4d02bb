using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vexa;

/// <summary>A portrait window, 9 : 16, whose size stays as it opened.</summary>
public sealed class DesktopHost : Host
{
    private const int DesignWidth = 1080;
    private const int DesignHeight = 1920;

    /// <summary>After a hiccup or a pause, game time goes on by no more than this.</summary>
    private const double LongestStep = 0.25;

    private readonly Painter painter;
    private readonly List<PosixSignalRegistration> signals = [];
    private readonly List<KeyboardKey> heldKeys = [];
    private System.Numerics.Vector2 lastMouse;
    private bool minimised;

    /// <summary>Opens the window: as large as fits into the wanted size, or into the display up to 1080 x 1920.</summary>
    public DesktopHost(string title, int width = 0, int height = 0)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow | ConfigFlags.HiddenWindow);
        (width, height) = Portrait(width, height);
        Raylib.InitWindow(width > 0 ? width : 540, height > 0 ? height : 960, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("No window could be opened; is there a display?");
        if (width <= 0 || height <= 0)
            FitToDisplay();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        // Escape is the phone's back key.
        Raylib.SetExitKey(KeyboardKey.Null);
        ScreenWidth = Raylib.GetScreenWidth();
        ScreenHeight = Raylib.GetScreenHeight();
        painter = new Painter();
        Loudspeaker.Open();
        SystemInfo.GraphicsDeviceName = OpenGl.Renderer;
        SystemInfo.GraphicsDeviceVendor = OpenGl.Vendor;
        SystemInfo.GraphicsDeviceVersion = OpenGl.Version;
        // Whoever ends the program from outside leaves it the time to say farewell.
        foreach (var signal in new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM })
        {
            signals.Add(PosixSignalRegistration.Create(signal, static context =>
            {
                context.Cancel = true;
                Application.Quit();
            }));
        }
        Engine.Start(this);
    }

    public override int ScreenWidth { get; }
    public override int ScreenHeight { get; }

    /// <summary>Called after each frame, before it is shown.</summary>
    public event Action? FrameDrawn;

    private static void FitToDisplay()
    {
        var monitor = Raylib.GetCurrentMonitor();
        var (displayWidth, displayHeight) = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        // Title bar and panel need their place; a display of the design's own size has neither.
        var height = displayHeight == DesignHeight ? DesignHeight : Math.Min(DesignHeight, displayHeight - 100);
        (var width, height) = Portrait(displayWidth, height);
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((displayWidth - width) / 2, (displayHeight - height) / 2);
    }

    /// <summary>The largest 9 : 16 within a size.</summary>
    private static (int Width, int Height) Portrait(int width, int height)
    {
        height = Math.Min(height, width * DesignHeight / DesignWidth);
        return (height * DesignWidth / DesignHeight, height);
    }

    /// <summary>Runs frames until the application quits.</summary>
    public void Run()
    {
        var clock = Stopwatch.StartNew();
        var last = 0.0;
        while (!Application.IsQuitting)
        {
            if (NoticeMinimised())
            {
                Raylib.WaitTime(0.05);
                Raylib.PollInputEvents();
                continue;
            }
            var now = clock.Elapsed.TotalSeconds;
            RunFrame(now - last);
            last = now;
            FrameDrawn?.Invoke();
            Raylib.SwapScreenBuffer();
            Pace(clock, now);
        }
    }

    /// <summary>A fault of the engine's own costs the player this frame and not the game.</summary>
    private static void RunFrame(double passed)
    {
        try
        {
            Engine.Frame(Math.Min(passed, LongestStep), passed);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e, "a frame");
        }
    }

    /// <summary>Waits out the frame, looking often enough at the mouse to see short clicks.</summary>
    private void Pace(Stopwatch clock, double frameStart)
    {
        var end = Application.TargetFrameRate > 0 ? frameStart + 1.0 / Application.TargetFrameRate : 0;
        while (true)
        {
            Raylib.PollInputEvents();
            TakeInput();
            var rest = end - clock.Elapsed.TotalSeconds;
            if (rest < 0.0005)
                return;
            Raylib.WaitTime(Math.Min(rest, 0.004));
        }
    }

    /// <summary>True while the window is minimised; no frames run then.</summary>
    private bool NoticeMinimised()
    {
        if (Raylib.WindowShouldClose())
            Application.Quit();
        if (minimised != Raylib.IsWindowMinimized())
        {
            minimised = !minimised;
            if (minimised)
                Input.LetGo();
            Engine.Pause(minimised);
        }
        return minimised && !Application.IsQuitting;
    }

    private void TakeInput()
    {
        var mouse = Raylib.GetMousePosition();
        if (mouse != lastMouse)
        {
            lastMouse = mouse;
            MovePointer(new(mouse.X, ScreenHeight - mouse.Y));
        }
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
            Press();
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
            Release();
        if (Raylib.GetMouseWheelMove() is not 0 and var notches)
            Scroll(notches);

        // Key numbers are those of KeyCode.
        for (var key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            PressKey((KeyCode)key);
            heldKeys.Add((KeyboardKey)key);
        }
        for (var i = heldKeys.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyPressedRepeat(heldKeys[i]))
                Input.RepeatKey((KeyCode)heldKeys[i]);
            if (!Raylib.IsKeyUp(heldKeys[i]))
                continue;
            ReleaseKey((KeyCode)heldKeys[i]);
            heldKeys.RemoveAt(i);
        }
        for (var character = Raylib.GetCharPressed(); character != 0; character = Raylib.GetCharPressed())
            TypeText(char.ConvertFromUtf32(character));
    }

    public override void Clear(Color? color, Rect viewport, RenderTexture? target) => painter.Clear(color, viewport, target);

    public override void Draw(DrawList list, in Matrix4x4 toClip, Rect viewport, RenderTexture? target) => painter.Draw(list, toClip, viewport, target);

    public override void ReadPixels(RenderTexture? source, int x, int y, int width, int height, Span<byte> pixels) =>
        painter.ReadPixels(source, x, y, width, height, pixels);

    public override void Forget(Texture texture) => painter.Forget(texture);

    public override void WarmUp(Shader shader) => painter.OnCard(shader, "");

    public override string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    public override void Dispose()
    {
        Engine.Stop();
        Loudspeaker.Close();
        foreach (var signal in signals)
            signal.Dispose();
        Raylib.CloseWindow();
    }
}
