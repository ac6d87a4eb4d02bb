/*
 * Separates manual from automatic planting; an unset 0 reads as Manual.
 */
namespace Orlith;

public sealed class Potting_PlantMode : CommonEnum<Potting_PlantMode>
{
    public const int Manual = 0;
    public const int Auto = 1;
}
