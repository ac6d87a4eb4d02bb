namespace Vexa.UI;

/// <summary>The lanes of a <see cref="StaggeredGrid"/>: columns when it scrolls up and down, else rows.</summary>
[Setting]
public class GridViewLayoutParam
{
    /// <summary>Before the first lane.</summary>
    public float Padding1;

    /// <summary>Behind the last one.</summary>
    public float Padding2;

    public int ColumnOrRowCount;

    /// <summary>How broad a lane is; the room that is left lies between them. At 0 they share all the room.</summary>
    public float ItemWidthOrHeight;
}
