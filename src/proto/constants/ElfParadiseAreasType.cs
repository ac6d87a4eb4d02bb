/*
 * Numbers four paradise areas from 1, so 0 names no area.
 */
namespace Orlith;

public sealed class ElfParadiseAreasType : CommonEnum<ElfParadiseAreasType>
{
    public const int EPOne = 1;
    public const int EPTwo = 2;
    public const int EPThree = 3;
    public const int EPFour = 4;
}
