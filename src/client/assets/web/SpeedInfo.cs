namespace XKit;

/// <summary>The speed of the web loader over the last three seconds.</summary>
public class SpeedInfo
{
    private const long WindowMilliseconds = 3000;

    public ulong currentDownloadSize;
    public List<SpeedInfoItem> list = [];

    public readonly record struct SpeedInfoItem(ulong currentSize, long currentMilliSecond);

    public void Reset()
    {
        currentDownloadSize = 0;
        list.Clear();
    }

    public void AddDownloadSize(ulong bytes) => currentDownloadSize += bytes;

    /// <summary>Takes a sample.</summary>
    public void UpdateSpeed()
    {
        var now = TimeUtil.NowMilliSecond;
        list.Add(new(currentDownloadSize, now));
        list.RemoveAll(item => now - item.currentMilliSecond > WindowMilliseconds);
    }

    /// <summary>In bytes a second.</summary>
    public float GetSpeed()
    {
        if (list.Count < 2 || list[0].currentMilliSecond == list[^1].currentMilliSecond)
            return 0;
        return (list[^1].currentSize - list[0].currentSize) / ((list[^1].currentMilliSecond - list[0].currentMilliSecond) / 1000f);
    }

    public static string TextOf(float bytesPerSecond) => bytesPerSecond switch
    {
        < 1024 => $"{bytesPerSecond:N2} B/s",
        < 1024 * 1024 => $"{bytesPerSecond / 1024:N2} KB/s",
        _ => $"{bytesPerSecond / (1024 * 1024):N2} MB/s",
    };
}
