namespace Servers;

/// <summary>
/// On the loopback a patch is over before its video has begun. So while a video that was fetched runs, other files go out one by
/// one, as over a slow line.
/// </summary>
internal sealed class Intermission
{
    private const long VideoMilliseconds = 9000;
    private const long FileMilliseconds = 450;

    private long end;
    private long lastTurn;

    public Task TurnOf(string file)
    {
        var now = Environment.TickCount64;
        if (Path.GetExtension(file) == ".mp4")
            (end, lastTurn) = (now + VideoMilliseconds, now);
        else
            lastTurn = Math.Min(Math.Max(lastTurn, now) + FileMilliseconds, end);
        return Task.Delay(TimeSpan.FromMilliseconds(Math.Max(0, lastTurn - now)));
    }
}
