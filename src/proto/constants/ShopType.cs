/*
 * Numbers shops up to 11 without 4, so from StFurnitureShop, 5, onward the index is one less than
 * the value. Only the last two carry notes, which tell when they refresh.
 */
namespace Orlith;

public sealed class ShopType : CommonEnum<ShopType>
{
    public const int StNull = 0;
    public const int StSundryShop = 1;
    public const int StPayShop = 2;
    public const int StMysteryShop = 3;
    public const int StFurnitureShop = 5;
    public const int StMarketShop = 6;
    public const int StAlchemyShop = 7;
    public const int StTokensShop = 8;
    public const int StTwistedEggShop = 9;
    [CommonEnumNote("每月五点刷新")]
    public const int StResidentShop = 10;
    [CommonEnumNote("固定时间刷新")]
    public const int StLimitTimeShop = 11;
}
