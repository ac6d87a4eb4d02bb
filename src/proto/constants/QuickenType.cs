/*
 * Separates free quickening, 1, from extra, 2; 0 names neither.
 */
namespace Orlith;

public sealed class QuickenType : CommonEnum<QuickenType>
{
    public const int QtNull = 0;
    public const int QtFree = 1;
    public const int QtExtra = 2;
}
