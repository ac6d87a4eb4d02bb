/*
 * Numbers the channels from 0 to 6. PlatformType has its own numbers for similar names: CtGaoRe is
 * 3 but PtGaoRe is 4, so a code of one must not be read as the other.
 */
namespace Orlith;

public sealed class ChannelType : CommonEnum<ChannelType>
{
    [CommonEnumNote("空")]
    public const int CtNull = 0;
    [CommonEnumNote("Dravo")]
    public const int CtDravo = 1;
    [CommonEnumNote("B站")]
    public const int CtBilibili = 2;
    [CommonEnumNote("高热")]
    public const int CtGaoRe = 3;
    [CommonEnumNote("Kasto")]
    public const int CtKasto = 4;
    [CommonEnumNote("Tarv")]
    public const int CtTarvFusion = 5;
    [CommonEnumNote("玩咖")]
    public const int CtHuoUnion = 6;
}
