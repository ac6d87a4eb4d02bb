using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Vexa;

/// <summary>Hands the window's events to the engine, in the order in which they happened.</summary>
internal sealed unsafe class EventPump(Window window)
{
    /// <summary>No frames run then.</summary>
    public bool IsMinimised { get; private set; }

    /// <summary>Takes all that has happened; where nothing has, waits for it so many milliseconds.</summary>
    public void Run(int patience = 0)
    {
        SDL_Event e;
        for (var any = SDL_WaitEventTimeout(&e, patience); any; any = SDL_PollEvent(&e))
            Take(e);
    }

    private void Take(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_QUIT or SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Application.Quit();
                break;
            case SDL_EVENT_WINDOW_MINIMIZED:
                SetMinimised(true);
                break;
            case SDL_EVENT_WINDOW_RESTORED:
                SetMinimised(false);
                break;
            case SDL_EVENT_MOUSE_MOTION:
                MoveMouse(e.motion.x, e.motion.y);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                MoveMouse(e.button.x, e.button.y);
                Input.Press(0);
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                MoveMouse(e.button.x, e.button.y);
                Input.Release(0);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Input.Scroll(e.wheel.y);
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP when KeyMap.ToKeyCode(e.key.key) is not KeyCode.None and var key:
                if (e.key.repeat)
                    Input.RepeatKey(key);
                else if (e.key.down)
                    Input.PressKey(key);
                else
                    Input.ReleaseKey(key);
                break;
            case SDL_EVENT_TEXT_INPUT:
                Input.Type(e.text.GetText() ?? "");
                break;
        }
    }

    private void MoveMouse(float x, float y) => Input.Move(0, new(x, window.Height - y));

    private void SetMinimised(bool minimised)
    {
        if (IsMinimised == minimised)
            return;
        IsMinimised = minimised;
        if (minimised)
            Input.LetGo();
        Engine.Pause(minimised);
    }
}
