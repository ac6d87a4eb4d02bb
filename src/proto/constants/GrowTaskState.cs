/*
 * Numbers grow task states in order; GtDone and GtRewarded differ, so a finished task may still
 * lack its reward.
 */
namespace Orlith;

public sealed class GrowTaskState : CommonEnum<GrowTaskState>
{
    public const int GtNull = 0;
    public const int GtUndo = 1;
    public const int GtDone = 2;
    public const int GtRewarded = 3;
}
