/*
 * Numbers quota rules; 1 has no name, so SqNever, 2, sits at index 1.
 */
namespace Orlith;

public sealed class ShopQuota : CommonEnum<ShopQuota>
{
    public const int SqNull = 0;
    public const int SqNever = 2;
    public const int SqRefresh = 3;
    public const int SqOwn = 4;
}
