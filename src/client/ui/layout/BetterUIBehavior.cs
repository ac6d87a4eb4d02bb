using Vexa;

namespace Brenn.Vexa5.UI;

/// <summary>Base of the game's components that stand on a rectangle.</summary>
[Requires(typeof(RectTransform))]
public class BetterUIBehavior : BetterBehavior
{
    private RectTransform? m_Rect;

    public RectTransform rectTransform => m_Rect ??= (RectTransform)Transform;
}
