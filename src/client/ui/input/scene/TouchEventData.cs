using Vexa;

namespace XKit;

/// <summary>The current touch of an item, in pixels of the screen.</summary>
public class TouchEventData
{
    public Vector3 touchBeginPosition;

    /// <summary>Where it was when the item last heard of it.</summary>
    public Vector3 currentPosition;
}
