/*
 * Numbers the player traits that a condition can name, 1 to 8, with 0 for none; comparisons have
 * their own codes in ConditionOperator.
 */
namespace Orlith;

public sealed class PlayerCondition : CommonEnum<PlayerCondition>
{
    public const int PcNull = 0;
    public const int PcRegtime = 1;
    public const int PcAccount = 2;
    public const int PcPlayerUID = 3;
    public const int PcIP = 4;
    public const int PcDeviceCode = 5;
    public const int PcLastlogin = 6;
    public const int PcTopMain = 7;
    public const int PcCharge = 8;
}
