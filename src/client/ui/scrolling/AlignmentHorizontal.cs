/*
 * Picks where a column's children stand horizontally; rows ignore it.
 */
namespace Brenn.Vexa5.UI;

public enum AlignmentHorizontal
{
    left = 1,
    right = 2,
    center = 3,
}
