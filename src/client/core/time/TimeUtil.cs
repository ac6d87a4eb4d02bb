namespace XKit;

/// <summary>The frame counter, the time between frames by the wall clock, and the clocks of client and server.</summary>
public static class TimeUtil
{
    public static int currentFrame;
    public static int lastFrame = -1;
    public static DateTime lastTime;
    public static bool isTimeInited;
    public static float lastDt;

    /// <summary>A fixed "now" in seconds; negative for the real clock.</summary>
    public static long _now_tick = -1;

    /// <summary>Server time minus local time; the scripts keep it.</summary>
    public static long millisecond_offset;

    public static long now_tick => _now_tick >= 0 ? _now_tick : DateTimeOffset.UtcNow.ToUnixTimeSeconds();
    public static long NowSecondLong => now_tick;
    public static int NowSecond => (int)now_tick;
    public static long NowServerSecondLong => now_tick + millisecond_offset / 1000;
    public static int NowServerSecond => (int)NowServerSecondLong;
    public static long NowMilliSecond => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
    public static long NowServerMilliSecond => NowMilliSecond + millisecond_offset;

    /// <summary>Seconds since the last frame that asked; one value for the whole frame, negative when the clock was set back.</summary>
    public static float GetLastTimeDelta()
    {
        if (!isTimeInited)
        {
            isTimeInited = true;
            lastTime = DateTime.Now;
        }
        if (currentFrame == lastFrame)
            return lastDt;
        lastFrame = currentFrame;
        var now = DateTime.Now;
        lastDt = (float)((now - lastTime).TotalMilliseconds / 1000);
        lastTime = now;
        return lastDt;
    }
}
