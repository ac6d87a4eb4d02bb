namespace Vexa.UI;

/// <summary>
/// Moves a content that is larger than its view: it follows the pointer, runs on after it is let go, and springs back from
/// beyond its ends.
/// </summary>
[Requires(typeof(RectTransform))]
public class ScrollRect : ScriptComponent, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    [Setting] private RectTransform? content;
    [Setting] private RectTransform? viewport;
    [Setting] private Scrollbar? horizontalScrollbar;
    [Setting] private Scrollbar? verticalScrollbar;
    private Vector2 velocity;
    private Vector2 pointerStart;
    private Vector2 contentStart;
    private Vector2 lastPosition;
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
        contentStart = content.AnchoredPosition;
        dragging = true;
    }

    public void OnDrag(PointerEventData e)
    {
        if (!dragging || !content || !TryLocal(e, out var pointer))
            return;
        MoveTo(contentStart + pointer - pointerStart);
        var beyond = Overshoot();
        if (beyond != default)
            MoveTo(content.AnchoredPosition + (Elastic ? beyond - Stretch(beyond) : beyond));
    }

    public void OnEndDrag(PointerEventData e) => dragging = false;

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
                velocity = Vector2.Lerp(velocity, (content.AnchoredPosition - lastPosition) / seconds, seconds * 15);
        }
        else
        {
            Coast(seconds);
        }
        lastPosition = content.AnchoredPosition;
        Tell();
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
        var (view, inside, now) = (Viewport.Rect, ContentInView(), NormalizedPosition);
        if (horizontalScrollbar)
            (horizontalScrollbar.Size, horizontalScrollbar.Value) = (Seen(view.width, inside.width), now.x);
        if (verticalScrollbar)
            (verticalScrollbar.Size, verticalScrollbar.Value) = (Seen(view.height, inside.height), now.y);
        var first = float.IsNaN(told.x);
        if (MathF.Abs(now.x - told.x) < 1e-5f && MathF.Abs(now.y - told.y) < 1e-5f)
            return;
        told = now;
        if (!first)
            ValueChanged?.Invoke(now);

        static float Seen(float view, float whole) => whole > view ? view / whole : 1;
    }

    private void MoveTo(Vector2 position)
    {
        var old = content!.AnchoredPosition;
        content.AnchoredPosition = new(Horizontal ? position.x : old.x, Vertical ? position.y : old.y);
    }

    private bool TryLocal(PointerEventData e, out Vector2 local) =>
        RectTransformUtility.ScreenPointToLocalPointInRectangle(Viewport, e.Position, e.PressEventCamera, out local);

    /// <summary>The content's rectangle in the view's space.</summary>
    private Rect ContentInView()
    {
        if (!content)
            return default;
        var (view, r) = (Viewport, content.Rect);
        Vector2 min = view.InverseTransformPoint(content.TransformPoint(r.Position));
        Vector2 max = view.InverseTransformPoint(content.TransformPoint(new(r.XMax, r.YMax)));
        return new(min.x, min.y, max.x - min.x, max.y - min.y);
    }

    /// <summary>The way back to where the content fills its view; one that is smaller rests at the top and at the left.</summary>
    private Vector2 Overshoot()
    {
        var (view, inside) = (Viewport.Rect, ContentInView());
        var x = inside.x > view.x || inside.width <= view.width ? view.x - inside.x : MathF.Max(0, view.XMax - inside.XMax);
        var y = inside.YMax < view.YMax || inside.height <= view.height ? view.YMax - inside.YMax : MathF.Min(0, view.y - inside.y);
        return new(Horizontal && MathF.Abs(x) > 0.01f ? x : 0, Vertical && MathF.Abs(y) > 0.01f ? y : 0);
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
        var (view, inside) = (Viewport.Rect, ContentInView());
        var hidden = inside.Size[(int)axis] - view.Size[(int)axis];
        var before = view.Position[(int)axis] - inside.Position[(int)axis];
        return hidden > 0.01f ? before / hidden : axis == Axis.Vertical ? 1 : 0;
    }

    private void SetNormalized(Axis axis, float value)
    {
        if (!content)
            return;
        var (view, inside) = (Viewport.Rect, ContentInView());
        var hidden = inside.Size[(int)axis] - view.Size[(int)axis];
        var step = view.Position[(int)axis] - value * hidden - inside.Position[(int)axis];
        if (hidden <= 0.01f || MathF.Abs(step) < 0.01f)
            return;
        var position = content.AnchoredPosition;
        position[(int)axis] += step;
        content.AnchoredPosition = position;
        velocity[(int)axis] = 0;
    }

    private void FollowHorizontalBar(float value) => HorizontalNormalizedPosition = value;
    private void FollowVerticalBar(float value) => VerticalNormalizedPosition = value;

    private void Connect(ref Scrollbar? field, Scrollbar? bar, Action<float> follow)
    {
        if (field)
            field.ValueChanged -= follow;
        field = bar;
        if (bar && IsActiveAndEnabled)
            bar.ValueChanged += follow;
    }
}
