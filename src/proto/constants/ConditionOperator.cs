/*
 * Numbers five comparisons from less to greater, so 6 minus a code mirrors it: McLt, 1, becomes
 * McGt, 5.
 */
namespace Orlith;

public sealed class ConditionOperator : CommonEnum<ConditionOperator>
{
    public const int CoNull = 0;
    public const int McLt = 1;
    public const int McLte = 2;
    public const int McEq = 3;
    public const int McGte = 4;
    public const int McGt = 5;
}
