namespace Vexa.UI;

/// <summary>A long grid of cells of one size. It fills a line across the view, then the next.</summary>
public class GridView : RecyclingView<GridItem>
{
    [Setting] private GridSettings cells = new();
    private GridOptions options = new();

    /// <summary>Assign it anew after changing it.</summary>
    public GridSettings Cells { get => cells; set => SetAndRefit(ref cells, value); }

    private protected override double Length => SlotCount == 0 ? 0 : SlotOf(SlotCount - 1).End;
    private protected override float Margin => options.ExtraLines * LineStep;

    private float CellLength => MathF.Max(1, cells.Size[(int)Direction]);
    private float LineStep => MathF.Max(1, CellLength + Spacing);
    private float CellStep => MathF.Max(1, cells.Size[(int)Across] + cells.Gap);
    private int PerLine => cells.PerLine > 0 ? cells.PerLine : Math.Max(1, (int)((Breadth + cells.Gap + 0.001f) / CellStep));

    /// <summary>Shows a number of entries from the first on; can be called again for others.</summary>
    public void Init(int count, Func<int, GridItem?> provider, GridOptions? options = null)
    {
        HideAll();
        this.options = options ?? new();
        Begin(count, provider);
    }

    private protected override Slot SlotOf(int index)
    {
        var (line, place) = Math.DivRem(index, PerLine);
        return new((double)line * LineStep, CellLength, place * CellStep, cells.Size[(int)Across]);
    }

    private protected override void Cover()
    {
        var firstLine = Math.Max(0, Math.Floor((From - CellLength) / LineStep) + 1);
        for (var i = (int)Math.Min(SlotCount, firstLine * PerLine); i < SlotCount && SlotOf(i).Start < To; i++)
            Show(i);
    }

    private protected override void Prepare(GridItem item)
    {
        var (line, place) = Math.DivRem(item.Index, PerLine);
        (item.Row, item.Column) = Direction == Axis.Vertical ? (line, place) : (place, line);
        item.RectTransform.SetSizeWithCurrentAnchors(Direction, CellLength);
    }
}

/// <summary>A cell of a <see cref="GridView"/>.</summary>
public class GridItem : RecycledItem
{
    public int Row { get; internal set; }
    public int Column { get; internal set; }
}

/// <summary>The cells of a <see cref="GridView"/>.</summary>
[Setting]
public class GridSettings
{
    public Vector2 Size = new(100, 100);

    /// <summary>Room between the cells of a line; that between the lines is the view's spacing.</summary>
    public float Gap;

    /// <summary>0 is as many as fit.</summary>
    public int PerLine;
}

/// <summary>What a <see cref="GridView"/> is started with.</summary>
public class GridOptions
{
    /// <summary>How many lines exist beyond each end of the view.</summary>
    public int ExtraLines;
}
