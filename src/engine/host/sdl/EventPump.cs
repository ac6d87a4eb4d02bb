/*
 * Turns SDL's events into calls on Input, which queues them until its next Advance, and into
 * quitting and pausing. Run drains SDL's queue through Take. Mouse and fingers share the numbers
 * of Input, the mouse being 0, and the fingers array keeps which system finger owns which number
 * from its touch down to its lift. Losing focus, a cancelled finger and minimising all end in
 * LetGo.
 */
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Vexa;

/// <summary>Hands the window's events to the engine, in the order in which they happened.</summary>
internal sealed unsafe class EventPump(Window window)
{
    /// <summary>The system's fingers by the engine's numbers; null is a number that is free.</summary>
    private readonly (SDL_TouchID, SDL_FingerID)?[] fingers = new (SDL_TouchID, SDL_FingerID)?[10];

    /// <summary>No frames run then.</summary>
    public bool IsMinimised { get; private set; }

    /// <summary>Takes all that has happened; where nothing has, waits for it so many milliseconds.</summary>
    public void Run(int patience = 0)
    {
        SDL_Event e;
        // Only the first call waits; the polls after it return at once, so patience is not spent
        // again for each event.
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
            case SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EVENT_FINGER_CANCELED:
                LetGo();
                break;
            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION or SDL_EVENT_FINGER_UP:
                TakeFinger(e.tfinger);
                break;
            case SDL_EVENT_MOUSE_MOTION:
                MoveMouse(e.motion.x, e.motion.y);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // Input.Press carries no position, so the move must be queued first or the press
                // lands where the pointer was before.
                MoveMouse(e.button.x, e.button.y);
                Input.Press(0);
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                MoveMouse(e.button.x, e.button.y);
                Input.Release(0);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                MoveMouse(e.wheel.mouse_x, e.wheel.mouse_y);
                Input.Scroll(e.wheel.y);
                break;
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP when KeyMap.ToKeyCode(e.key.key) is not KeyCode.None and var key:
                // Asked first, since a repeat also has its down flag set and would pass for a
                // fresh press.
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

    /// <summary>
    /// SDL counts y from the top, Input from the bottom: in a window 960 high, 10 becomes 950.
    /// </summary>
    private void MoveMouse(float x, float y) => Input.Move(0, new(x, window.RealSize.Height - y));

    private void TakeFinger(in SDL_TouchFingerEvent e)
    {
        var isNew = e.type == SDL_EVENT_FINGER_DOWN;
        // A new finger takes the lowest free number, any other looks up its own. An eleventh
        // finger finds none and is ignored, as are its later events.
        var finger = Array.IndexOf(fingers, isNew ? null : (e.touchID, e.fingerID));
        if (finger < 0)
            return;
        var (width, height) = window.RealSize;
        Input.Move(finger, new(e.x * width, (1 - e.y) * height));
        if (isNew)
        {
            fingers[finger] = (e.touchID, e.fingerID);
            Input.Press(finger);
        }
        else if (e.type == SDL_EVENT_FINGER_UP)
        {
            // Free at once, though the release may still be queued: Input holds back a press of
            // the same number until the ended touch is gone.
            fingers[finger] = null;
            Input.Release(finger);
        }
    }

    private void LetGo()
    {
        Input.LetGo();
        // Fingers still on the glass lose their numbers, so their motion and lift are ignored
        // until they touch down anew.
        Array.Clear(fingers);
        window.ReleaseButtons();
    }

    private void SetMinimised(bool minimised)
    {
        if (IsMinimised == minimised)
            return;
        IsMinimised = minimised;
        if (minimised)
            LetGo();
        Engine.Pause(minimised);
    }
}
