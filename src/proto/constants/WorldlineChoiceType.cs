/*
 * Numbers WorldlineChoiceType's values as int constants, 0 for null and then 1 to 3.
 */
namespace Orlith;

public sealed class WorldlineChoiceType : CommonEnum<WorldlineChoiceType>
{
    public const int WctNull = 0;
    public const int WctA = 1;
    public const int WctB = 2;
    public const int WctC = 3;
}
