/*
 * Numbers the share targets: 1 is ClTwitter, 0 is none.
 */
namespace Orlith;

public sealed class ShareKastoAPI : CommonEnum<ShareKastoAPI>
{
    public const int ClNone = 0;
    public const int ClTwitter = 1;
}
