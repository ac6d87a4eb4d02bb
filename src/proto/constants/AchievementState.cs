/*
 * Numbers three achievement states from 0, so index and value coincide.
 */
namespace Orlith;

public sealed class AchievementState : CommonEnum<AchievementState>
{
    public const int AsNull = 0;
    public const int AsOngoing = 1;
    public const int AsCompleted = 2;
}
