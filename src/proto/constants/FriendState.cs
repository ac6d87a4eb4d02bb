/*
 * Numbers friend relations as exclusive codes, so one field cannot hold both FsInvite and FsApply.
 */
namespace Orlith;

public sealed class FriendState : CommonEnum<FriendState>
{
    public const int FsNull = 0;
    public const int FsMutual = 1;
    public const int FsInvite = 2;
    public const int FsApply = 3;
    public const int FsInvitable = 4;
}
