namespace Vexa;

/// <summary>The clocks of the frame, all in seconds.</summary>
public static class Time
{
    public static int FrameCount { get; private set; }

    /// <summary>Game time since the last frame.</summary>
    public static float DeltaTime { get; private set; }

    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>How fast game time goes; 0 stands still.</summary>
    public static float TimeScale { get; set; } = 1;

    /// <summary>Game time since the start.</summary>
    public static float Now => (float)NowExact;

    public static float RealtimeSinceStartup => (float)Realtime;

    internal static double NowExact { get; private set; }
    internal static double Realtime { get; private set; }

    internal static void Advance(double seconds, double passed)
    {
        FrameCount++;
        UnscaledDeltaTime = (float)seconds;
        DeltaTime = (float)(seconds * TimeScale);
        Realtime += passed;
        NowExact += seconds * TimeScale;
    }

    internal static void Reset()
    {
        (FrameCount, DeltaTime, UnscaledDeltaTime, TimeScale, NowExact, Realtime) = (0, 0, 0, 1, 0, 0);
    }
}
