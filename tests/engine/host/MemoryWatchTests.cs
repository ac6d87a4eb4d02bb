/*
 * Feeds MemoryWatch invented reports and checks when it warns.
 */
using Vexa;
using Xunit;

namespace Tests;

public class MemoryWatchTests
{
    [Fact]
    public void A_shortage_is_told_once()
    {
        var report = Path.GetTempFileName();
        var (watch, now) = (new MemoryWatch(report), 0);
        bool HasRunLowAt(int megabytes)
        {
            File.WriteAllText(report, $"MemTotal:        8000000 kB\nMemFree:           10000 kB\nMemAvailable:   {megabytes * 1024,8} kB\n");
            return watch.HasRunLow(now += 10);
        }

        // The first 150 warns; 250 is not enough to arm it again, 4000 is.
        Assert.Equal([false, true, false, false, false, false, true], ((int[])[4000, 150, 100, 250, 150, 4000, 150]).Select(HasRunLowAt));
        File.Delete(report);
        // Without a report there is no shortage.
        Assert.False(watch.HasRunLow(1000));
    }
}
