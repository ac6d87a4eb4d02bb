/*
 * Answers the layout's questions about a rectangle with fixed numbers instead of measuring
 * anything. LayoutUtility asks it along with the object's other elements and passes over negative
 * answers, while LayoutGroup reads IgnoreLayout when it gathers its children.
 */
namespace Vexa.UI;

/// <summary>Sizes given by hand; -1 leaves a size to the other elements on the object.</summary>
[Requires(typeof(RectTransform))]
public class LayoutElement : ScriptComponent, ILayoutElement
{
    [Setting] private float minWidth = -1;
    [Setting] private float minHeight = -1;
    [Setting] private float preferredWidth = -1;
    [Setting] private float preferredHeight = -1;
    [Setting] private float flexibleWidth = -1;
    [Setting] private float flexibleHeight = -1;
    [Setting] private bool ignoreLayout;
    /// <summary>
    /// Above the 0 of a LayoutGroup, so a size set here wins even when it is smaller: a minimum of
    /// 50 beats the group's 80.
    /// </summary>
    [Setting] private int layoutPriority = 1;

    public float MinWidth { get => minWidth; set => Set(ref minWidth, value); }
    public float MinHeight { get => minHeight; set => Set(ref minHeight, value); }
    public float PreferredWidth { get => preferredWidth; set => Set(ref preferredWidth, value); }
    public float PreferredHeight { get => preferredHeight; set => Set(ref preferredHeight, value); }
    public float FlexibleWidth { get => flexibleWidth; set => Set(ref flexibleWidth, value); }
    public float FlexibleHeight { get => flexibleHeight; set => Set(ref flexibleHeight, value); }
    public int LayoutPriority { get => layoutPriority; set => Set(ref layoutPriority, value); }

    /// <summary>The group around the object leaves it where it is.</summary>
    public bool IgnoreLayout { get => ignoreLayout; set => Set(ref ignoreLayout, value); }

    /// <summary>
    /// Nothing to compute, as the sizes are known before the measuring steps.
    /// </summary>
    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }
}
