using System.Collections;
using Vexa;
using Vexa.UI;
using XKit;

namespace Orlith;

/// <summary>
/// Turns the primary pointer, wherever it is on the screen, into presses, clicks, long presses and moves for the scripts. The
/// scripts register after they have started: entering and leaving the game drops every callback.
/// </summary>
public class InputManager : IAppModule
{
    public enum InputState
    {
        UnKonw = 0,
        Down = 1,
        Up = 2,
        LongPress = 3,
        Move = 4,
        Retention = 5,
    }

    /// <summary>Seconds of stillness before a long press.</summary>
    private const float LONG_PRESS_TIME_THRESHOLD = 0.1f;

    // Squares of the pixels that the pointer goes in one frame; whole hundredths of the screen's width.
    private static readonly float MOVE_BOLD_THRESHOLD = Square(Screen.Width / 100);
    private static readonly float RETENTION_THRESHOLD = Square(Screen.Width / 200);

    private Vector2 lastFramePos;
    private float pressTimer;
    private bool hasMoveIntent;

    public static InputManager Ins { get; } = new();

    /// <summary>What the pointer did last.</summary>
    public InputState InputSta { get; private set; }

    public event Action? OnDownAction;
    public event Action? OnClickAction;
    public event Action? OnUpAction;

    /// <summary>Gets the seconds of stillness, in every frame of a long press.</summary>
    public event Action<float>? OnLongPressAction;

    /// <summary>Gets the way since the last frame in pixels.</summary>
    public event Action<Vector2>? OnMoveAction;

    private static int Square(int pixels) => pixels * pixels;

    /// <summary>Only the first finger counts.</summary>
    public void OnAppStart() => Input.MultiTouch = false;

    public IEnumerator OnEnterGame()
    {
        ClearAllAction();
        yield return null;
        PreGameLoader.ModuleEntered();
    }

    public void OnExitGame() => ClearAllAction();

    /// <summary>Called once a frame, before the scripts' own update.</summary>
    public void OnUpdate()
    {
        if (Input.PointerDown)
            Press();
        if (Input.PointerHeld)
            Hold();
        if (Input.PointerUp)
            Release();
    }

    private void Press()
    {
        InputSta = InputState.Down;
        lastFramePos = Input.PointerPosition;
        pressTimer = Time.RealtimeSinceStartup;
        OnDownAction?.Invoke();
        hasMoveIntent = false;
    }

    private void Hold()
    {
        var position = Input.PointerPosition;
        var delta = position - lastFramePos;
        var length = delta.x * delta.x + delta.y * delta.y;
        var now = Time.RealtimeSinceStartup;
        if (length != 0 || hasMoveIntent)
        {
            if (length > MOVE_BOLD_THRESHOLD)
            {
                hasMoveIntent = true;
                InputSta = InputState.Move;
            }
            else if (length > RETENTION_THRESHOLD)
            {
                InputSta = InputState.Retention;
            }
            OnMoveAction?.Invoke(delta);
            pressTimer = now;
        }
        else if (now - pressTimer > LONG_PRESS_TIME_THRESHOLD)
        {
            InputSta = InputState.LongPress;
            OnLongPressAction?.Invoke(now - pressTimer);
        }
        lastFramePos = position;
    }

    private void Release()
    {
        if (InputSta == InputState.Down && !Input.PointerCanceled)
            OnClickAction?.Invoke();
        InputSta = InputState.Up;
        OnUpAction?.Invoke();
    }

    // ---- Callbacks. With a filter the same one is not added twice.

    public void AddDownAction(Action action, bool filter) => OnDownAction = Add(OnDownAction, action, filter);
    public void AddClickAction(Action action, bool filter) => OnClickAction = Add(OnClickAction, action, filter);
    public void AddUpAction(Action action, bool filter) => OnUpAction = Add(OnUpAction, action, filter);
    public void AddLongPressAction(Action<float> action, bool filter) => OnLongPressAction = Add(OnLongPressAction, action, filter);
    public void AddMoveAction(Action<Vector2> action, bool filter) => OnMoveAction = Add(OnMoveAction, action, filter);

    public void RemoveDownAction(Action action) => OnDownAction -= action;
    public void RemoveClickAction(Action action) => OnClickAction -= action;
    public void RemoveUpAction(Action action) => OnUpAction -= action;
    public void RemoveLongPressAction(Action<float> action) => OnLongPressAction -= action;
    public void RemoveMoveAction(Action<Vector2> action) => OnMoveAction -= action;

    private static T? Add<T>(T? actions, T action, bool filter) where T : Delegate =>
        filter && actions?.GetInvocationList().Contains(action) == true ? actions : (T?)Delegate.Combine(actions, action);

    /// <summary>Drops the callbacks of these states; those of clicks stay.</summary>
    public void ClearAction(InputState[] states)
    {
        foreach (var state in states)
        {
            switch (state)
            {
                case InputState.Down:
                    OnDownAction = null;
                    break;
                case InputState.Up:
                    OnUpAction = null;
                    break;
                case InputState.LongPress:
                    OnLongPressAction = null;
                    break;
                case InputState.Move:
                    OnMoveAction = null;
                    break;
            }
        }
    }

    public void ClearAllAction()
    {
        InputSta = InputState.UnKonw;
        (lastFramePos, pressTimer, hasMoveIntent) = (default, 0, false);
        (OnDownAction, OnClickAction, OnUpAction, OnLongPressAction, OnMoveAction) = (null, null, null, null, null);
    }

    // ---- Places

    public bool IsPointOverUIObject() =>
        EventSystem.IsOverCanvas(Input.TouchCount > 0 ? Input.GetTouch(0).Position : Input.PointerPosition);

    /// <summary>Whether a place lies outside what can be seen of the screen.</summary>
    public bool IsOverScreen(Vector2 position) => !Screen.SafeArea.Contains(position);
}
