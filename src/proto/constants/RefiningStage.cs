/*
 * Numbers refining stages from 1 to 4; RsTotal is 6 but sits at index 5, as 5 has no name.
 */
namespace Orlith;

public sealed class RefiningStage : CommonEnum<RefiningStage>
{
    public const int RsNull = 0;
    public const int RsBad = 1;
    public const int RsNormal = 2;
    public const int RsFine = 3;
    public const int RsPerfect = 4;
    public const int RsTotal = 6;
}
