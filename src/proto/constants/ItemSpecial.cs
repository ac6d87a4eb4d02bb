/*
 * Names particular item codes, where ItemType numbers kinds of item. The codes have gaps and are
 * not sorted: IsMedal, 616, stands before IsMagicExp, 605. Neither a position nor a range check
 * can therefore replace a comparison by value.
 */
namespace Orlith;

public sealed class ItemSpecial : CommonEnum<ItemSpecial>
{
    public const int IsGold = 500;
    public const int IsCrystal = 501;
    public const int IsMetallurgyCrushed = 502;
    public const int IsCharacterExp = 507;
    public const int IsFurnitureCoin = 508;
    public const int IsFuturesCoin = 509;
    public const int IsGoldenKey = 510;
    public const int IsRainbowKey = 511;
    public const int IsTimeConfetti = 518;
    public const int IsFreeTimeItem = 519;
    public const int IsPlantCoin = 525;
    public const int IsPassPermit = 526;
    public const int IsElfLetter = 535;
    public const int IsMemoryKey = 536;
    public const int IsTinyGameTicket = 537;
    public const int IsTownStudyTicket = 538;
    public const int IsFurnitureExploreTicket = 539;
    public const int IsDrawLowTicket = 540;
    public const int IsDawMediateTicket = 541;
    public const int IsDawHighTicket = 542;
    public const int IsPigBlankCrystal = 543;
    public const int IsMedal = 616;
    public const int IsMagicExp = 605;
    public const int IsWaterStone = 606;
    public const int IsMonthlyCrystal = 609;
    public const int IsMonthlyBless = 610;
    /// <summary>
    /// Has a number of its own and is no combination of 609 and 610, so a check for
    /// IsMonthlyCrystal or IsMonthlyBless alone does not match it.
    /// </summary>
    public const int IsMonthlyBoth = 611;
    /// <summary>
    /// The two badge codes lie far above the rest, so an array indexed by code would need 50003
    /// slots.
    /// </summary>
    public const int IsCBBadge1 = 50001;
    public const int IsCBBadge2 = 50002;
    public const int IsWishBottle = 613;
    public const int IsPassCurrency = 617;
    public const int IsSeasonCoin = 625;
    public const int IsDaySignCoin = 628;
    public const int IsAdvertisingVouncher = 629;
    public const int IsElfHomeToken = 631;
    public const int IsElfHomeDiamond = 641;
}
