/*
 * Numbers two futures cancel codes; FcNull also exists in KastoChannel, so qualify it by class.
 */
namespace Orlith;

public sealed class FuturesCancel : CommonEnum<FuturesCancel>
{
    public const int FcNull = 0;
    public const int FcStart = 1;
    public const int FcOver = 2;
}
