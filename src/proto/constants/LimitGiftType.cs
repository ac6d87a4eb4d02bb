/*
 * Numbers sort keys, as the notes show, not kinds of gift: 0 sorts by id, 1 by discount, 2 by
 * price.
 */
namespace Orlith;

public sealed class LimitGiftType : CommonEnum<LimitGiftType>
{
    [CommonEnumNote("不排序(默认ID排序)")]
    public const int LmNone = 0;
    [CommonEnumNote("折扣排序")]
    public const int LmDisCount = 1;
    [CommonEnumNote("售价排序")]
    public const int LmPrice = 2;
    [CommonEnumNote("开始时间排序")]
    public const int LmBeginTime = 3;
}
