/*
 * Separates two savings kinds, numbered from 1, so 0 matches neither.
 */
namespace Orlith;

public sealed class SavingsType : CommonEnum<SavingsType>
{
    public const int StNormal = 1;
    public const int StKasto = 2;
}
