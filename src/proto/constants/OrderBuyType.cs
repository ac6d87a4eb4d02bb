/*
 * Numbers what an order buys, 1 to 12, with 0 for none. Some notes tell where a gift is set up: 配表
 * means a configuration table, 后台 the admin back end.
 */
namespace Orlith;

public sealed class OrderBuyType : CommonEnum<OrderBuyType>
{
    public const int ObtNull = 0;
    [CommonEnumNote("魔晶充值")]
    public const int ObtRecharge = 1;
    [CommonEnumNote("月卡")]
    public const int ObtMonthly = 2;
    [CommonEnumNote("通行证")]
    public const int ObtPass = 3;
    [CommonEnumNote("条件礼包(配表)")]
    public const int ObtPresent = 4;
    /// <summary>
    /// Covers returning, outfit, discount, self-chosen and elf skin gifts under one code, so the
    /// code alone does not tell which was bought. Self-chosen gifts also have ObtOptional, 10.
    /// </summary>
    [CommonEnumNote("回归礼包 换装礼包 特惠礼包 自选礼包 妖精皮肤礼包(礼包后台开启)")]
    public const int ObtLimitPresent = 5;
    [CommonEnumNote("储蓄罐")]
    public const int ObtSavings = 6;
    [CommonEnumNote("每日每周礼包(配表)")]
    public const int ObtRegularPresent = 7;
    [CommonEnumNote("贤者祝福")]
    public const int ObtAutoCard = 8;
    [CommonEnumNote("日付累签(活动后台)")]
    public const int ObtDayPay = 9;
    [CommonEnumNote("自选礼包(礼包后台)")]
    public const int ObtOptional = 10;
    [CommonEnumNote("队列礼包(配表)")]
    public const int ObtQuePresent = 11;
    [CommonEnumNote("新手礼包(配表)")]
    public const int ObtNovicePresent = 12;
}
