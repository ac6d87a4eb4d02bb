/*
 * Numbers the season shop kinds from 0; an unset int reads as AstNormal.
 */
namespace Orlith;

public sealed class ActivitySeasonShopType : CommonEnum<ActivitySeasonShopType>
{
    public const int AstNormal = 0;
    public const int AstFirst = 1;
    public const int AstSecond = 2;
    public const int AstThird = 3;
}
