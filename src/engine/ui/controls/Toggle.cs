namespace Vexa.UI;

/// <summary>Is on or off; a click changes that.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Setting] private bool isOn;
    [Setting] private Graphic? mark;

    /// <summary>Gets the new state, only when it is another.</summary>
    public event Action<bool>? ValueChanged;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            ShowMark();
            ValueChanged?.Invoke(value);
        }
    }

    /// <summary>Shown while the toggle is on.</summary>
    public new Graphic? Mark
    {
        get => mark;
        set
        {
            mark = value;
            ShowMark();
        }
    }

    public override void OnEnable()
    {
        base.OnEnable();
        ShowMark();
    }

    public virtual void OnPointerClick(PointerEventData e) => Flip();
    public virtual void OnSubmit(PointerEventData e) => Flip();

    private void Flip()
    {
        if (IsUsable)
            IsOn = !isOn;
    }

    private void ShowMark()
    {
        if (mark)
            mark.Enabled = isOn;
    }
}
