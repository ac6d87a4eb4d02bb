/// <summary>Where a view is between closed and open.</summary>
public enum ViewAniState
{
    None = 0,
    Opening = 1,
    Opened = 2,
    Closing = 3,
    Closed = 4,
}
