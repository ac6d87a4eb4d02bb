/*
 * Numbers drop conditions; EhNone and EhUnconditional differ, so an unset 0 does not read as
 * unconditional.
 */
namespace Orlith;

public sealed class ElfHomeDropCondtionType : CommonEnum<ElfHomeDropCondtionType>
{
    public const int EhNone = 0;
    public const int EhUnconditional = 1;
    public const int EhExistItem = 2;
    public const int EhExistElf = 3;
}
