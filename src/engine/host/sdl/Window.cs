using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Vexa;

/// <summary>A portrait window, 9 : 16, whose size stays as it opened, with an OpenGL context.</summary>
internal sealed unsafe class Window : IDisposable
{
    private const int DesignWidth = 1080;
    private const int DesignHeight = 1920;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    /// <summary>As large as fits into the wanted size, or without one into the display up to 1080 x 1920.</summary>
    public Window(string title, int width, int height)
    {
        SetHints();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NoWindowException($"No window can be opened: there is no display at \"{Environment.GetEnvironmentVariable("DISPLAY")}\".");
        (Width, Height) = width > 0 && height > 0 ? Portrait(width, height) : FitToDisplay();
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        window = SDL_CreateWindow(title, Width, Height, SDL_WindowFlags.SDL_WINDOW_OPENGL);
        context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
        {
            var reason = SDL_GetError();
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw new NoWindowException($"No window with OpenGL 3.3 can be opened: {reason}");
        }
        SDL_GL_SetSwapInterval(1);
        Gl = GL.GetApi(static name => SDL_GL_GetProcAddress(name));
    }

    public int Width { get; }
    public int Height { get; }
    public GL Gl { get; }

    /// <summary>A window manager may force another size on the window. The picture then keeps its own, in the lower-left corner.</summary>
    public (int Width, int Height) RealSize
    {
        get
        {
            int width, height;
            return SDL_GetWindowSize(window, &width, &height) ? (width, height) : (Width, Height);
        }
    }

    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Null switches typed text off, so that no input method swallows keys that are meant for the game.</summary>
    public Rect? TextInputArea
    {
        get;
        set
        {
            if (field == value)
                return;
            if (value is { } area)
            {
                var fromTop = new SDL_Rect { x = (int)area.x, y = RealSize.Height - (int)area.YMax, w = (int)area.width, h = (int)area.height };
                SDL_SetTextInputArea(window, &fromTop, 0);
                if (field is null)
                    SDL_StartTextInput(window);
            }
            else
            {
                SDL_StopTextInput(window);
            }
            field = value;
        }
    }

    private static void SetHints()
    {
        // Left to itself SDL probes for Wayland, aloud, and in the end takes a driver that shows nothing.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null ? "x11" : "x11,wayland");
        // With it, a window manager that grabs the buttons makes every short click arrive twice.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }

    private static (int Width, int Height) FitToDisplay()
    {
        SDL_Rect display;
        if (!SDL_GetDisplayBounds(SDL_GetPrimaryDisplay(), &display))
            return (DesignWidth / 2, DesignHeight / 2);
        // Title bar and panel need their place; a display of the design's own size has neither.
        return Portrait(display.w, (display.w, display.h) == (DesignWidth, DesignHeight) ? DesignHeight : Math.Min(DesignHeight, display.h - 100));
    }

    /// <summary>The largest 9 : 16 within a size.</summary>
    private static (int Width, int Height) Portrait(int width, int height)
    {
        height = Math.Min(height, width * DesignHeight / DesignWidth);
        return (height * DesignWidth / DesignHeight, height);
    }

    /// <summary>Shows what was drawn.</summary>
    public void Present() => SDL_GL_SwapWindow(window);

    public void LetScreenSleep(bool may)
    {
        if (may == SDL_ScreenSaverEnabled())
            return;
        if (may)
        {
            SDL_EnableScreenSaver();
            X11.ResumeScreenSaver(window);
        }
        else
        {
            SDL_DisableScreenSaver();
        }
    }

    /// <summary>Has the mouse's buttons count as up, since their release may go to another window.</summary>
    public void ReleaseButtons() => X11.ReleaseButtons(window);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
