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

    public FitMode HorizontalFit
    {
        get => horizontalFit;
        set
        {
            horizontalFit = value;
            Mark();
        }
    }

    public FitMode VerticalFit
    {
        get => verticalFit;
        set
        {
            verticalFit = value;
            Mark();
        }
    }

    /// <summary>Can be called at any time to fit at once.</summary>
    public void SetLayoutHorizontal() => Fit(Axis.Horizontal, horizontalFit);

    public void SetLayoutVertical() => Fit(Axis.Vertical, verticalFit);

    public override void OnEnable() => Mark();
    public override void OnRectangleChanged() => Mark();

    private void Mark()
    {
        if (IsActiveAndEnabled)
            LayoutRebuilder.MarkLayoutForRebuild((RectTransform)Transform);
    }

    private void Fit(Axis axis, FitMode mode)
    {
        var rect = (RectTransform)Transform;
        if (mode != FitMode.Unconstrained)
            rect.SetSizeWithCurrentAnchors(axis, mode == FitMode.MinSize ? LayoutUtility.GetMinSize(rect, axis) : LayoutUtility.GetPreferredSize(rect, axis));
    }
}
