namespace Vexa.UI;

/// <summary>
/// Base of the long lists: only the items in view exist, and those that leave it are used again. A function provides the item
/// for an index, counted from 0: it calls <see cref="Take"/>, fills the item in and returns it.
/// </summary>
/// <remarks>
/// Far down a long list a float has no room for fractions of a pixel. So places along the list are doubles, and the content is
/// only a carrier the size of the view, which stands for the part from <see cref="origin"/> on and never moves far.
/// </remarks>
public abstract partial class RecyclingView<TItem> : ScrollRect where TItem : RecycledItem
{
    private const float FarthestCarried = 4096;

    /// <summary>A jump aims by estimates, which the items that come into view correct.</summary>
    private const int AimsPerJump = 8;

    [Setting] private Axis direction = Axis.Vertical;
    [Setting] private RectOffset padding = new();
    [Setting] private float spacing;
    private double origin;
    private Goal? goal;
    private (double Offset, Vector2 ViewSize) filledFor;
    private bool needsFilling;
    private bool needsFitting;
    private bool filling;

    /// <summary>Where an item lies inside the padding: along the list, and across it.</summary>
    private protected readonly record struct Slot(double Start, float Length, float Side, float Breadth)
    {
        public double End => Start + Length;
    }

    /// <summary>A place to jump to: a distance on from an item, or else from a share of the whole way.</summary>
    private readonly record struct Goal(int? Index = null, float Share = 0, double Further = 0);

    /// <summary>The way it scrolls; to be chosen before <c>Init</c>.</summary>
    public Axis Direction { get => direction; set => SetAndRefit(ref direction, value); }

    /// <summary>Room between the edges and the items; assign it anew after changing it.</summary>
    public RectOffset Padding { get => padding; set => SetAndRefit(ref padding, value); }

    /// <summary>Room between an item and the one behind it.</summary>
    public float Spacing { get => spacing; set => SetAndRefit(ref spacing, value); }

