/*
 * Numbers kinds of thing; the prefix recurs in TaskType, where 3 is TtSaleOrder, not TtFurniture.
 */
namespace Orlith;

public sealed class ThingType : CommonEnum<ThingType>
{
    public const int TtNull = 0;
    public const int TtPraise = 1;
    public const int TtQuicken = 2;
    public const int TtFurniture = 3;
    public const int TtElf = 4;
    public const int TtBadge = 5;
}
