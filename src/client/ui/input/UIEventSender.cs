/*
 * Forwards each pointer and drag event that reaches this element to the listener in reciver by
 * calling its handler directly. The listener's own checks therefore still decide what comes of the
 * event, and without a listener the event is dropped. Start also gives an attached layout element
 * its minimum size.
 */
using Vexa;
using Vexa.UI;

namespace XKit;

/// <summary>A larger or separate area that the pointer can hit in place of a listener.</summary>
[Requires(typeof(RectTransform))]
public class UIEventSender : ScriptComponent, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler,
    IPointerUpHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    public const int MoveThreshold = 25;
    /// <summary>
    /// Shared by all senders and read once in Start, so a change reaches only senders that have not
    /// started yet.
    /// </summary>
    public static float defaultMinWidth = 60;
    public static float defaultMinHeight = 60;

    public UIEventListener? reciver;
    public LayoutElement? layoutElement;

    // 0 takes the default.
    public float minWidth;
    public float minHeight;

    [Transient] public RectTransform rectTransform = null!;

    public override void Start()
    {
        if (layoutElement)
        {
            layoutElement.MinWidth = minWidth == 0 ? defaultMinWidth : minWidth;
            layoutElement.MinHeight = minHeight == 0 ? defaultMinHeight : minHeight;
        }
        rectTransform = (RectTransform)Transform;
    }

    /// <summary>
    /// Turns a reference that fails the engine's truth test into a real null, because ?. looks only
    /// at the reference itself.
    /// </summary>
    private UIEventListener? Receiver => reciver ? reciver : null;

    public void OnPointerClick(PointerEventData e) => Receiver?.OnPointerClick(e);
    public void OnPointerEnter(PointerEventData e) => Receiver?.OnPointerEnter(e);
    public void OnPointerExit(PointerEventData e) => Receiver?.OnPointerExit(e);
    public void OnPointerDown(PointerEventData e) => Receiver?.OnPointerDown(e);
    public void OnPointerUp(PointerEventData e) => Receiver?.OnPointerUp(e);
    public void OnBeginDrag(PointerEventData e) => Receiver?.OnBeginDrag(e);
    public void OnDrag(PointerEventData e) => Receiver?.OnDrag(e);
    public void OnEndDrag(PointerEventData e) => Receiver?.OnEndDrag(e);
}
