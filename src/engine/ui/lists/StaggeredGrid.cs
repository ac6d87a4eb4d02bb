namespace Vexa.UI;

/// <summary>
/// A long grid of items that differ in length: each goes to the end of the lane that is shortest. So an item's place depends on
/// all before it, and a jump ahead provides those on the way, unless <see cref="StaggeredOptions.LengthOf"/> tells their lengths.
/// </summary>
public class StaggeredGrid : RecyclingView<StaggeredItem>
{
    private sealed class Lane
    {
        public readonly Lengths Lengths = new();
        public readonly List<int> Indices = [];
    }

    [Setting] private GridViewLayoutParam layout = new() { ColumnOrRowCount = 2 };

    /// <summary>For the entries that have a slot so far: their lane, and which they are in it.</summary>
    private readonly List<(int Lane, int Rank)> places = [];
    private Lane[] lanes = [];
    private StaggeredOptions options = new();

    /// <summary>The entries that have no slot yet count as much as the others do on average.</summary>
    private protected override double Length
    {
        get
        {
            var longest = 0.0;
            foreach (var lane in lanes)
                longest = Math.Max(longest, lane.Lengths.Total(Spacing));
            return places.Count == 0 ? SlotCount * (double)TemplateLength : longest * SlotCount / places.Count;
        }
    }

    private protected override float Margin => options.Margin;

    /// <summary>Shows a number of entries from the first on; can be called again for others.</summary>
    /// <param name="count">The number of entries.</param>
    /// <param name="provider">Gives the item for an index.</param>
    /// <param name="layout">The lanes; null keeps those that it has.</param>
    /// <param name="options">Null for the usual ones.</param>
    public void Init(int count, Func<int, StaggeredItem?> provider, GridViewLayoutParam? layout = null, StaggeredOptions? options = null)
    {
        (this.layout, this.options) = (layout ?? this.layout, options ?? new());
        ForgetSlots();
        Begin(count, provider);
    }

    /// <summary>More entries are taken to come at the end; fewer may be missing anywhere.</summary>
    private protected override void Recount()
    {
        if (SlotCount < places.Count)
            ForgetSlots();
    }

    private void ForgetSlots()
    {
        HideAll();
        places.Clear();
        lanes = [.. Enumerable.Range(0, Math.Max(1, layout.ColumnOrRowCount)).Select(static _ => new Lane())];
    }

    private protected override Slot SlotOf(int index)
    {
        var (lane, rank) = places[index];
        var room = Breadth - layout.Padding1 - layout.Padding2;
        var breadth = layout.ItemWidthOrHeight > 0 ? layout.ItemWidthOrHeight : (room + Spacing) / lanes.Length - Spacing;
        var side = layout.Padding1 + lane * (room - breadth) / Math.Max(1, lanes.Length - 1);
        return new(lanes[lane].Lengths.StartOf(rank, Spacing), lanes[lane].Lengths[rank], side, breadth);
    }

    private protected override void Cover()
    {
        foreach (var lane in lanes)
        {
            for (var rank = lane.Lengths.IndexAt(From, Spacing); rank < lane.Indices.Count && SlotOf(lane.Indices[rank]) is var slot && slot.Start < To; rank++)
            {
                if (slot.End > From)
                    Show(lane.Indices[rank]);
            }
        }
        while (places.Count < SlotCount && ShortestLane().End < To)
            AddSlot();
    }

    private protected override void Reach(int index)
    {
        while (places.Count <= index)
            AddSlot();
    }

    private (int Lane, double End) ShortestLane()
    {
        var shortest = (Lane: 0, End: double.MaxValue);
        for (var i = 0; i < lanes.Length; i++)
        {
            if (lanes[i].Lengths.StartOf(lanes[i].Indices.Count, Spacing) is var end && end < shortest.End)
                shortest = (i, end);
        }
        return shortest;
    }

    private void AddSlot()
    {
        var (index, lane) = (places.Count, ShortestLane().Lane);
        var told = ToldLength(index);
        places.Add((lane, lanes[lane].Indices.Count));
        lanes[lane].Indices.Add(index);
        lanes[lane].Lengths.Add(told ?? TemplateLength);
        if (told is null || IsWanted(SlotOf(index)))
            Show(index);
        if (!IsWanted(SlotOf(index)))
            Hide(index);
    }

    private float? ToldLength(int index) => options.LengthOf is not { } lengthOf || index >= Count
        ? null
        : Guard.Get(this, (lengthOf, index), static (_, ask) => (float?)MathF.Max(1, ask.lengthOf(ask.index)), nameof(options.LengthOf), fallback: null);

    private protected override void Prepare(StaggeredItem item)
    {
        item.Lane = places[item.Index].Lane;
        if (ToldLength(item.Index) is { } length)
            item.RectTransform.SetSizeWithCurrentAnchors(Direction, length);
    }

    private protected override void Measured(StaggeredItem item, float length) => lanes[item.Lane].Lengths[places[item.Index].Rank] = length;
}

/// <summary>An item of a <see cref="StaggeredGrid"/>.</summary>
public class StaggeredItem : RecycledItem
{
    /// <summary>Its column, or its row when the grid scrolls sideways.</summary>
    public int Lane { get; internal set; }
}

/// <summary>What a <see cref="StaggeredGrid"/> is started with.</summary>
public class StaggeredOptions
{
    /// <summary>How far beyond the view items exist.</summary>
    public float Margin;

    /// <summary>The length of the item for an index; without it the items are measured.</summary>
    public Func<int, float>? LengthOf;
}
