/*
 * Separates system mail, 2, from other mail, 1; 0 names neither.
 */
namespace Orlith;

public sealed class MailType : CommonEnum<MailType>
{
    public const int MtNull = 0;
    public const int MtOther = 1;
    public const int MtSystem = 2;
}
