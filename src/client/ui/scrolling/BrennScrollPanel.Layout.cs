/*
 * Stacks the active children along one axis, fits the panel's length to them and lets its siblings
 * trail a chosen child. CalculateLayoutInputHorizontal has to run first: it refills the child list
 * and leaves the running end position in accumheight. SetLayoutVertical takes the length from that
 * value, then carries out a requested scroll. Between layouts, LateUpdate calls MoveFollowers,
 * which works on the lists as last recorded.
 */
using Vexa;

namespace Brenn.Vexa5.UI;

// Where the children and the followers stand, and how long the panel is.
public partial class BrennScrollPanel
{
    /// <summary>The part of their way that the followers go in a frame.</summary>
    private const float FollowerPace = 0.35f;

    private static readonly Vector2 pivotVert = new(0.5f, 1);
    private static readonly Vector2 pivotHori = new(0, 0.5f);

    private readonly List<RectTransform> children = [];
    private readonly List<RectTransform> follower = [];

    /// <summary>Where the next child would stand; below 0 in a column.</summary>
    private float accumheight;

    // For the next layout only.
    [Setting] private bool m_needScrollToEnd;
    [Setting] private bool m_needScrollToTop;

    private bool IsRow => dir != Direction.vert;
    private int LayoutAxis => IsRow ? 0 : 1;

    /// <summary>Takes note of the active children.</summary>
    public void RecordChild() => RecordActiveChildren(Transform, children);

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        if (!autoStretch && !followerEnabled)
            return;
        RecordChild();
        if (IsRow)
            PlaceInRow();
        else
            PlaceInColumn();
        if (followerEnabled && children.Count > 0 && Transform.Parent is { } viewport)
            RecordFollowers(viewport);
    }

    public override void SetLayoutVertical()
    {
        base.SetLayoutVertical();
        if (autoStretch)
        {
            var size = rectTransform.SizeDelta;
            // With head 10, space 5 and two children of 100, accumheight ends at 220, or -220 in a
            // column. The length is then 220, last gap included, but 300 in a viewport of 300.
            size[LayoutAxis] = MathF.Max(MathF.Abs(accumheight), ViewportSize[LayoutAxis]);
            rectTransform.SizeDelta = size;
        }
        // Comes after the resize because ScollToEnd measures the panel's rect. If both flags are
        // set, the top wins.
        if (m_needScrollToEnd)
            ScollToEnd();
        if (m_needScrollToTop)
            ScollToTop();
        m_needScrollToEnd = m_needScrollToTop = false;
    }

    private void RecordActiveChildren(Transform parent, List<RectTransform> record)
    {
        record.Clear();
        for (var i = 0; i < parent.ChildCount; i++)
        {
            // The panel is itself a child of the viewport; without the last test it would become
            // its own follower.
            if (parent.GetChild(i) is RectTransform { SceneObject.ActiveInHierarchy: true } child && child != rectTransform)
                record.Add(child);
        }
    }

    private void PlaceInRow()
    {
        accumheight = head;
        foreach (var child in children)
        {
            child.AnchorMin = child.AnchorMax = child.Pivot = pivotHori;
            child.AnchoredPosition = child.AnchoredPosition with { x = accumheight };
            accumheight += child.SizeDelta.x + space;
        }
    }

    private void PlaceInColumn()
    {
        var left = alignmentHorizontal == AlignmentHorizontal.left;
        accumheight = -head;
        foreach (var child in children)
        {
            child.AnchorMin = child.AnchorMax = pivotVert;
            child.Pivot = left ? Vector2.Up : pivotVert;
            // x counts from the top middle, so the left edge of a panel 400 wide is at -200.
            child.AnchoredPosition = new(left ? -rectTransform.Rect.width / 2 : child.AnchoredPosition.x, accumheight);
            accumheight -= child.SizeDelta.y + space;
        }
    }

    private void RecordFollowers(Transform viewport)
    {
        RecordActiveChildren(viewport, follower);
        // With the panel's own anchors and pivot, a follower's position can be set from the
        // panel's in MoveFollowers.
        foreach (var mark in follower)
            (mark.AnchorMin, mark.AnchorMax, mark.Pivot) = (rectTransform.AnchorMin, rectTransform.AnchorMax, rectTransform.Pivot);
        if (!Application.IsPlaying)
            MoveFollowers(1);
    }

    private void MoveFollowers(float pace)
    {
        if (!followerEnabled || followerIndex < 0)
            return;
        // The index wraps: 5 among 3 children is child 2. An empty list would divide by zero, so
        // both callers check the count first.
        var followed = children[followerIndex % children.Count];
        if (!followed)
            return;
        var goal = (rectTransform.AnchoredPosition + followed.AnchoredPosition)[LayoutAxis] + followerOffset;
        foreach (var mark in follower)
        {
            if (!mark)
                continue;
            var position = mark.AnchoredPosition;
            var way = goal - position[LayoutAxis];
            // At pace 0.35 a way of 100 shrinks to 65, then to 42.25; the jump at the end lets it
            // arrive.
            position[LayoutAxis] = MathF.Abs(way) < Negligible ? goal : position[LayoutAxis] + way * pace;
            mark.AnchoredPosition = position;
        }
    }
}
