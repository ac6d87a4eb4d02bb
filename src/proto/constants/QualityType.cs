/*
 * Numbers four qualities from 1, so a missing quality, 0, does not read as QtInferior.
 */
namespace Orlith;

public sealed class QualityType : CommonEnum<QualityType>
{
    public const int QtNull = 0;
    public const int QtInferior = 1;
    public const int QtNormal = 2;
    public const int QtWell = 3;
    public const int QtBlink = 4;
}
