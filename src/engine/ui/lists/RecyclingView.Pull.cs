namespace Vexa.UI;

// For the kinds that load when they are pulled beyond an end.
public abstract partial class RecyclingView<TItem>
{
    private protected virtual (PullEdge Head, PullEdge Tail)? Edges => null;

    public override void OnEndDrag(PointerEventData e)
    {
        // The last move may have come in this very frame.
        FollowPull();
        base.OnEndDrag(e);
        Edges?.Head.Release();
        Edges?.Tail.Release();
    }

    private void FollowPull()
    {
        if (Edges is not var (head, tail) || provide is null)
            return;
        head.Follow(IsDragging ? -Offset : 0);
        tail.Follow(IsDragging ? Offset - LastOffset : 0);
        if (Indicate(head) is { } above)
            PlaceAlong(above, -Offset - LengthOf(above));
        if (Indicate(tail) is { } below)
            PlaceAlong(below, LastOffset - Offset + ViewLength);
    }

    /// <summary>Switches an edge's indicator, and gives it while it is on.</summary>
    private static RectTransform? Indicate(PullEdge edge)
    {
        if (!edge.Indicator)
            return null;
        edge.Indicator.SceneObject.SetActive(edge.State != PullState.Idle);
        return edge.State != PullState.Idle ? edge.Indicator : null;
    }
}
