/*
 * Numbers the activity kinds from 1 to 33 without gaps and gives each a Chinese note for display.
 * Positions count from 0, so IndexOfValue returns the value minus one: AcShop is 10 but sits at
 * index 9.
 */
namespace Orlith;

public sealed class ActivitiesType : CommonEnum<ActivitiesType>
{
    /// <summary>
    /// Notes are found by value: EnumNote(1) returns this one, while EnumNote(0) matches no
    /// constant and returns an empty text. The argument must be an int, since a boxed ushort or
    /// long never equals a boxed int.
    /// </summary>
    [CommonEnumNote("进度类")]
    public const int AcCurrency = 1;
    [CommonEnumNote("签到类")]
    public const int AcSignin = 2;
    [CommonEnumNote("抽奖类")]
    public const int AcLottery = 3;
    [CommonEnumNote("投票类")]
    public const int AcQuestionnaire = 4;
    [CommonEnumNote("小活动")]
    public const int AcAddition = 5;
    [CommonEnumNote("联动活动")]
    public const int AcLinkage = 6;
    [CommonEnumNote("圣诞活动")]
    public const int AcXmas = 7;
    [CommonEnumNote("大根广场")]
    public const int AcXmasTree = 8;
    [CommonEnumNote("限时任务")]
    public const int AcLimit = 9;
    [CommonEnumNote("活动商店")]
    public const int AcShop = 10;
    [CommonEnumNote("大活动")]
    public const int AcWorld = 11;
    [CommonEnumNote("兑换商店")]
    public const int AcExchangeShop = 12;
    [CommonEnumNote("春日焰火")]
    public const int AcFireWork = 13;
    [CommonEnumNote("除夕守岁")]
    public const int AcNewYearEve = 14;
    [CommonEnumNote("储蓄罐")]
    public const int AcSavings = 15;
    [CommonEnumNote("通行证")]
    public const int AcPass = 16;
    [CommonEnumNote("通用活动(轮回卡池)")]
    public const int AcGeneralSommon = 17;
    [CommonEnumNote("通用活动(活动)")]
    public const int AcGeneralActivity = 18;
    [CommonEnumNote("答题活动")]
    public const int AcProblem = 19;
    [CommonEnumNote("拼图活动")]
    public const int AcPuzzle = 20;
    [CommonEnumNote("赛季活动")]
    public const int AcSeason = 21;
    [CommonEnumNote("赛季商店")]
    public const int AcSeasonShop = 22;
    [CommonEnumNote("赛季任务")]
    public const int AcSeasonTask = 23;
    [CommonEnumNote("兑换码邮件")]
    public const int AcMail = 24;
    /// <summary>
    /// Stands beside AcSignin, 2, rather than replacing it, so a check for one sign-in code misses
    /// the other. AcNewLottery and AcNewCurrency likewise have codes apart from AcLottery and
    /// AcCurrency.
    /// </summary>
    [CommonEnumNote("新版七日签到")]
    public const int AcNewSevenSigns = 25;
    [CommonEnumNote("日付累签")]
    public const int AcDayPaySign = 26;
    [CommonEnumNote("新版抽奖类")]
    public const int AcNewLottery = 27;
    [CommonEnumNote("连续充值")]
    public const int AcContinusRecharge = 28;
    [CommonEnumNote("新版进度类")]
    public const int AcNewCurrency = 29;
    [CommonEnumNote("累计消费魔晶")]
    public const int AcCostcrystal = 30;
    [CommonEnumNote("轮盘抽奖")]
    public const int AcRoulette = 31;
    [CommonEnumNote("特殊活动商店")]
    public const int AcSpecialShop = 32;
    [CommonEnumNote("妖精乐园}")]
    public const int AcElfHome = 33;
}
