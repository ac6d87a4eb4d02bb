/*
 * Numbers three formula kinds from 1, with 0 for none.
 */
namespace Orlith;

public sealed class FormulaType : CommonEnum<FormulaType>
{
    public const int FtNull = 0;
    public const int FtAlchemy = 1;
    public const int FtReconcile = 2;
    public const int FtSecret = 3;
}
