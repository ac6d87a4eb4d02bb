using Brenn.Vexa5;
using Brenn.Vexa5.UI;

namespace Vexa.UI;

/// <summary>Keeps the next sibling stuck to one side of the rectangle, as an icon to a label that grows.</summary>
public class Magnet : BasicLayout
{
    [Setting] private Vector2 offset;
    [Setting] private Direction direction = Direction.hori;
    [Setting] private bool isPositive = true;
    [Setting] private RectTransform? m_MagItem;
    private Vector3 magLocalPos;

    public Vector2 Offset { get => offset; set => Set(ref offset, value); }

    /// <summary>The reversed ones compute no place.</summary>
    public Direction Direction { get => direction; set => Set(ref direction, value); }

    /// <summary>To the right or below; otherwise to the left or above.</summary>
    public bool IsPositive { get => isPositive; set => Set(ref isPositive, value); }

    /// <summary>What sticks. A later sibling always takes its place.</summary>
    public RectTransform? MagItem { get => m_MagItem; set => Set(ref m_MagItem, value); }

    public override void CalculateLayoutInputHorizontal()
    {
        base.CalculateLayoutInputHorizontal();
        MagItem = NextSibling() ?? MagItem;
        if (!m_MagItem)
            return;
        var (own, position, half) = (rectTransform.GetLocalRect(), rectTransform.LocalPosition, m_MagItem.SizeDelta / 2);
        if (direction == Direction.hori)
            magLocalPos = new(offset.x + (isPositive ? own.XMax + half.x : own.x - half.x), position.y);
        else if (direction == Direction.vert)
            magLocalPos = new(position.x, offset.y + (isPositive ? own.y - half.y : own.YMax + half.y));
    }

    public override void SetLayoutHorizontal()
    {
        base.SetLayoutHorizontal();
        if (m_MagItem)
            m_MagItem.LocalPosition = magLocalPos;
    }

    private RectTransform? NextSibling()
    {
        var parent = Transform.Parent;
        for (var i = Transform.SiblingIndex + 1; i < parent?.ChildCount; i++)
        {
            if (parent.GetChild(i) is RectTransform sibling)
                return sibling;
        }
        return null;
    }
}
