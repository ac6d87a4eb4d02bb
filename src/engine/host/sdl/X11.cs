using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vexa;

/// <summary>What SDL leaves undone on X11.</summary>
internal static unsafe partial class X11
{
    private const int ButtonRelease = 5;
    private const int ButtonReleaseMask = 1 << 3;

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct ButtonEvent
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(84)] public int Button;
    }

    public static bool IsInUse => SDL_GetCurrentVideoDriver() == "x11";

    /// <summary>
    /// A window that is minimised while a button is held never hears of the release. SDL would take the button for held, keep the
    /// pointer captured and drop the next press, so it is sent the release that it missed.
    /// </summary>
    public static void ReleaseButtons(SDL_Window* window)
    {
        if (!IsInUse)
            return;
        var release = new ButtonEvent { Type = ButtonRelease, Window = (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0) };
        var held = (uint)SDL_GetMouseState(null, null);
        for (release.Button = 1; release.Button <= 3; release.Button++)
        {
            if ((held & 1 << release.Button - 1) != 0)
                _ = XSendEvent(DisplayOf(window), release.Window, 0, ButtonReleaseMask, &release);
        }
    }

    /// <summary>Where the desktop has no service for it, SDL suspends the X server's screen saver and never resumes it.</summary>
    public static void ResumeScreenSaver(SDL_Window* window)
    {
        if (IsInUse && NativeLibrary.TryLoad("libXss.so.1", out _))
            XScreenSaverSuspend(DisplayOf(window), 0);
    }

    private static nint DisplayOf(SDL_Window* window) => SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);

    [LibraryImport("libXss.so.1")]
    private static partial void XScreenSaverSuspend(nint display, int suspend);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint mask, ButtonEvent* e);
}
