namespace Orlith;

/// <summary>Turns the primary pointer into presses, clicks and moves for the scripts.</summary>
public class InputManager
{
    public static InputManager Ins { get; } = new();

    public void OnUpdate()
    {
    }
}
