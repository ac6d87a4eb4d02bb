namespace Vexa.UI;

/// <summary>A long list of rows, each as broad as the list and as long as it likes.</summary>
public class ListView : RecyclingView<ListItem>
{
    private readonly Lengths lengths = new();
    private ListOptions options = new();

    /// <summary>The row that stays where it is on the screen when those before it turn out longer or shorter.</summary>
    private int anchor;

    private protected override double Length => lengths.Total(Spacing);
    private protected override float Margin => options.Margin;

    /// <summary>Shows a number of entries from the first on; can be called again for others.</summary>
    public void Init(int count, Func<int, ListItem?> provider, ListOptions? options = null)
    {
        HideAll();
        this.options = options ?? new();
        lengths.Resize(0, 0);
        Begin(count, provider);
    }

    private protected override void Recount() => lengths.Resize(SlotCount, options.EstimatedLength > 0 ? options.EstimatedLength : TemplateLength);

    private protected override Slot SlotOf(int index) => new(lengths.StartOf(index, Spacing), lengths[index], 0, Breadth);

    private protected override void Cover()
    {
        anchor = int.MaxValue;
        foreach (var index in ShownIndices)
        {
            if (index < anchor && SlotOf(index).End > ViewStart)
                anchor = index;
        }
        if (anchor == int.MaxValue)
            anchor = lengths.IndexAt(ViewStart, Spacing);
        for (var i = anchor; i < SlotCount && SlotOf(i) is var slot && slot.Start < To; i++)
        {
            if (slot.End > From)
                Show(i);
        }
        for (var i = anchor - 1; i >= 0 && SlotOf(i).End > From; i--)
            Show(i);
    }

    private protected override void Measured(ListItem item, float length)
    {
        length = MathF.Max(1, length + item.ExtraSpacing);
        if (item.Index < anchor)
            Offset += (double)length - lengths[item.Index];
        lengths[item.Index] = length;
    }
}

/// <summary>A row of a <see cref="ListView"/>.</summary>
public class ListItem : RecycledItem
{
    /// <summary>More room behind this row, as at the end of a section; for its template or the provider to set.</summary>
    public float ExtraSpacing;
}

/// <summary>What a <see cref="ListView"/> is started with.</summary>
public class ListOptions
{
    /// <summary>How far beyond the view rows exist.</summary>
    public float Margin;

    /// <summary>What a row counts for until it has been seen; 0 takes the first template's length.</summary>
    public float EstimatedLength;
}
