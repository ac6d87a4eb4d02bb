/*
 * Numbers task kinds; 4 and 5 have no name, so TtVisitors, 6, sits at index 4.
 */
namespace Orlith;

public sealed class TaskType : CommonEnum<TaskType>
{
    public const int TtNull = 0;
    public const int TtMain = 1;
    public const int TtBranch = 2;
    public const int TtSaleOrder = 3;
    public const int TtVisitors = 6;
    public const int TtChristmas = 7;
}
