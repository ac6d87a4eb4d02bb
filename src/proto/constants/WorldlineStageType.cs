/*
 * Numbers WorldlineStageType's values as int constants, 0 for null and then 1 to 3.
 */
namespace Orlith;

public sealed class WorldlineStageType : CommonEnum<WorldlineStageType>
{
    public const int WstNull = 0;
    public const int WstOne = 1;
    public const int WstTwo = 2;
    public const int WstThree = 3;
}
