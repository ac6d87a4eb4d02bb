/*
 * Raises Clicked for a pointer click and a submit alike, but only while the button is usable.
 */
namespace Vexa.UI;

public class Button : Selectable, IPointerClickHandler, ISubmitHandler
{
    public event Action? Clicked;

    public virtual void OnPointerClick(PointerEventData e) => Click();
    public virtual void OnSubmit(PointerEventData e) => Click();

    private void Click()
    {
        if (IsUsable)
            Clicked?.Invoke();
    }
}
