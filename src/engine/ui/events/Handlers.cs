namespace Vexa.UI;

/// <summary>Base of everything that the event system can call on a component.</summary>
public interface IEventHandler;

/// <summary>Pressed and released on the same object.</summary>
public interface IPointerClickHandler : IEventHandler
{
    void OnPointerClick(PointerEventData e);
}

public interface IPointerEnterHandler : IEventHandler
{
    void OnPointerEnter(PointerEventData e);
}

public interface IPointerExitHandler : IEventHandler
{
    void OnPointerExit(PointerEventData e);
}

public interface IPointerDownHandler : IEventHandler
{
    void OnPointerDown(PointerEventData e);
}

public interface IPointerUpHandler : IEventHandler
{
    void OnPointerUp(PointerEventData e);
}

/// <summary>Pressed on something that could be dragged.</summary>
public interface IPotentialDragHandler : IEventHandler
{
    void OnPotentialDrag(PointerEventData e);
}

public interface IBeginDragHandler : IEventHandler
{
    void OnBeginDrag(PointerEventData e);
}

/// <summary>Only an object with this one can be dragged.</summary>
public interface IDragHandler : IEventHandler
{
    void OnDrag(PointerEventData e);
}

public interface IEndDragHandler : IEventHandler
{
    void OnEndDrag(PointerEventData e);
}

public interface IScrollHandler : IEventHandler
{
    void OnScroll(PointerEventData e);
}

/// <summary>Chosen by other means than the pointer.</summary>
public interface ISubmitHandler : IEventHandler
{
    void OnSubmit(PointerEventData e);
}
