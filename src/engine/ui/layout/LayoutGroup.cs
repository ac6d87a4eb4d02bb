namespace Vexa.UI;

/// <summary>Base of the components that arrange the active children of their object.</summary>
[Requires(typeof(RectTransform))]
public abstract class LayoutGroup : ScriptComponent, ILayoutElement, ILayoutGroup
{
    [Setting] private RectOffset padding = new();
    [Setting] private TextAnchor childAlignment;
    private readonly float[] min = new float[2];
    private readonly float[] preferred = new float[2];
    private readonly float[] flexible = new float[2];

    /// <summary>Room between the edge and the children; assign it anew after changing it.</summary>
    public RectOffset Padding
    {
        get => padding;
        set
        {
            padding = value;
            Mark();
        }
    }

    /// <summary>Where the children stand in room that they don't fill.</summary>
    public TextAnchor ChildAlignment
    {
        get => childAlignment;
        set => Set(ref childAlignment, value);
    }

    public float MinWidth => min[0];
    public float PreferredWidth => preferred[0];
    public float FlexibleWidth => flexible[0];
    public float MinHeight => min[1];
    public float PreferredHeight => preferred[1];
    public float FlexibleHeight => flexible[1];
    public int LayoutPriority => 0;

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The children that take part, in order. One that is placed hears of it, and may then leave or force the layout anew.</summary>
    protected List<RectTransform> Arranged { get; } = [];

    public virtual void CalculateLayoutInputHorizontal()
    {
        Arranged.Clear();
        var rect = RectTransform;
        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform { Owner.ActiveInHierarchy: true } child
                && !(child.Layout.IsIgnored ??= child.GetComponent<LayoutElement>() is { IsActiveAndEnabled: true, IgnoreLayout: true }))
                Arranged.Add(child);
        }
    }

    public abstract void CalculateLayoutInputVertical();
    public abstract void SetLayoutHorizontal();
    public abstract void SetLayoutVertical();

    protected void SetTotals(Axis axis, float minimum, float wanted, float share) =>
        (min[(int)axis], preferred[(int)axis], flexible[(int)axis]) = (minimum, wanted, share);

    protected float PaddingAlong(Axis axis) => axis == Axis.Horizontal ? padding.Horizontal : padding.Vertical;

    /// <summary>Where content of a length begins, from the left or the upper edge.</summary>
    protected float StartOffset(Axis axis, float length)
    {
        var free = RectTransform.Rect.Size[(int)axis] - PaddingAlong(axis) - length;
        return (axis == Axis.Horizontal ? padding.Left : padding.Top) + free * AlignmentAlong(axis);
    }

    /// <summary>0 at the left or upper edge, 1 at the other.</summary>
    protected float AlignmentAlong(Axis axis) => (axis == Axis.Horizontal ? (int)childAlignment % 3 : (int)childAlignment / 3) * 0.5f;

    /// <summary>Puts a child at a distance from the left or the upper edge, and gives it a size unless that is null.</summary>
    protected void Place(RectTransform child, Axis axis, float offset, float? size)
    {
        if (!child || !ReferenceEquals(child.Parent?.Owner, Owner))
            return;
        // A fitter has the last word on the size; the pivot stays where the group wants it.
        if (size is { } room && FitterOf(child)?.SizeAlong(axis) is { } fitted)
            (offset, size) = (offset + (room - fitted) * (axis == Axis.Horizontal ? child.Pivot.x : 1 - child.Pivot.y), fitted);
        LayoutRebuilder.Place(child, axis, offset, size ?? child.SizeDelta[(int)axis]);
    }

    private static ContentSizeFitter? FitterOf(RectTransform child) =>
        (child.Layout.HasFitter ??= child.GetComponent<ContentSizeFitter>() is { IsActiveAndEnabled: true }) ? child.GetComponent<ContentSizeFitter>() : null;
}
