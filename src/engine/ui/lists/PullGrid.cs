namespace Vexa.UI;

/// <summary>A grid that is pulled at its head to refresh, and at its tail to load more.</summary>
public class PullGrid : GridView
{
    public PullEdge Head = new();
    public PullEdge Tail = new();

    private protected override (PullEdge Head, PullEdge Tail)? Edges => (Head, Tail);
}
