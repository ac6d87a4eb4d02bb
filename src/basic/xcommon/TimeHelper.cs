namespace XCommon;

/// <summary>The clock on the Unix epoch. Local hours and days follow the zone's standard offset, never daylight saving.</summary>
public static class TimeHelper
{
    public const int OneDayHours = 24;
    public const int OneHourMinutes = 60;
    public const int OneMinuteSeconds = 60;
    public const int OneSecondMilliseconds = 1000;
    public const int OneMillisecondTicks = 10000;
    public const int OneWeekDays = 7;
    public const int OneDayMinutes = OneDayHours * OneHourMinutes;
    public const int OneHourSeconds = OneHourMinutes * OneMinuteSeconds;
    public const int OneDaySeconds = OneDayHours * OneHourSeconds;
    public const int OneWeekSeconds = OneWeekDays * OneDaySeconds;
    public const int OneSecondTicks = OneSecondMilliseconds * OneMillisecondTicks;

    public static readonly DateTime Timestamp = DateTime.UnixEpoch;

    public static long Epoch => Timestamp.Ticks;
    public static DateTime LocalTimestamp => Timestamp.ToLocalTime();
    public static long LocalEpoch => LocalTimestamp.Ticks;

    private static long StandardOffsetSeconds => (long)TimeZoneInfo.Local.BaseUtcOffset.TotalSeconds;

    public static long DateMilliseconds(DateTime date) => (date.ToUniversalTime().Ticks - Epoch) / OneMillisecondTicks;
    public static long DateSeconds(DateTime date) => DateMilliseconds(date) / OneSecondMilliseconds;
    public static long NowMilliseconds() => DateMilliseconds(DateTime.UtcNow);
    public static long NowSeconds() => DateSeconds(DateTime.UtcNow);

    public static long TimestampHours(long timestamp) => (timestamp + StandardOffsetSeconds) / OneHourSeconds;
    public static long TimestampDays(long timestamp) => (timestamp + StandardOffsetSeconds) / OneDaySeconds;
    public static long LocalNowHours() => TimestampHours(NowSeconds());
    public static long LocalNowDays() => TimestampDays(NowSeconds());
    public static long LocalDaysToTimestamp(long days) => days * OneDaySeconds - StandardOffsetSeconds;

    public static DateTime LocalNowDate() => DateTime.Now;
    public static string LocalNowString() => LocalNowDate().ToString();
    public static DateTime TimestampDate(long timestamp) => Timestamp.AddSeconds(timestamp);
    public static DateTime LocalTimestampDate(long timestamp) => TimestampDate(timestamp).ToLocalTime();

    /// <summary>The days of <paramref name="length"/> months, the date's own first.</summary>
    public static int MonthDays(DateTime dateTime, int length)
    {
        var days = 0;
        for (var i = 0; i < length; i++)
        {
            var month = dateTime.AddMonths(i);
            days += DateTime.DaysInMonth(month.Year, month.Month);
        }
        return days;
    }

    public static int OneYearDays(int year) => DateTime.IsLeapYear(year) ? 366 : 365;

    /// <summary>The days of <paramref name="length"/> years, the date's own first.</summary>
    public static int YearDays(DateTime dateTime, int length)
    {
        var days = 0;
        for (var i = 0; i < length; i++)
            days += OneYearDays(dateTime.Year + i);
        return days;
    }

    public static int TimeZone() => TimeZoneInfo.Local.BaseUtcOffset.Hours;
}
