namespace Brenn.Vexa5.UI;

/// <summary>Column or row, and both reversed.</summary>
public enum Direction : byte
{
    vert = 0,
    hori = 1,
    vertR = 2,
    horiR = 3,
}
