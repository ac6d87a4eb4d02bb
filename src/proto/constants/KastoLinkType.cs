/*
 * Numbers the link operations one by one; FltLink, 2, and FltUnlink, 3, are separate codes, not a
 * flag switched on and off.
 */
namespace Orlith;

public sealed class KastoLinkType : CommonEnum<KastoLinkType>
{
    public const int FltNull = 0;
    public const int FltLogin = 1;
    public const int FltLink = 2;
    public const int FltUnlink = 3;
    public const int FltConfirm = 4;
    public const int FltCheck = 5;
    public const int FltOverlap = 6;
}
