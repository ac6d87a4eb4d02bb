/*
 * Numbers task progress in order; TsNull, 0, is distinct from TsUnaccepted, 1.
 */
namespace Orlith;

public sealed class TaskState : CommonEnum<TaskState>
{
    public const int TsNull = 0;
    public const int TsUnaccepted = 1;
    public const int TsOngoing = 2;
    public const int TsCompleted = 3;
}
