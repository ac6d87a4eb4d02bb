/*
 * Numbers WorthType's values as int constants, which go from 0 straight to 2.
 */
namespace Orlith;

public sealed class WorthType : CommonEnum<WorthType>
{
    public const int WtNull = 0;
    public const int WtCrystalEnd = 2;
    public const int WtBlessEnd = 3;
    public const int WtPermitBegin = 4;
}
