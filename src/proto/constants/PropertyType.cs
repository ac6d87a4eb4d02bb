/*
 * Numbers properties from 0 to 29 without 13. Index and value agree up to PtExtraHarvest, 12;
 * after it the index is one less, so PtMergeItem, 29, sits at index 28.
 */
namespace Orlith;

public sealed class PropertyType : CommonEnum<PropertyType>
{
    public const int PtNull = 0;
    public const int PtCollect = 1;
    public const int PtPlant = 2;
    public const int PtAlchemy = 3;
    public const int PtLuck = 4;
    public const int PtHarvest = 5;
    public const int PtAttribute = 6;
    public const int PtTimeReduce = 7;
    public const int PtCostReduce = 8;
    public const int PtEffortGain = 9;
    public const int PtEffortSpeed = 10;
    public const int PtElementGain = 11;
    public const int PtExtraHarvest = 12;
    /// <summary>
    /// Follows the unused 13, for which EnumName returns its fallback.
    /// </summary>
    public const int PtFormulaProficiency = 14;
    public const int PtObjectModify = 15;
    public const int PtTinyGameTimes = 16;
    public const int PtGatherArea = 17;
    /// <summary>
    /// Limits come in pairs, "at most" on the even code and "at least" on the next: 18 and 19, 20
    /// and 21, 22 and 23.
    /// </summary>
    public const int PtGatherNumLte = 18;
    public const int PtGatherNumGte = 19;
    public const int PtGatherPropEqLte = 20;
    public const int PtGatherPropEqGte = 21;
    public const int PtGatherPropDiLte = 22;
    public const int PtGatherPropDiGte = 23;
    public const int PtFoundTimes = 24;
    public const int PtMergePlant = 25;
    public const int PtMergeExp = 26;
    public const int PtMergeElfRarity = 27;
    public const int PtMergeTime = 28;
    public const int PtMergeItem = 29;
}
