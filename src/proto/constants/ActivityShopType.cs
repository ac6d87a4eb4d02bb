/*
 * Numbers activity shop kinds; here 0 is AstNull, while ActivitySeasonShopType uses 0 for
 * AstNormal.
 */
namespace Orlith;

public sealed class ActivityShopType : CommonEnum<ActivityShopType>
{
    public const int AstNull = 0;
    public const int AstOther = 1;
    public const int AstStone = 2;
    public const int AstFurniture = 3;
    public const int AstGift = 4;
}
