/*
 * Numbers four activity kinds from 1, separately from ActivitiesType, so 0 matches none.
 */
namespace Orlith;

public sealed class ActivityType : CommonEnum<ActivityType>
{
    public const int AtGatherAddition = 1;
    public const int AtGatherNewMat = 2;
    public const int AtCultureAddition = 3;
    public const int AtSaleAddition = 4;
}
