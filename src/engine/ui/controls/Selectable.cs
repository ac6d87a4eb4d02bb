/*
 * Keeps hover and press flags from the pointer calls and turns them, together with the
 * interactable switch, into one tint on the target graphic. Pointer handlers, enabling, disabling
 * and changed settings end in ShowState, which works the tint out anew from the current flags. A
 * derived control that overrides a handler has to call the base one, or the flags go out of step.
 * The flags are kept even while the control is not usable; derived controls ask IsUsable before
 * they act.
 */
namespace Vexa.UI;

/// <summary>Base of the controls: whether they can be used, and a colour laid over their picture that shows their state.</summary>
[Requires(typeof(RectTransform))]
public abstract class Selectable : ScriptComponent, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
{
    [Setting] private bool interactable = true;
    [Setting] private Graphic? targetGraphic;
    [Setting] private Color hoverTint = new(0.94f, 0.94f, 0.94f);
    [Setting] private Color pressedTint = new(0.78f, 0.78f, 0.78f);
    [Setting] private Color disabledTint = new(0.6f, 0.6f, 0.6f, 0.6f);
    private bool hovered;
    private bool pressed;

    public Color HoverTint { get => hoverTint; set => SetAndShow(ref hoverTint, value); }
    public Color PressedTint { get => pressedTint; set => SetAndShow(ref pressedTint, value); }
    public Color DisabledTint { get => disabledTint; set => SetAndShow(ref disabledTint, value); }

    public bool Interactable { get => interactable; set => SetAndShow(ref interactable, value); }

    /// <summary>The picture that shows the state; the graphic on the same object when none is chosen.</summary>
    public Graphic? TargetGraphic
    {
        get => targetGraphic ? targetGraphic : GetComponent<Graphic>();
        set
        {
            // ShowState only reaches the current graphic, so the old one must lose its tint before
            // it is replaced.
            TargetGraphic?.Tint = Color.White;
            targetGraphic = value;
            ShowState();
        }
    }

    /// <summary>Switched on, interactable, and in no group that forbids it.</summary>
    public bool IsUsable => IsActiveAndEnabled && interactable && CanvasGroup.AllowsUse(this);

    public override void OnEnable() => ShowState();

    public override void OnDisable()
    {
        // EventSystem calls only active components, so an exit or up may not arrive after this; a
        // flag left set would still tint the control when it is enabled again.
        hovered = pressed = false;
        ShowState();
    }

    public virtual void OnPointerEnter(PointerEventData e)
    {
        hovered = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEventData e)
    {
        hovered = false;
        ShowState();
    }

    public virtual void OnPointerDown(PointerEventData e)
    {
        pressed = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEventData e)
    {
        pressed = false;
        ShowState();
    }

    private void SetAndShow<T>(ref T field, T value)
    {
        if (SetField(ref field, value))
            ShowState();
    }

    private void ShowState()
    {
        // The first match wins: a control that is both pressed and hovered gets PressedTint, and
        // one that is not interactable gets DisabledTint whatever the pointer does.
        if (TargetGraphic is { } graphic)
            graphic.Tint = !interactable ? DisabledTint : pressed ? PressedTint : hovered ? HoverTint : Color.White;
    }
}
