using Brenn.Basic;
using Vexa;
using Vexa.Tweens;

namespace XKit;

/// <summary>Makes an object of the world tappable. It needs a solid collider, and a <see cref="TouchRayCaster"/> on the camera.</summary>
public class TouchInteractiveItem : ScriptComponent
{
    /// <summary>So many units of the canvas from where it began, a touch has moved.</summary>
    private const float MoveThreshold = 10.8f;

    private const float FeedbackSeconds = 0.15f;

    public Action<TouchInteractiveItem>? OnTouchBegin;

    /// <summary>Gets the position and the way since the last frame, in pixels; also while the item is not interactable.</summary>
    public Action<TouchInteractiveItem, Vector3, Vector3>? OnTouchMove;

    public Action<TouchInteractiveItem>? OnTouchEnd;
    public Action<TouchInteractiveItem>? OnTouchCancel;

    /// <summary>Tapped.</summary>
    public Action<TouchInteractiveItem>? OnTouched;

    /// <summary>Held for a while; answering true takes the tap that would follow.</summary>
    public Func<TouchInteractiveItem, bool>? OnLongTouch;

    [Transient] public TouchEventData touchEventData = new();

    /// <summary>Whatever the scripts keep with the item.</summary>
    [Transient] public Map<string, object?>? data;

    /// <summary>The end is told also when the touch ends beside the item.</summary>
    public bool triggerEndWhenOut;

    /// <summary>A touch that slides off the item is cancelled.</summary>
    public bool needTriggerCancel;

    private bool isHolden;
    public bool interactable = true;
    private Vector3 lastScale;
    private bool hasBeClicked;
    [Setting] private float scaleRate = 0.91f;

    /// <summary>For the scripts: the item itself plays no sound.</summary>
    public string onClickMusic = "Confirm";

    private bool isMoved;
    [Setting] private bool cancelClickWhenMove;
    private Vector3 touchOnPosition;
    private Tween? feedback;

    public override void OnDestroy() => ClearBinds();

    // ---- Settings for the scripts

    public object? GetData(string key) => data?.GetIfExist(key, null);

    public void SetData(string key, object? value) => (data ??= [])[key] = value;

    /// <summary>Drops every callback.</summary>
    public void ClearBinds() =>
        (OnTouchBegin, OnTouchMove, OnTouchEnd, OnTouchCancel, OnTouched, OnLongTouch) = (null, null, null, null, null, null);

    public void SetCancelClickWhenMove(bool flag) => cancelClickWhenMove = flag;
    public void SetScaleRate(float rate) => scaleRate = rate;

    // ---- Touch events. Scripts may call these to play a user's part.

    public void TouchBegin(Vector3 position)
    {
        touchOnPosition = position;
        isHolden = isMoved = false;
        if (!interactable)
            return;
        if (hasBeClicked)
            Transform.LocalScale = lastScale;
        hasBeClicked = true;
        lastScale = Transform.LocalScale;
        ScaleTo(lastScale * scaleRate);
        OnTouchBegin?.Invoke(this);
    }

    public void TouchMove(Vector3 position, Vector3 delta)
    {
        isMoved |= Vector3.Distance(position, touchOnPosition) * XT.GetWidthRate() > MoveThreshold;
        OnTouchMove?.Invoke(this, position, delta);
    }

    public void TouchEnd(bool isOut)
    {
        EndFeedback();
        if (interactable && (!isOut || triggerEndWhenOut))
            OnTouchEnd?.Invoke(this);
    }

    public void TouchCancel()
    {
        EndFeedback();
        if (interactable)
            OnTouchCancel?.Invoke(this);
    }

    public void Touched()
    {
        EndFeedback();
        if (interactable && !isHolden && !(isMoved && cancelClickWhenMove))
            OnTouched?.Invoke(this);
    }

    public void LongTouch()
    {
        if (interactable && OnLongTouch is not null)
            isHolden = OnLongTouch(this);
    }

    private void EndFeedback()
    {
        if (interactable && hasBeClicked)
            ScaleTo(lastScale);
    }

    private void ScaleTo(Vector3 scale)
    {
        feedback?.Kill();
        feedback = Transform.TweenScale(scale, FeedbackSeconds);
    }
}
