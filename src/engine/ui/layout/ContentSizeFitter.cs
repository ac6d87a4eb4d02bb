namespace Vexa.UI;

/// <summary>Gives the rectangle the size that its own layout elements ask for.</summary>
[Requires(typeof(RectTransform))]
public class ContentSizeFitter : ScriptComponent, ILayoutController
{
    public enum FitMode
    {
        Unconstrained,
        MinSize,
        PreferredSize,
    }

    [Setting] private FitMode horizontalFit;
    [Setting] private FitMode verticalFit;

    public FitMode HorizontalFit { get => horizontalFit; set => Set(ref horizontalFit, value); }
    public FitMode VerticalFit { get => verticalFit; set => Set(ref verticalFit, value); }

    /// <summary>Can be called at any time to fit at once.</summary>
    public void SetLayoutHorizontal() => Fit(Axis.Horizontal, horizontalFit);

    public void SetLayoutVertical() => Fit(Axis.Vertical, verticalFit);

    /// <summary>What it is going to choose, by the sizes that the layout has measured; null along an axis that it leaves alone.</summary>
    internal float? SizeAlong(Axis axis) => (axis == Axis.Horizontal ? horizontalFit : verticalFit) switch
    {
        FitMode.Unconstrained => null,
        FitMode.MinSize => LayoutUtility.GetSizes((RectTransform)Transform, axis).Min,
        _ => LayoutUtility.GetSizes((RectTransform)Transform, axis).Preferred,
    };

    private void Fit(Axis axis, FitMode mode)
    {
        var rect = (RectTransform)Transform;
        if (mode != FitMode.Unconstrained)
            LayoutRebuilder.Resize(rect, axis, mode == FitMode.MinSize ? LayoutUtility.GetMinSize(rect, axis) : LayoutUtility.GetPreferredSize(rect, axis));
    }
}
