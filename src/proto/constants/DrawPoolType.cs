/*
 * Numbers draw pools; DptStep, 2, and DptStepNormal, 4, are separate codes, so a check for one
 * misses the other.
 */
namespace Orlith;

public sealed class DrawPoolType : CommonEnum<DrawPoolType>
{
    public const int DptNull = 0;
    public const int DptCausal = 1;
    public const int DptStep = 2;
    public const int DptProphesy = 3;
    public const int DptStepNormal = 4;
}
