namespace Vexa.UI;

/// <summary>Base of the controls: whether they can be used, and a colour laid over their picture that shows their state.</summary>
[Requires(typeof(RectTransform))]
public abstract class Selectable : ScriptComponent, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
{
    [Setting] private bool interactable = true;
    [Setting] private Graphic? targetGraphic;
    private bool hovered;
    private bool pressed;

    public Color HoverTint = new(0.94f, 0.94f, 0.94f);
    public Color PressedTint = new(0.78f, 0.78f, 0.78f);
    public Color DisabledTint = new(0.6f, 0.6f, 0.6f, 0.6f);

    public bool Interactable
    {
        get => interactable;
        set
        {
            if (SetField(ref interactable, value))
                ShowState();
        }
    }

    /// <summary>The picture that shows the state; the graphic on the same object when none is chosen.</summary>
    public Graphic? TargetGraphic
    {
        get => targetGraphic ? targetGraphic : GetComponent<Graphic>();
        set => targetGraphic = value;
    }

    /// <summary>Switched on, interactable, and in no group that forbids it.</summary>
    public bool IsUsable => IsActiveAndEnabled && interactable && CanvasGroup.AllowsUse(this);

    public override void OnEnable() => ShowState();

    public override void OnDisable()
    {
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

    private void ShowState()
    {
        if (TargetGraphic is { } graphic)
            graphic.Tint = !interactable ? DisabledTint : pressed ? PressedTint : hovered ? HoverTint : Color.White;
    }
}
