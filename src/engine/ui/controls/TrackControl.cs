namespace Vexa.UI;

public enum TrackDirection
{
    LeftToRight,
    RightToLeft,
    BottomToTop,
    TopToBottom,
}

/// <summary>A control with a handle that the pointer moves along the handle's parent.</summary>
public abstract class TrackControl : Selectable, IPotentialDragHandler, IDragHandler
{
    [Setting] private RectTransform? handleRect;
    [Setting] private TrackDirection direction;
    private float grip;

    public RectTransform? HandleRect
    {
        get => handleRect;
        set
        {
            handleRect = value;
            ShowValue();
        }
    }

    public TrackDirection Direction
    {
        get => direction;
        set
        {
            direction = value;
            ShowValue();
        }
    }

    protected Axis Axis => direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? Axis.Horizontal : Axis.Vertical;
    private bool Reversed => direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    /// <summary>The value as a share of the way.</summary>
    protected abstract float Share { get; set; }

    /// <summary>How much of the track the handle covers.</summary>
    protected abstract float HandleShare { get; }

    /// <summary>Puts handle and filling where the value says.</summary>
    protected virtual void ShowValue()
    {
        if (handleRect)
            Span(handleRect, Share * (1 - HandleShare), Share * (1 - HandleShare) + HandleShare);
    }

    /// <summary>Anchors a part between two points of the track.</summary>
    protected void Span(RectTransform part, float from, float to)
    {
        var (min, max) = (part.AnchorMin, part.AnchorMax);
        (min[(int)Axis], max[(int)Axis]) = Reversed ? (1 - to, 1 - from) : (from, to);
        (part.AnchorMin, part.AnchorMax) = (min, max);
    }

    public override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    /// <summary>Takes the handle where it was gripped; a press beside it brings its middle there.</summary>
    public override void OnPointerDown(PointerEventData e)
    {
        base.OnPointerDown(e);
        grip = HandleShare / 2;
        if (!IsUsable || !TryPlace(e, out var place))
            return;
        var start = Share * (1 - HandleShare);
        if (handleRect && RectTransformUtility.RectangleContainsScreenPoint(handleRect, e.Position, e.PressEventCamera))
            grip = place - start;
        else
            Follow(place);
    }

    /// <summary>Only here so that no list around the control is dragged in its stead.</summary>
    public void OnPotentialDrag(PointerEventData e)
    {
    }

    public void OnDrag(PointerEventData e)
    {
        if (IsUsable && TryPlace(e, out var place))
            Follow(place);
    }

    private void Follow(float place)
    {
        if (HandleShare < 1)
            Share = Math.Clamp((place - grip) / (1 - HandleShare), 0, 1);
    }

    private bool TryPlace(PointerEventData e, out float place)
    {
        place = 0;
        var track = handleRect && handleRect.Parent is RectTransform parent ? parent : (RectTransform)Transform;
        if (!RectTransformUtility.ScreenPointToLocalPointInRectangle(track, e.Position, e.PressEventCamera, out var local) || track.Rect.Size[(int)Axis] <= 0)
            return false;
        place = (local - track.Rect.Position)[(int)Axis] / track.Rect.Size[(int)Axis];
        if (Reversed)
            place = 1 - place;
        return true;
    }
}
