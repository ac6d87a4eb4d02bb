/*
 * Numbers TinyGameType's values as int constants, with 0 as the null one.
 */
namespace Orlith;

public sealed class TinyGameType : CommonEnum<TinyGameType>
{
    public const int TgtNull = 0;
    public const int TgtFishing = 1;
    public const int TgtSweep = 2;
    public const int TgtHamster = 3;
}
