using Vexa;
using Vexa.UI;

namespace Brenn.Vexa5.UI;

// Dragging, coasting, the springs and the wheel.
public partial class BrennScrollPanel : IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>Units that no one sees. A panel that crept on by less would have its canvas drawn anew in every frame.</summary>
    private const float Negligible = 0.01f;

    private bool m_InDragging;

    /// <summary>A drag is under way, whether or not the panel follows it.</summary>
    private bool m_isMoved;

    private Vector2 m_ContentStartPosition;
    private Vector2 m_PointerStartLocalCursor;

    /// <summary>No speed, but the whole way of the last drag, or the way back from beyond an end.</summary>
    private Vector2 m_Velocity;

    private PointerEventData? m_beginTouch;

    private int MovementAxis => dir == Direction.hori ? 0 : 1;
    private Vector2 ViewportSize => ParentRectTransform?.Rect.Size ?? default;

    /// <summary>Takes only the part of the position that lies along the panel's movement.</summary>
    public virtual void SetContentAnchoredPosition(Vector2 position)
    {
        var own = rectTransform.AnchoredPosition;
        own[MovementAxis] = position[MovementAxis];
        rectTransform.AnchoredPosition = own;
    }

    /// <summary>A row goes to the right by this, not to the left where its end would show.</summary>
    public void ScollToEnd() => SetContentAnchoredPosition(rectTransform.Rect.Size - ViewportSize);

    public void ScollToTop() => SetContentAnchoredPosition(default);

    public virtual void OnPotentialDrag(PointerEventData e)
    {
        if (!ReactsTo(e))
            return;
        m_Velocity = default;
        if (DragParent)
            DragParent.OnPotentialDrag(e);
    }

    public virtual void OnBeginDrag(PointerEventData e)
    {
        m_beginTouch = e;
        if (!ReactsTo(e) || !IsActiveAndEnabled)
            return;
        TryLocate(e, out m_PointerStartLocalCursor);
        m_ContentStartPosition = rectTransform.AnchoredPosition;
        m_InDragging = true;
        if (DragParent)
            DragParent.OnBeginDrag(e);
    }

    public virtual void OnDrag(PointerEventData e)
    {
        m_isMoved = true;
        if (!ReactsTo(e) || !IsActiveAndEnabled || !TryLocate(e, out var pointer))
            return;
        var reach = ParentRectTransform!.SizeDelta.Magnitude;
        if (m_InDragging && reach != 0)
        {
            // The panel goes 0.9 of a short way, and 0.4 of one across the whole viewport.
            var way = pointer - m_PointerStartLocalCursor;
            m_Velocity = way * ((1 - MathF.Min(reach, way.Magnitude) / reach) * 0.5f + 0.4f);
            SetContentAnchoredPosition(m_ContentStartPosition + m_Velocity);
        }
        if (DragParent)
            DragParent.OnDrag(e);
    }

    public virtual void OnEndDrag(PointerEventData e)
    {
        m_isMoved = false;
        // A drag ends also when the panel has stopped reacting meanwhile.
        if (e.Button != PointerEventData.InputButton.Left || !reactive && !m_InDragging)
            return;
        m_InDragging = false;
        if (DragParent)
            DragParent.OnEndDrag(e);
    }

    private bool ReactsTo(PointerEventData e) => reactive && e.Button == PointerEventData.InputButton.Left;

    private bool TryLocate(PointerEventData e, out Vector2 inViewport)
    {
        inViewport = default;
        return ParentRectTransform is { } viewport
            && RectTransformUtility.ScreenPointToLocalPointInRectangle(viewport, e.Position, e.PressEventCamera, out inViewport);
    }

    private void Move(RectTransform viewport, float dt)
    {
        var drift = (dir == Direction.hori ? Vector2.Right : Vector2.Up) * acceleration;
        if (!m_InDragging)
        {
            if (MathF.Abs((m_Velocity + drift)[MovementAxis]) > Negligible)
                SetContentAnchoredPosition(rectTransform.AnchoredPosition + (m_Velocity + drift) * velocity * dt);
            m_Velocity = Vector2.Lerp(m_Velocity, default, dt);
        }
        m_Velocity += drift;
        Spring(viewport.Rect, MathF.Min(1, backVelocity * dt));
    }

    /// <summary>Turns the velocity to the way back into the view. A panel shorter than the view rests at its left and upper edge.</summary>
    private void Spring(Rect view, float strength)
    {
        var rect = rectTransform.GetLocalRect();
        var back = m_Velocity;
        if (rect.x > view.x)
            back.x = view.x - rect.x;
        else if (rect.XMax < view.XMax)
            back.x = MathF.Min(view.x - rect.x, view.XMax - rect.XMax);
        // Were a rounding error to lift a short column over the upper edge, it would be thrown down.
        if (rect.YMax <= view.YMax + Negligible)
            back.y = view.YMax - rect.YMax;
        else if (rect.y > view.y)
            back.y = view.y - rect.y;
        m_Velocity = Vector2.Lerp(m_Velocity, back, strength);
    }

    private void FollowWheel()
    {
        var way = Input.Wheel * speed;
        rectTransform.AnchoredPosition += dir == Direction.hori ? new Vector2(way, 0) : new Vector2(0, -way);
    }
}