    /// <summary>The number of entries. Setting it keeps the place, as far as the list still reaches, and refreshes the items.</summary>
    public int Count
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            field = value;
            RefreshAll();
        }
    }

    /// <summary>How far the view has come from the beginning; negative while it is pulled beyond.</summary>
    public double Offset
    {
        get => origin + Carried;
        private protected set => origin = value - Carried;
    }

    /// <summary>The count that the slots are made for; <see cref="Count"/> can run ahead of it while items are provided.</summary>
    private protected int SlotCount { get; private set; }

    /// <summary>From the start of the first item to the end of the last.</summary>
    private protected abstract double Length { get; }

    /// <summary>How far beyond the view items exist.</summary>
    private protected abstract float Margin { get; }

    private protected double ViewStart => Offset - PaddingBefore(direction);
    private protected double From => ViewStart - Margin;
    private protected double To => ViewStart + ViewLength + Margin;
    private protected Axis Across => direction == Axis.Vertical ? Axis.Horizontal : Axis.Vertical;
    private protected float Breadth => Viewport.Rect.Size[(int)Across] - PaddingAlong(Across);

    private float ViewLength => Viewport.Rect.Size[(int)direction];
    private double LastOffset => Math.Max(0, Length + PaddingAlong(direction) - ViewLength);
    private float Carried => !Content ? 0 : direction == Axis.Vertical ? Content.AnchoredPosition.y : -Content.AnchoredPosition.x;

    /// <summary>Brings an item to the beginning of the view, or a distance into it, as far as the list reaches.</summary>
    public void ScrollTo(int index, float inset = 0) => Jump(new(Index: index, Further: -inset));

    private protected abstract Slot SlotOf(int index);

    /// <summary>Calls <see cref="Show"/> for every slot between <see cref="From"/> and <see cref="To"/>.</summary>
    private protected abstract void Cover();

    /// <summary>The slots have to follow <see cref="SlotCount"/>.</summary>
    private protected virtual void Recount()
    {
    }

    /// <summary>For kinds whose slots come about one by one: makes them up to an index.</summary>
    private protected virtual void Reach(int index)
    {
    }

    /// <summary>Starts anew at the beginning. The kind has forgotten its slots.</summary>
    private protected void Begin(int count, Func<int, TItem?> provider)
    {
        if (!Content)
            Content = new SceneObject("Content").AddComponent<RectTransform>();
        Content.SetParent(Viewport, false);
        (Content.AnchorMin, Content.AnchorMax, Content.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        (Horizontal, Vertical) = (direction == Axis.Horizontal, direction == Axis.Vertical);
        (Content.AnchoredPosition, Velocity, origin, goal, SlotCount) = (default, default, 0, null, 0);
        provide = provider;
        Count = count;
    }

    /// <summary>For the settings that move or resize the slots.</summary>
    private protected void SetAndRefit<T>(ref T field, T value)
    {
        Set(ref field, value);
        // Also for the same record as before: it was changed inside.
        needsFilling = needsFitting = true;
    }

    private protected override (float Before, float After) Hidden(Axis axis) => axis != direction || provide is null
        ? default
        : ((float)(Offset + (Edges?.Head.HeldOpen ?? 0)), (float)(LastOffset - Offset + (Edges?.Tail.HeldOpen ?? 0)));

    private protected override void ScrollToShare(Axis axis, float share)
    {
        if (axis == direction)
            Jump(new(Share: share));
    }

    private protected override void AfterMoving()
    {
        if (needsFilling || filledFor != (Offset, Viewport.Rect.Size))
            Fill();
        if (IsActiveAndEnabled)
            FollowPull();
    }

    private void Jump(Goal to)
    {
        (goal, Velocity) = (to, default);
        Fill();
    }

    /// <summary>Makes the items agree with the view. What can't be done now is done in the next frame in which the list runs.</summary>
    private void Fill()
    {
        needsFilling = true;
        if (filling || provide is null || !IsActiveAndEnabled || !Content)
            return;
        (filling, needsFilling) = (true, false);
        try
        {
            FollowCount();
            if (needsFitting || filledFor.ViewSize != Viewport.Rect.Size)
                FitAll();
            if (MathF.Abs(Carried) > FarthestCarried)
                (origin, Content.AnchoredPosition) = (Offset, default);
            if (goal is { } to)
                Approach(to);
            else
                Exchange();
            PlaceAll();
            pool.SwitchOffSpares();
            filledFor = (Offset, Viewport.Rect.Size);
        }
        catch (MissingObjectException) when (IsDestroyed)
        {
            // The provider has destroyed the list.
        }
        finally
        {
            filling = false;
        }
    }

    private void FollowCount()
    {
        if (Count == SlotCount)
            return;
        if (Count < SlotCount)
            goal ??= new(Further: Offset);
        SlotCount = Count;
        HideWhere(static (view, index) => index >= view.SlotCount);
        Recount();
    }

    private void Approach(Goal to)
    {
        goal = null;
        int? index = to.Index is { } wanted && SlotCount > 0 ? Math.Clamp(wanted, 0, SlotCount - 1) : null;
        if (index is not null)
            Reach(index.Value);
        for (var aim = 0; aim < AimsPerJump; aim++)
        {
            // The first item is shown with the padding before it.
            var start = index is null ? to.Share * LastOffset : index == 0 ? 0 : PaddingBefore(direction) + SlotOf(index.Value).Start;
            var offset = Math.Clamp(start + to.Further, 0, LastOffset);
            if (aim > 0 && Math.Abs(offset - Offset) < 0.001)
                return;
            Offset = offset;
            Exchange();
        }
    }

    private void Exchange()
    {
        HideOutOfView();
        Cover();
        // Items that turned out longer than expected have pushed others out.
        HideOutOfView();
    }

    private void HideOutOfView() => HideWhere(static (view, index) => !view.IsWanted(view.SlotOf(index)));

    private protected bool IsWanted(Slot slot) => slot.End > From && slot.Start < To;

    private void PlaceAll()
    {
        foreach (var (index, item) in shown)
        {
            if (item)
                PlaceAlong(item.RectTransform, PaddingBefore(direction) + SlotOf(index).Start - origin);
        }
    }

    private void PlaceAlong(RectTransform rect, double inset) => LayoutRebuilder.Place(rect, direction, (float)inset, rect.Rect.Size[(int)direction]);

    private float PaddingBefore(Axis axis) => axis == Axis.Horizontal ? padding.Left : padding.Top;
    private float PaddingAlong(Axis axis) => axis == Axis.Horizontal ? padding.Horizontal : padding.Vertical;
}
