using Vexa;
using XKit;

namespace Brenn.Vexa5.UI;

/// <summary>
/// The content of a list, whose parent is the viewport: a row or a column that follows the finger, coasts, and springs back
/// from beyond its ends. It passes drags on to the panel around it. The reversed directions are laid out as rows and move as
/// columns.
/// </summary>
public partial class BrennScrollPanel : BasicLayout, IDrawsGizmos
{
    /// <summary>Where the children of a column stand; only the left differs from the middle.</summary>
    public AlignmentHorizontal alignmentHorizontal = AlignmentHorizontal.center;

    public Direction dir = Direction.hori;

    /// <summary>Whether it can be dragged.</summary>
    public bool reactive = true;

    /// <summary>Times a second that it coasts by the stored velocity.</summary>
    public float velocity = 2.5f;

    /// <summary>How fast the velocity turns round beyond an end.</summary>
    public float backVelocity = 108;

    /// <summary>Lays the children out and makes the panel as long as they are.</summary>
    public bool autoStretch;

    /// <summary>The gap after each child.</summary>
    public int space;

    /// <summary>The gap before the first child.</summary>
    public int head;

    /// <summary>The panel's siblings follow one of its children, as the mark of a choice does.</summary>
    public bool followerEnabled;

    public int followerOffset;

    /// <summary>The child that is followed; none below 0.</summary>
    public int followerIndex = -1;

    /// <summary>A drift of its own.</summary>
    public float acceleration;

    /// <summary>Units to a unit of the wheel.</summary>
    public float speed = 300;

    /// <summary>A click that was no drag.</summary>
    public Action? OnClick;

    /// <summary>Objects that are shown only while they lie wholly inside the viewport.</summary>
    public List<RectTransform> effect = [];

    private Rect gMaskRect;
    private bool mouseOn;
    private BrennScrollPanel? DragParent;

    /// <summary>The viewport.</summary>
    public RectTransform? ParentRectTransform => Transform.Parent as RectTransform;

    public override void OnEnable()
    {
        if (DragParent)
            return;
        DragParent = Transform.Parent?.GetComponentInParent<BrennScrollPanel>();
        RecordChild();
        var listener = XT.AddComponentIfNotExist<UIEventListener>(SceneObject);
        listener.SetActionTypeNone();
        SubscribeOnce(ref listener.OnMouseEnter, OnPointerEntered);
        SubscribeOnce(ref listener.OnMouseExit, OnPointerLeft);
        SubscribeOnce(ref listener.OnClick, OnClicked);
    }

    /// <summary>Neither the end of a drag nor the pointer's leaving will be heard of now.</summary>
    public override void OnDisable()
    {
        mouseOn = false;
        if (m_beginTouch is not null && (m_InDragging || m_isMoved))
            OnEndDrag(m_beginTouch);
    }

    public override void LateUpdate()
    {
        if (ParentRectTransform is not { } viewport)
            return;
        if (children.Count > 0)
        {
            Move(viewport, Time.UnscaledDeltaTime);
            MoveFollowers(FollowerPace);
        }
        ShowEffects(viewport);
        if (mouseOn)
            FollowWheel();
    }

    public void OnDrawGizmos()
    {
        if (ParentRectTransform is { } viewport)
            Gizmos.Outline(viewport.GetGlobalRect(), new(0.6f, 0.6f, 1, 0.7f));
    }

    /// <summary>Whether all corners lie inside; the right and the upper edge are outside.</summary>
    public static bool IsRectInRectRange(Rect range, Rect rectangle) =>
        range.Contains(rectangle.Position) && range.Contains(new(rectangle.XMax, rectangle.YMax));

    // Callers may still know these two; they have never done anything.

    public void RecordEffect()
    {
    }

    public void Forward()
    {
    }

    private void ShowEffects(RectTransform viewport)
    {
        if (effect.Count == 0)
            return;
        // Not kept from frame to frame: the viewport moves with the panel around it, and grows with the window.
        gMaskRect = viewport.GetGlobalRect();
        foreach (var shown in effect)
        {
            if (shown)
                shown.SceneObject.SetActive(IsRectInRectRange(gMaskRect, shown.GetGlobalRect()));
        }
    }

    private static void SubscribeOnce(ref Action<UIEventListener>? callbacks, Action<UIEventListener> callback) =>
        callbacks = callbacks - callback + callback;

    private void OnPointerEntered(UIEventListener listener) => mouseOn = true;
    private void OnPointerLeft(UIEventListener listener) => mouseOn = false;

    private void OnClicked(UIEventListener listener)
    {
        if (!m_isMoved)
            OnClick?.Invoke();
    }
}
