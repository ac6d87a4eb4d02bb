namespace Vexa;

public enum Axis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>
/// A transform with a rectangle. Its corners hang on two anchors, points in the parent's rectangle from (0, 0) lower left
/// to (1, 1) upper right: size = size delta + distance of the anchors. Where the parent has no rectangle, the anchors
/// lie in its origin.
/// </summary>
public sealed class RectTransform : Transform
{
    [Setting] private Vector2 anchorMin = new(0.5f, 0.5f);
    [Setting] private Vector2 anchorMax = new(0.5f, 0.5f);
    [Setting] private Vector2 pivot = new(0.5f, 0.5f);
    [Setting] private Vector2 anchoredPosition;
    [Setting] private Vector2 sizeDelta = new(100, 100);
    private Vector2 size = new(100, 100);

    /// <summary>Where the anchored position counts from, in the parent's space.</summary>
    private Vector2 reference;

    /// <summary>From the lower-left corner to the pivot, when the children were last arranged.</summary>
    private Vector2 arrangedCorner = new(50, 50);

    internal UI.LayoutState Layout;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Rearrange(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Rearrange(ref anchorMax, value);
    }

    /// <summary>The point of the rectangle that the position speaks of, and about which it turns and scales.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Rearrange(ref pivot, value);
    }

    /// <summary>The pivot's place relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Rearrange(ref anchoredPosition, value);
    }

    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Rearrange(ref sizeDelta, value);
    }

    /// <summary>The rectangle in the transform's own space: the pivot is its origin.</summary>
    public Rect Rect => new(-pivot.x * size.x, -pivot.y * size.y, size.x, size.y);

    public override Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            MustExist();
            if (localPosition == value)
                return;
            anchoredPosition = (Vector2)value - reference;
            localPosition = value;
            Moved();
        }
    }

    /// <summary>Gives the rectangle a size along an axis and leaves anchors and pivot alone.</summary>
    public void SetSizeWithCurrentAnchors(Axis axis, float length)
    {
        var delta = sizeDelta;
        delta[(int)axis] = length - ParentSize[(int)axis] * (anchorMax[(int)axis] - anchorMin[(int)axis]);
        SizeDelta = delta;
    }

    /// <summary>Hangs the rectangle on its parent's left or upper edge, at a distance from it and with a size.</summary>
    internal void SetInsetAndSize(Axis axis, float inset, float length)
    {
        if (axis == Axis.Horizontal)
            (anchorMin.x, anchorMax.x, sizeDelta.x, anchoredPosition.x) = (0, 0, length, inset + length * pivot.x);
        else
            (anchorMin.y, anchorMax.y, sizeDelta.y, anchoredPosition.y) = (1, 1, length, -inset - length * (1 - pivot.y));
        Arrange();
    }

    internal bool HasInsetAndSize(Axis axis, float inset, float length) => axis == Axis.Horizontal
        ? (anchorMin.x, anchorMax.x, sizeDelta.x, anchoredPosition.x) == (0, 0, length, inset + length * pivot.x)
        : (anchorMin.y, anchorMax.y, sizeDelta.y, anchoredPosition.y) == (1, 1, length, -inset - length * (1 - pivot.y));

    /// <summary>Corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var r = Rect;
        corners[0] = TransformPoint(new(r.x, r.y));
        corners[1] = TransformPoint(new(r.x, r.YMax));
        corners[2] = TransformPoint(new(r.XMax, r.YMax));
        corners[3] = TransformPoint(new(r.XMax, r.y));
    }

    private Vector2 ParentSize => Parent is RectTransform rect ? rect.size : default;

    private void Rearrange(ref Vector2 field, Vector2 value)
    {
        MustExist();
        if (SetField(ref field, value))
            Arrange();
    }

    internal override void Settle()
    {
        Arrange();
        base.Settle();
    }

    private protected override void ParentMoved()
    {
        Arrange();
        base.ParentMoved();
    }

    private protected override void TookOver()
    {
        anchoredPosition = localPosition;
        Arrange();
        Mark(Change.Order | Change.Layout);
        // They had no rectangle to hang on before.
        ArrangeChildren();
    }

    /// <summary>Derives size and position from the anchors, here and below; only a real change of size is told.</summary>
    internal void Arrange()
    {
        var parentSize = default(Vector2);
        var parentCorner = default(Vector2);
        if (Parent is RectTransform rect)
        {
            parentSize = rect.size;
            parentCorner = -Vector2.Scale(rect.pivot, rect.size);
        }
        var span = anchorMax - anchorMin;
        reference = parentCorner + Vector2.Scale(parentSize, anchorMin + Vector2.Scale(span, pivot));
        var position = reference + anchoredPosition;
        if (localPosition.x != position.x || localPosition.y != position.y)
        {
            localPosition = new(position.x, position.y, localPosition.z);
            Moved();
        }

        var newSize = Vector2.Scale(parentSize, span) + sizeDelta;
        // A size that is no number would never equal itself, and so change for ever.
        newSize = new(float.IsFinite(newSize.x) ? newSize.x : 0, float.IsFinite(newSize.y) ? newSize.y : 0);
        var resized = newSize != size;
        size = newSize;
        var corner = Vector2.Scale(pivot, size);
        if (!resized && corner == arrangedCorner)
            return;
        arrangedCorner = corner;
        Moved();
        Mark(Change.Layout);
        ArrangeChildren();
        if (resized)
            Owner?.Notify(static c => c.OnRectangleChanged(), nameof(ScriptComponent.OnRectangleChanged));
    }

    private void ArrangeChildren()
    {
        for (var i = 0; i < ChildCount; i++)
        {
            var child = GetChild(i);
            (child as RectTransform)?.Arrange();
            // Who hears of its new size may leave, or take siblings away.
            if (i >= ChildCount || !ReferenceEquals(GetChild(i), child))
                i = -1;
        }
    }
}
