/*
 * Numbers the step pools by what they offer: 1 a discount, 2 raised odds, 3 a reward.
 */
namespace Orlith;

public sealed class StepDrawType : CommonEnum<StepDrawType>
{
    public const int SdtNull = 0;
    [CommonEnumNote("打折卡池")]
    public const int SdtDiscount = 1;
    [CommonEnumNote("概率提高卡池")]
    public const int SdtUp = 2;
    [CommonEnumNote("奖励卡池")]
    public const int SdtReward = 3;
}
