/*
 * Numbers three ways to change a value, with 0 for none of them.
 */
namespace Orlith;

public sealed class ChangeValueType : CommonEnum<ChangeValueType>
{
    public const int CvtNull = 0;
    public const int CvtAbsolute = 1;
    public const int CvtRatio = 2;
    public const int CvtChoose = 3;
}
