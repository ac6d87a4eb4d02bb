namespace Vexa.UI;

/// <summary>What the pointer does, as handlers are told it. Scripts may make their own and call handlers with it.</summary>
public class PointerEventData
{
    public enum InputButton
    {
        Left,
        Right,
        Middle,
    }

    public InputButton Button { get; set; }

    /// <summary>Screen pixels from the lower-left corner.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Where it was last pressed.</summary>
    public Vector2 PressPosition { get; set; }

    /// <summary>How far it moved since the last frame.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>Notches of the wheel, positive away from the user.</summary>
    public float ScrollDelta { get; set; }

    /// <summary>The camera through which the pressed object is seen; null for a canvas that lies on the screen itself.</summary>
    public Camera? PressEventCamera { get; set; }

    /// <summary>The same for the object now under the pointer.</summary>
    public Camera? EnterEventCamera { get; set; }

    /// <summary>The object now under the pointer.</summary>
    public SceneObject? PointerEnter { get; set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? PointerPress { get; set; }

    /// <summary>The object that is dragged, or would be.</summary>
    public SceneObject? PointerDrag { get; set; }

    public bool Dragging { get; set; }
}
