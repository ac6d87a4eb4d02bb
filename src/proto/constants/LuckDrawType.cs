/*
 * Uses the number of draws as the code, so LdtTen is 10 at index 1.
 */
namespace Orlith;

public sealed class LuckDrawType : CommonEnum<LuckDrawType>
{
    public const int LdtOne = 1;
    public const int LdtTen = 10;
}
