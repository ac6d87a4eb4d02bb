namespace Vexa;

/// <summary>Something a routine can wait for.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>Waits for seconds of game time; 0 or less is the next frame.</summary>
public sealed class WaitForSeconds(float seconds)
{
    public float Seconds { get; } = seconds;
}

/// <summary>Waits until the frame has been drawn.</summary>
public sealed class WaitForEndOfFrame;
