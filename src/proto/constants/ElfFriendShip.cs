/*
 * Numbers three friendship levels from 0, so the default is a real level, EfsNormal.
 */
namespace Orlith;

public sealed class ElfFriendShip : CommonEnum<ElfFriendShip>
{
    public const int EfsNormal = 0;
    public const int EfsAmity = 1;
    public const int EfsIntimate = 2;
}
