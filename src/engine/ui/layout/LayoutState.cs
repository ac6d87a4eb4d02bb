namespace Vexa.UI;

/// <summary>The steps of a layout, in their order. Heights come after widths, since a text is higher when it is narrower.</summary>
internal enum LayoutStep : byte
{
    MeasureWidths,
    SetWidths,
    MeasureHeights,
    SetHeights,
    Done,
}

/// <summary>What a rectangle asks for along one axis.</summary>
internal readonly record struct LayoutSize(float Min, float Preferred, float Flexible);

/// <summary>What the layout remembers of a rectangle, so that those that haven't changed are neither visited nor measured.</summary>
internal struct LayoutState
{
    /// <summary>The first step that is still to be done for it.</summary>
    public LayoutStep Next;

    /// <summary>Whether it is in the rebuilder's queue.</summary>
    public bool IsQueued;

    /// <summary>Whether the log has said that it doesn't come to rest.</summary>
    public bool WasWarnedOf;

    // Null until they are asked for.
    public bool? IsIgnored;
    public bool? HasFitter;
    public LayoutSize? Width;
    public LayoutSize? Height;

    public void GoBackTo(LayoutStep step)
    {
        if (step < Next)
            Next = step;
        if (step <= LayoutStep.MeasureWidths)
            (IsIgnored, HasFitter, Width) = (null, null, null);
        if (step <= LayoutStep.MeasureHeights)
            Height = null;
    }
}
