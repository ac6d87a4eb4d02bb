/*
 * Numbers two subscriptions; unlike ItemSpecial with IsMonthlyBoth, it has no code for both.
 */
namespace Orlith;

public sealed class RechargeSubscribe : CommonEnum<RechargeSubscribe>
{
    public const int RsNull = 0;
    public const int RsCrystal = 1;
    public const int RsBless = 2;
}
