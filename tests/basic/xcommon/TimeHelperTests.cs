/*
 * Checks day, month and zone arithmetic under time zones set through the TZ variable. That
 * variable belongs to the process, so Dispose puts back the value saved when the test object was
 * made.
 */
using XCommon;
using Xunit;

namespace Tests;

public sealed class TimeHelperTests : IDisposable
{
    private readonly string? zone = Environment.GetEnvironmentVariable("TZ");

    public void Dispose() => SetZone(zone);

    /// <summary>
    /// 57600 is 16:00 UTC, midnight at +8, so day 1 begins. In New York the standard -5 gives
    /// 23:00, still day 20269.
    /// </summary>
    [Theory]
    [InlineData("Asia/Shanghai", 57600, 1)]
    [InlineData("America/New_York", 1751342400, 20269)] // 04:00 UTC on 1 July: midnight there, but not by the standard offset
    public void Days_follow_the_standard_offset(string zone, long timestamp, long days)
    {
        SetZone(zone);
        Assert.Equal(days, TimeHelper.TimestampDays(timestamp));
    }

    [Fact]
    public void Days_become_the_second_they_begin()
    {
        SetZone("Asia/Shanghai");
        Assert.Equal(57600, TimeHelper.LocalDaysToTimestamp(1));
    }

    /// <summary>
    /// The offset of -3:30 is cut towards zero, not down to -4.
    /// </summary>
    [Fact]
    public void TimeZone_is_cut_to_whole_hours()
    {
        SetZone("America/St_Johns");
        Assert.Equal(-3, TimeHelper.TimeZone());
    }

    [Fact]
    public void An_unspecified_date_is_local()
    {
        SetZone("Asia/Shanghai");
        Assert.Equal(0, TimeHelper.DateSeconds(new DateTime(1970, 1, 1, 8, 0, 0)));
    }

    /// <summary>
    /// Starting on the 31st must not skip February.
    /// </summary>
    [Fact]
    public void Months_and_years_add_up()
    {
        Assert.Equal(31 + 29 + 31, TimeHelper.MonthDays(new DateTime(2024, 1, 31), 3));
        Assert.Equal(366 + 365, TimeHelper.YearDays(new DateTime(2024, 5, 1), 2));
        Assert.Equal(0, TimeHelper.MonthDays(new DateTime(2024, 1, 31), 0));
    }

    private static void SetZone(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        // .NET caches the local zone and would go on using the old one.
        TimeZoneInfo.ClearCachedData();
    }
}
