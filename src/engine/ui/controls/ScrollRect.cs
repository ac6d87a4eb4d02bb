namespace Vexa.UI;

/// <summary>
/// Moves a content that is larger than its view: it follows the pointer, runs on after it is let go, and springs back from
/// beyond its ends.
/// </summary>
[Requires(typeof(RectTransform))]
public class ScrollRect : ScriptComponent, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    private const float Tolerance = 0.01f;

    [Setting] private RectTransform? content;
    [Setting] private RectTransform? viewport;
    [Setting] private Scrollbar? horizontalScrollbar;
    [Setting] private Scrollbar? verticalScrollbar;
    private Vector2 velocity;
    private Vector2 pointerStart;
    private Vector2 contentStart;
    private Vector2 draggedTo;
    private Vector2 draggedThisFrame;
    private Vector2 told = new(float.NaN, float.NaN);
    private bool dragging;

    public bool Horizontal = true;
    public bool Vertical = true;

    /// <summary>Whether the content can be pulled beyond its ends.</summary>
    public bool Elastic = true;

    public bool Inertia = true;

    /// <summary>What is left of the speed after a second.</summary>
    public float DecelerationRate = 0.135f;

    /// <summary>Units to a notch of the wheel.</summary>
    public float ScrollSensitivity = 120;

    /// <summary>Gets the normalized position, at the end of a frame in which the content has moved in its view.</summary>
    public event Action<Vector2>? ValueChanged;

    public RectTransform? Content
    {
        get => content;
        set => content = value;
    }

    /// <summary>The part that the content is seen through; its own rectangle when none is chosen.</summary>
    public RectTransform Viewport
    {
        get => viewport ? viewport : (RectTransform)Transform;
        set => viewport = value;
    }

    public Scrollbar? HorizontalScrollbar
    {
        get => horizontalScrollbar;
        set => Connect(ref horizontalScrollbar, value, FollowHorizontalBar);
    }

    public Scrollbar? VerticalScrollbar
    {
        get => verticalScrollbar;
        set => Connect(ref verticalScrollbar, value, FollowVerticalBar);
    }

    public Vector2 Velocity
    {
        get => velocity;
        set => velocity = value;
    }

    /// <summary>0 shows the left end, 1 the right one.</summary>
    public float HorizontalNormalizedPosition
    {
        get => GetNormalized(Axis.Horizontal);
        set => SetNormalized(Axis.Horizontal, value);
    }

    /// <summary>0 shows the lower end, 1 the upper one.</summary>
    public float VerticalNormalizedPosition
    {
        get => GetNormalized(Axis.Vertical);
        set => SetNormalized(Axis.Vertical, value);
    }

    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set => (HorizontalNormalizedPosition, VerticalNormalizedPosition) = (value.x, value.y);
    }

    private protected bool IsDragging => dragging;

    public override void OnEnable()
    {
        Connect(ref horizontalScrollbar, horizontalScrollbar, FollowHorizontalBar);
        Connect(ref verticalScrollbar, verticalScrollbar, FollowVerticalBar);
    }

    public override void OnDisable()
    {
        (dragging, velocity) = (false, default);
        if (horizontalScrollbar)
            horizontalScrollbar.ValueChanged -= FollowHorizontalBar;
        if (verticalScrollbar)
            verticalScrollbar.ValueChanged -= FollowVerticalBar;
    }

    public void OnPotentialDrag(PointerEventData e) => velocity = default;

    public void OnBeginDrag(PointerEventData e)
    {
        if (!content || !TryLocal(e, out pointerStart))
            return;
        contentStart = draggedTo = content.AnchoredPosition;
        dragging = true;
    }

    public void OnDrag(PointerEventData e)
    {
        if (!dragging || !content || !TryLocal(e, out var pointer))
            return;
        // What others have shifted the content by stays, and is no speed.
        var from = content.AnchoredPosition;
        contentStart += from - draggedTo;
        MoveTo(contentStart + pointer - pointerStart);
        var beyond = Overshoot();
        if (beyond != default)
            MoveTo(content.AnchoredPosition + (Elastic ? beyond - Stretch(beyond) : beyond));
        draggedTo = content.AnchoredPosition;
        draggedThisFrame += draggedTo - from;
    }

    public virtual void OnEndDrag(PointerEventData e) => dragging = false;

    public void OnScroll(PointerEventData e)
    {
        if (!content)
            return;
        velocity = default;
        var step = -e.ScrollDelta * ScrollSensitivity;
        MoveTo(content.AnchoredPosition + (Vertical ? new Vector2(0, step) : new Vector2(-step, 0)));
        MoveTo(content.AnchoredPosition + Overshoot());
    }

    public override void LateUpdate()
    {
        if (!content)
            return;
        var seconds = Time.UnscaledDeltaTime;
        if (dragging)
        {
            if (seconds > 0)
                velocity = Vector2.Lerp(velocity, draggedThisFrame / seconds, seconds * 15);
        }
        else
        {
            Coast(seconds);
        }
        draggedThisFrame = default;
        AfterMoving();
        if (IsActiveAndEnabled)
            Tell();
    }

    /// <summary>The content stands where it will be drawn; the bars and listeners are told next.</summary>
    private protected virtual void AfterMoving()
    {
    }

    private void Coast(float seconds)
    {
        var beyond = Overshoot();
        if (beyond == default && velocity == default)
            return;
        var position = content!.AnchoredPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] != 0)
            {
                velocity[axis] = 0;
                position[axis] += MathF.Abs(beyond[axis]) < 0.5f || !Elastic ? beyond[axis] : beyond[axis] * (1 - MathF.Exp(-12 * seconds));
            }
            else if (Inertia)
            {
                velocity[axis] *= MathF.Pow(DecelerationRate, seconds);
                if (MathF.Abs(velocity[axis]) < 1)
                    velocity[axis] = 0;
                position[axis] += velocity[axis] * seconds;
            }
            else
            {
                velocity[axis] = 0;
            }
        }
        MoveTo(position);
    }

    private void Tell()
    {
        var now = NormalizedPosition;
        if (horizontalScrollbar)
            (horizontalScrollbar.Size, horizontalScrollbar.Value) = (ShareInView(Axis.Horizontal), now.x);
        if (verticalScrollbar)
            (verticalScrollbar.Size, verticalScrollbar.Value) = (ShareInView(Axis.Vertical), now.y);
        var first = float.IsNaN(told.x);
        if (now.x == told.x && now.y == told.y)
            return;
        told = now;
        if (!first)
            ValueChanged?.Invoke(now);
    }

    private float ShareInView(Axis axis)
    {
        var (view, (before, after)) = (Viewport.Rect.Size[(int)axis], Hidden(axis));
        return before + after > 0 ? view / (view + before + after) : 1;
    }

    private void MoveTo(Vector2 position)
    {
        var old = content!.AnchoredPosition;
        content.AnchoredPosition = new(Horizontal ? position.x : old.x, Vertical ? position.y : old.y);
    }

    private bool TryLocal(PointerEventData e, out Vector2 local) =>
        RectTransformUtility.ScreenPointToLocalPointInRectangle(Viewport, e.Position, e.PressEventCamera, out local);

    /// <summary>How much of the content lies left of or above the view, and how much right of or below it; negative for a gap.</summary>
    private protected virtual (float Before, float After) Hidden(Axis axis)
    {
        if (!content)
            return default;
        var (view, own) = (Viewport.Rect, content.Rect);
        var (min, max) = (InView(own.Position), InView(new(own.XMax, own.YMax)));
        return axis == Axis.Horizontal ? (view.x - min.x, max.x - view.XMax) : (max.y - view.YMax, view.y - min.y);
    }

    /// <summary>A point of the content in the view's space. Not by way of the world: a dialog at scale 0 has no way back from there.</summary>
    private Vector2 InView(Vector3 point)
    {
        var view = Viewport;
        for (Transform? t = content; !ReferenceEquals(t, view); t = t.Parent)
        {
            if (t is null)
                return view.InverseTransformPoint(point);
            point = t.LocalPosition + t.LocalRotation * Vector3.Scale(point, t.LocalScale);
        }
        return point;
    }

    /// <summary>The way back to where the content fills its view; one that is smaller rests at the top and at the left.</summary>
    private Vector2 Overshoot() => new(Horizontal ? -Overshoot(Axis.Horizontal) : 0, Vertical ? Overshoot(Axis.Vertical) : 0);

    private float Overshoot(Axis axis)
    {
        var (before, after) = Hidden(axis);
        var way = before < 0 || before + after <= 0 ? -before : MathF.Min(0, after);
        return MathF.Abs(way) > Tolerance ? way : 0;
    }

    /// <summary>How far the content really goes when it is pulled beyond its end: ever less, up to the size of the view.</summary>
    private Vector2 Stretch(Vector2 beyond)
    {
        var size = Viewport.Rect.Size;
        return new(Soft(beyond.x, size.x), Soft(beyond.y, size.y));

        static float Soft(float pull, float size) => size <= 0 ? 0 : MathF.Sign(pull) * size * (1 - 1 / (MathF.Abs(pull) * 0.55f / size + 1));
    }

    private float GetNormalized(Axis axis)
    {
        var (before, after) = Hidden(axis);
        var share = before + after > Tolerance ? before / (before + after) : 0;
        return axis == Axis.Vertical ? 1 - share : share;
    }

    private void SetNormalized(Axis axis, float value)
    {
        if (content && value != GetNormalized(axis))
            ScrollToShare(axis, axis == Axis.Vertical ? 1 - value : value);
    }

    /// <summary>0 shows the left or upper end, 1 the other.</summary>
    private protected virtual void ScrollToShare(Axis axis, float share)
    {
        var (before, after) = Hidden(axis);
        var step = share * (before + after) - before;
        if (before + after <= Tolerance || MathF.Abs(step) < Tolerance)
            return;
        content!.AnchoredPosition += axis == Axis.Horizontal ? new Vector2(-step, 0) : new Vector2(0, step);
        velocity[(int)axis] = 0;
    }

    private void FollowHorizontalBar(float value) => FollowBar(Axis.Horizontal, value);
    private void FollowVerticalBar(float value) => FollowBar(Axis.Vertical, value);

    /// <summary>A bar that only says where the content is, as far as it can, doesn't fetch it back from beyond its end.</summary>
    private void FollowBar(Axis axis, float value)
    {
        if (value != Math.Clamp(GetNormalized(axis), 0, 1))
            SetNormalized(axis, value);
    }

    private void Connect(ref Scrollbar? field, Scrollbar? bar, Action<float> follow)
    {
        if (field)
            field.ValueChanged -= follow;
        field = bar;
        if (bar && IsActiveAndEnabled)
            bar.ValueChanged += follow;
    }
}
