/*
 * Numbers five land origins from 1, with 0 for none, so a table of just the lands needs the code
 * minus one.
 */
namespace Orlith;

public sealed class LandFrom : CommonEnum<LandFrom>
{
    public const int LFNone = 0;
    public const int LFGrassLand = 1;
    public const int LFMountain = 2;
    public const int LFLake = 3;
    public const int LFVolcano = 4;
    public const int LFSp = 5;
}
