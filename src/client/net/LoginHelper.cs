namespace XNetwork;

/// <summary>The way from the platform login to a player in the game.</summary>
public static class LoginHelper
{
    public static void Init()
    {
    }

    public static void PauseDown()
    {
    }

    public static void WakeUp()
    {
    }

    public static void Close(bool initial)
    {
    }
}
