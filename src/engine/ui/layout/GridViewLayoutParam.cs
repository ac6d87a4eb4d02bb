namespace Vexa.UI;

/// <summary>How a long list lays out its items in a grid.</summary>
public class GridViewLayoutParam
{
    /// <summary>Before the first item of a row or column.</summary>
    public float Padding1;

    /// <summary>Behind the last one.</summary>
    public float Padding2;

    public int ColumnOrRowCount;
    public float ItemWidthOrHeight;
}
