/*
 * Numbers handbook sections from 1; HtDecorate jumps to 10 but sits at index 3.
 */
namespace Orlith;

public sealed class HandbookType : CommonEnum<HandbookType>
{
    public const int HtElf = 1;
    public const int HtMaterial = 2;
    public const int HtProduct = 3;
    public const int HtDecorate = 10;
}
