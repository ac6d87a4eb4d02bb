using Vexa;
using Vexa.UI;

namespace Brenn.Vexa5.UI;

/// <summary>
/// Base of the game's own layouts. One runs when it is enabled or resized, not when its children change: whoever changes
/// them calls <see cref="CallRepaint"/>.
/// </summary>
public class BasicLayout : Attacher, ILayoutController
{
    [Setting] private bool selfPreferred;

    /// <summary>Whether the rectangle takes the size that it would like.</summary>
    public virtual bool SelfPreferred { get => selfPreferred; set => Set(ref selfPreferred, value); }

    /// <summary>Also when a group or a fitter resizes it: the input step has worked with the size of before.</summary>
    public override void OnRectangleChanged() => SetDirty();

    public virtual void SetLayoutHorizontal()
    {
        if (selfPreferred)
            SetAsPreferredSize(Axis.Horizontal);
    }

    public virtual void SetLayoutVertical()
    {
        if (selfPreferred)
            SetAsPreferredSize(Axis.Vertical);
    }

    public void SetAsPreferredSize(Axis axis) =>
        rectTransform.SetSizeWithCurrentAnchors(axis, LayoutUtility.GetPreferredSize(rectTransform, axis));

    public void SetAsPreferredSize()
    {
        SetAsPreferredSize(Axis.Vertical);
        SetAsPreferredSize(Axis.Horizontal);
    }

    /// <summary>Has the layout run before the next picture.</summary>
    public void SetDirty() => Mark(Change.Layout);

    public void CallRepaint() => SetDirty();

    /// <summary>For callbacks that pass something.</summary>
    public virtual void CallRepaintByObject(object? unused) => SetDirty();

    /// <summary>Runs the layout within the call.</summary>
    public void ForceRepaint()
    {
        CalculateLayoutInputHorizontal();
        CalculateLayoutInputVertical();
        SetLayoutHorizontal();
        SetLayoutVertical();
    }
}
