/*
 * Numbers badge rotations in quarter turns: the code times 90 gives the degrees, so 3 is 270.
 */
namespace Orlith;

public sealed class BadgeRotate : CommonEnum<BadgeRotate>
{
    public const int BrAngle0 = 0;
    public const int BrAngle90 = 1;
    public const int BrAngle180 = 2;
    public const int BrAngle270 = 3;
    /// <summary>
    /// Counts the angles and is not one itself, yet EnumValues returns it as a fifth entry.
    /// </summary>
    public const int BrAngleCount = 4;
}
