/*
 * Numbers platforms from 0 to 13, often splitting by system what ChannelType keeps as one code:
 * CtBilibili is 2 there, while here 2 is Android and 3 is iOS.
 */
namespace Orlith;

public sealed class PlatformType : CommonEnum<PlatformType>
{
    /// <summary>
    /// Stands for all platforms by its note, not for an unknown one, so a plain equality test does
    /// not match it with a given platform.
    /// </summary>
    [CommonEnumNote("全平台")]
    public const int PtNull = 0;
    [CommonEnumNote("Dravo")]
    public const int PtDravo = 1;
    [CommonEnumNote("B站Android")]
    public const int PtBilibili = 2;
    [CommonEnumNote("B站iOS")]
    public const int PtBilibiliIOS = 3;
    [CommonEnumNote("高热Android")]
    public const int PtGaoRe = 4;
    [CommonEnumNote("高热iOS")]
    public const int PtGoaReIOS = 5;
    /// <summary>
    /// Shares its note with PtDravoQucikB, so only name or value tells 6 from 10.
    /// </summary>
    [CommonEnumNote("Dravo渠道")]
    public const int PtDravoQucik = 6;
    [CommonEnumNote("KastoAndroid")]
    public const int PtKasto = 7;
    [CommonEnumNote("KastoiOS")]
    public const int PtKastoIOS = 8;
    [CommonEnumNote("DravoiOS")]
    public const int PtDravoiOS = 9;
    [CommonEnumNote("Dravo渠道")]
    public const int PtDravoQucikB = 10;
    [CommonEnumNote("Tarv安卓")]
    public const int PtTarvFusion = 11;
    [CommonEnumNote("TarvIOS")]
    public const int PtTarvFusionIOS = 12;
    [CommonEnumNote("玩咖")]
    public const int PtHuoUnion = 13;
}
