/*
 * Numbers refresh rules and other time codes. 3 and 8 have no name, so MonthlyZeroRefresh, 4, sits
 * at index 3 and WeeklyZeroRefresh, 9, at index 7.
 */
namespace Orlith;

public sealed class TimeType : CommonEnum<TimeType>
{
    public const int FixedTimeRefresh = 0;
    public const int ZeroRefresh = 1;
    public const int DailyRefresh = 2;
    public const int MonthlyZeroRefresh = 4;
    public const int MonthlyRefresh = 5;
    public const int PassTime = 6;
    public const int WeeklyRefresh = 7;
    public const int WeeklyZeroRefresh = 9;
    public const int DataStatistics = 10;
    public const int RechargeReset = 11;
}
