/*
 * Holds four whole-number edge distances and adds up opposite pairs, giving the total that they
 * take from a width or a height.
 */
namespace Vexa;

/// <summary>Distances from the four edges of a rectangle.</summary>
[Setting]
public sealed class RectOffset
{
    public int Left;
    public int Right;
    public int Top;
    public int Bottom;

    public RectOffset()
    {
    }

    public RectOffset(int left, int right, int top, int bottom)
    {
        Left = left;
        Right = right;
        Top = top;
        Bottom = bottom;
    }

    public int Horizontal => Left + Right;
    public int Vertical => Top + Bottom;
}
