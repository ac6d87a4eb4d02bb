/*
 * Numbers five kinds of elf holder from 1 to 5, keeping 0, EhtNull, for no holder.
 */
namespace Orlith;

public sealed class ElfHolderType : CommonEnum<ElfHolderType>
{
    public const int EhtNull = 0;
    public const int EhtGather = 1;
    public const int EhtCultivate = 2;
    public const int EhtAlchemy = 3;
    public const int EhtCaravan = 4;
    public const int EhtMerge = 5;
}
