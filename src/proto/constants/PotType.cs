/*
 * Numbers pot kinds; PayType, PlatformType and PropertyType declare PtNull too, so qualify it by
 * class.
 */
namespace Orlith;

public sealed class PotType : CommonEnum<PotType>
{
    public const int PtNull = 0;
    public const int PtSeed = 1;
    public const int PtFruit = 2;
    public const int PtMushroom = 3;
}
