/*
 * Separates two kinds of area produce; 0 means ApSeed, not "none".
 */
namespace Orlith;

public sealed class AreaProduce : CommonEnum<AreaProduce>
{
    public const int ApSeed = 0;
    public const int ApMaterial = 1;
}
