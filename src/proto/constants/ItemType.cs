/*
 * Numbers item kinds from 1 to 18, then 23 and 24. The codes 0 and 19 to 22 have no name, so
 * EnumName returns its fallback for them.
 */
namespace Orlith;

public sealed class ItemType : CommonEnum<ItemType>
{
    public const int ItResource = 1;
    public const int ItMaterials = 2;
    public const int ItSeed = 3;
    public const int ItPlant = 4;
    public const int ItFormula = 5;
    public const int ItPot = 6;
    public const int ItProduct = 7;
    public const int ItDecoration = 8;
    public const int ItGift = 9;
    public const int ItElfSeed = 10;
    public const int ItReconciliation = 11;
    public const int ItBoxTreasure = 12;
    public const int ItBoxPackage = 13;
    public const int ItBadge = 14;
    public const int ItTimer = 15;
    public const int ItEvolution = 16;
    public const int ItPass = 17;
    public const int ItFreeTimer = 18;
    /// <summary>
    /// Lacks the short prefix of its neighbours, and EnumValue matches whole names:
    /// "ItOptionalGift" would give the fallback.
    /// </summary>
    public const int ItemOptionalGift = 23;
    public const int ItElfGift = 24;
}
