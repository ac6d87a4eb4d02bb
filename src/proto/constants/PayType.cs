/*
 * Separates in-app purchases, 1, from subscriptions, 2; 0 names neither.
 */
namespace Orlith;

public sealed class PayType : CommonEnum<PayType>
{
    public const int PtNull = 0;
    public const int PtInApp = 1;
    public const int PtSub = 2;
}
