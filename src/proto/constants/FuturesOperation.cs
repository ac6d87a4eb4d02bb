/*
 * Separates selling futures, 1, from buying, 2; 0 names neither.
 */
namespace Orlith;

public sealed class FuturesOperation : CommonEnum<FuturesOperation>
{
    public const int FoNull = 0;
    public const int FoSell = 1;
    public const int FoBuy = 2;
}
