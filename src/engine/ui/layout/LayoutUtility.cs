namespace Vexa.UI;

/// <summary>What the layout elements of a rectangle say together.</summary>
public static class LayoutUtility
{
    /// <summary>A list to use again; null while it is in use, since an element may ask for others.</summary>
    private static List<ILayoutElement>? spare = [];

    public static float GetMinSize(RectTransform rect, Axis axis) =>
        Ask(rect, axis, static e => e.MinWidth, static e => e.MinHeight);

    /// <summary>Never below the minimum.</summary>
    public static float GetPreferredSize(RectTransform rect, Axis axis) =>
        MathF.Max(GetMinSize(rect, axis), Ask(rect, axis, static e => e.PreferredWidth, static e => e.PreferredHeight));

    public static float GetFlexibleSize(RectTransform rect, Axis axis) =>
        Ask(rect, axis, static e => e.FlexibleWidth, static e => e.FlexibleHeight);

    public static float GetMinWidth(RectTransform rect) => GetMinSize(rect, Axis.Horizontal);
    public static float GetMinHeight(RectTransform rect) => GetMinSize(rect, Axis.Vertical);
    public static float GetPreferredWidth(RectTransform rect) => GetPreferredSize(rect, Axis.Horizontal);
    public static float GetPreferredHeight(RectTransform rect) => GetPreferredSize(rect, Axis.Vertical);
    public static float GetFlexibleWidth(RectTransform rect) => GetFlexibleSize(rect, Axis.Horizontal);
    public static float GetFlexibleHeight(RectTransform rect) => GetFlexibleSize(rect, Axis.Vertical);

    /// <summary>All three sizes. They are asked for again only after the rectangle was marked.</summary>
    internal static LayoutSize GetSizes(RectTransform rect, Axis axis) =>
        (axis == Axis.Horizontal ? rect.Layout.Width : rect.Layout.Height) ?? Measure(rect, axis);

    private static LayoutSize Measure(RectTransform rect, Axis axis)
    {
        if (!rect)
            return default;
        var sizes = new LayoutSize(GetMinSize(rect, axis), GetPreferredSize(rect, axis), GetFlexibleSize(rect, axis));
        // Before its own step a group still gives its old answers.
        if (axis == Axis.Horizontal && rect.Layout.Next > LayoutStep.MeasureWidths)
            rect.Layout.Width = sizes;
        if (axis == Axis.Vertical && rect.Layout.Next > LayoutStep.MeasureHeights)
            rect.Layout.Height = sizes;
        return sizes;
    }

    /// <summary>The largest answer of those with the highest priority that answer at all.</summary>
    private static float Ask(RectTransform rect, Axis axis, Func<ILayoutElement, float> width, Func<ILayoutElement, float> height)
    {
        var found = spare ?? [];
        spare = null;
        rect.SceneObject.GetComponents(found);
        var (best, priority) = (0f, int.MinValue);
        foreach (var element in found)
        {
            if (element is Behaviour { IsActiveAndEnabled: false } || element.LayoutPriority < priority)
                continue;
            var answer = axis == Axis.Horizontal ? width(element) : height(element);
            if (answer < 0)
                continue;
            best = element.LayoutPriority > priority ? answer : MathF.Max(best, answer);
            priority = element.LayoutPriority;
        }
        found.Clear();
        spare = found;
        return best;
    }
}
