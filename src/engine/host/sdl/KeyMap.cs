/*
 * Translates SDL's key codes to the engine's KeyCode with a single switch, tried from the top.
 * Runs of keys are mapped by their distance from the first, the rest one by one, and a key without
 * a counterpart gives None, which EventPump drops.
 */
using SDL;
using static SDL.SDL_Keycode;

namespace Vexa;

/// <summary>
/// The runs hold only while KeyCode keeps A to Z, F1 to F12 and Keypad1 to Keypad9 consecutive and
/// in order: SDLK_C lies 2 past SDLK_A and so becomes KeyCode.A + 2. Keypad 0 stands alone because
/// SDL numbers it after 9. Space to grave passes by equal number, and only where KeyCode defines
/// that number.
/// </summary>
internal static class KeyMap
{
    /// <summary>By what is written on the key, so that Ctrl-V is the same on every layout.</summary>
    public static KeyCode ToKeyCode(SDL_Keycode key) => key switch
    {
        >= SDLK_A and <= SDLK_Z => KeyCode.A + (int)(key - SDLK_A),
        >= SDLK_F1 and <= SDLK_F12 => KeyCode.F1 + (int)(key - SDLK_F1),
        >= SDLK_KP_1 and <= SDLK_KP_9 => KeyCode.Keypad1 + (int)(key - SDLK_KP_1),
        >= SDLK_SPACE and <= SDLK_GRAVE when Enum.IsDefined((KeyCode)key) => (KeyCode)key,
        SDLK_ESCAPE => KeyCode.Escape,
        SDLK_AC_BACK => KeyCode.Escape,
        SDLK_RETURN => KeyCode.Return,
        SDLK_TAB => KeyCode.Tab,
        SDLK_BACKSPACE => KeyCode.Backspace,
        SDLK_INSERT => KeyCode.Insert,
        SDLK_DELETE => KeyCode.Delete,
        SDLK_RIGHT => KeyCode.Right,
        SDLK_LEFT => KeyCode.Left,
        SDLK_DOWN => KeyCode.Down,
        SDLK_UP => KeyCode.Up,
        SDLK_PAGEUP => KeyCode.PageUp,
        SDLK_PAGEDOWN => KeyCode.PageDown,
        SDLK_HOME => KeyCode.Home,
        SDLK_END => KeyCode.End,
        SDLK_CAPSLOCK => KeyCode.CapsLock,
        SDLK_SCROLLLOCK => KeyCode.ScrollLock,
        SDLK_NUMLOCKCLEAR => KeyCode.NumLock,
        SDLK_PRINTSCREEN => KeyCode.PrintScreen,
        SDLK_PAUSE => KeyCode.Pause,
        SDLK_KP_0 => KeyCode.Keypad0,
        SDLK_KP_PERIOD => KeyCode.KeypadPeriod,
        SDLK_KP_DIVIDE => KeyCode.KeypadDivide,
        SDLK_KP_MULTIPLY => KeyCode.KeypadMultiply,
        SDLK_KP_MINUS => KeyCode.KeypadMinus,
        SDLK_KP_PLUS => KeyCode.KeypadPlus,
        SDLK_KP_ENTER => KeyCode.KeypadEnter,
        SDLK_KP_EQUALS => KeyCode.KeypadEquals,
        SDLK_LSHIFT => KeyCode.LeftShift,
        SDLK_LCTRL => KeyCode.LeftControl,
        SDLK_LALT => KeyCode.LeftAlt,
        SDLK_LGUI => KeyCode.LeftSuper,
        SDLK_RSHIFT => KeyCode.RightShift,
        SDLK_RCTRL => KeyCode.RightControl,
        SDLK_RALT => KeyCode.RightAlt,
        SDLK_RGUI => KeyCode.RightSuper,
        SDLK_APPLICATION => KeyCode.Menu,
        _ => KeyCode.None,
    };
}
