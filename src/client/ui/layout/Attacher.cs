using Vexa;
using Vexa.UI;

namespace Brenn.Vexa5.UI;

/// <summary>A layout element that answers with totals, which a subclass fills in its input step.</summary>
[Requires(typeof(RectTransform))]
public class Attacher : ScriptComponent, ILayoutElement
{
    protected Vector2 m_TotalMinSize;
    protected Vector2 m_TotalPreferredSize;
    protected Vector2 m_TotalFlexibleSize;
    private RectTransform? m_Rect;

    public RectTransform rectTransform => m_Rect ??= (RectTransform)Transform;

    public virtual float minWidth => m_TotalMinSize.x;

    /// <summary>The minimum again, unlike the height: templates are made to that.</summary>
    public virtual float preferredWidth => m_TotalMinSize.x;

    public virtual float flexibleWidth => m_TotalFlexibleSize.x;
    public virtual float minHeight => m_TotalMinSize.y;
    public virtual float preferredHeight => m_TotalPreferredSize.y;
    public virtual float flexibleHeight => m_TotalFlexibleSize.y;
    public virtual int layoutPriority => 0;

    float ILayoutElement.MinWidth => minWidth;
    float ILayoutElement.PreferredWidth => preferredWidth;
    float ILayoutElement.FlexibleWidth => flexibleWidth;
    float ILayoutElement.MinHeight => minHeight;
    float ILayoutElement.PreferredHeight => preferredHeight;
    float ILayoutElement.FlexibleHeight => flexibleHeight;
    int ILayoutElement.LayoutPriority => layoutPriority;

    public virtual void CalculateLayoutInputHorizontal()
    {
    }

    public virtual void CalculateLayoutInputVertical()
    {
    }
}
