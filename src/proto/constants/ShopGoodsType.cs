/*
 * Separates random goods from necessities; an unset 0 reads as SgtRandom.
 */
namespace Orlith;

public sealed class ShopGoodsType : CommonEnum<ShopGoodsType>
{
    public const int SgtRandom = 0;
    public const int SgtNecessity = 1;
}
