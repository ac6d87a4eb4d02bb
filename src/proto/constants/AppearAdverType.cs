/*
 * Numbers four advert codes from 1, each with a note; 0 gives an empty note.
 */
namespace Orlith;

public sealed class AppearAdverType : CommonEnum<AppearAdverType>
{
    [CommonEnumNote("广告")]
    public const int AtAdver = 1;
    [CommonEnumNote("城镇")]
    public const int AtTown = 2;
    [CommonEnumNote("采集")]
    public const int AtGather = 3;
    [CommonEnumNote("月签")]
    public const int AtSign = 4;
}
