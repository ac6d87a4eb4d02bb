/*
 * Numbers the parts of a contact that a change can name, 1 to 12, with 0 for none. The codes are
 * not bit flags: 3 is CmSignature, not CmName with CmPortrait.
 */
namespace Orlith;

public sealed class ContactModify : CommonEnum<ContactModify>
{
    public const int CmNull = 0;
    public const int CmName = 1;
    public const int CmPortrait = 2;
    public const int CmSignature = 3;
    public const int CmLevel = 4;
    public const int CmPraiseTimes = 5;
    public const int CmQuickenLevel = 6;
    public const int CmQuickenedTimes = 7;
    public const int CmQuickenedTotal = 8;
    public const int CmElf = 9;
    public const int CmBadge = 10;
    public const int CmDecorates = 11;
    public const int CmHeadFrame = 12;
}
