/*
 * Measures and places children in equal cells, filling each row before the next. The number of
 * rows follows from the number of columns, which without a fixed count follows from the current
 * width, so the width must be settled before the vertical pass measures or arranges.
 */
namespace Vexa.UI;

/// <summary>Puts the children in cells of one size, row by row.</summary>
public class GridLayoutGroup : LayoutGroup
{
    [Setting] private Vector2 cellSize = new(100, 100);
    [Setting] private Vector2 spacing;
    [Setting] private int columns;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }
    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Cells in a row; 0 is as many as fit.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>
    /// One spacing is added because n cells have only n - 1 gaps: at width 320 without padding,
    /// cells of 100 and spacing 10 give 330 / 110 = 3 columns. The small extra keeps rounding from
    /// losing the last one.
    /// </summary>
    private int UsedColumns => columns > 0
        ? columns
        : Math.Max(1, (int)((RectTransform.Rect.width - Padding.Horizontal + spacing.x + 0.001f) / (cellSize.x + spacing.x)));

    /// <summary>
    /// Rounds up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows.
    /// </summary>
    private int Rows => (Arranged.Count + UsedColumns - 1) / UsedColumns;

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        // Without a fixed count it prefers a nearly square grid: 7 children ask for 3 columns,
        // while the minimum stays at one.
        var wanted = columns > 0 ? columns : (int)MathF.Ceiling(MathF.Sqrt(Arranged.Count));
        SetTotals(Axis.Horizontal, Length(columns > 0 ? columns : 1, Axis.Horizontal), Length(wanted, Axis.Horizontal), -1);
    }

    public override void CalculateLayoutInputVertical()
    {
        var height = Length(Rows, Axis.Vertical);
        SetTotals(Axis.Vertical, height, height, -1);
    }

    /// <summary>
    /// Two children in five columns are aligned as a block of two cells, not five.
    /// </summary>
    public override void SetLayoutHorizontal() => Arrange(Axis.Horizontal, Math.Min(UsedColumns, Arranged.Count));
    public override void SetLayoutVertical() => Arrange(Axis.Vertical, Rows);

    private float Length(int cells, Axis axis) =>
        PaddingAlong(axis) + cells * cellSize[(int)axis] + Math.Max(0, cells - 1) * spacing[(int)axis];

    private void Arrange(Axis axis, int cells)
    {
        var start = StartOffset(axis, Length(cells, axis) - PaddingAlong(axis));
        var step = cellSize[(int)axis] + spacing[(int)axis];
        // With 3 columns, child 5 lands in column 2 and row 1, both counted from 0.
        for (var i = 0; i < Arranged.Count; i++)
            Place(Arranged[i], axis, start + (axis == Axis.Horizontal ? i % UsedColumns : i / UsedColumns) * step, cellSize[(int)axis]);
    }
}
