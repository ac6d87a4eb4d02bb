/*
 * Numbers the item stores from 1 to 4, between IstNull, 0, and IstMax, 5.
 */
namespace Orlith;

public sealed class ItemStoreType : CommonEnum<ItemStoreType>
{
    public const int IstNull = 0;
    public const int IstElf = 1;
    public const int IstMaterial = 2;
    public const int IstProduct = 3;
    public const int IstOther = 4;
    /// <summary>
    /// One past IstOther, so a loop over the stores stops below it; EnumValues still returns it.
    /// </summary>
    public const int IstMax = 5;
}
