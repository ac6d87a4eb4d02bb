using Vexa;
using Vexa.UI;

namespace XKit;

// The canvas that the screens lie on.
public static partial class XT
{
    private static Vector2 RealCanvasSize;

    /// <summary>The canvas's size in its own units, as it was when first asked for.</summary>
    public static Vector2 GetRealSize()
    {
        if (RealCanvasSize.x == 0)
            RealCanvasSize = ((RectTransform)DefaultSceneObjectInfo.CanvasUI.Transform).Rect.Size;
        return RealCanvasSize;
    }

    /// <summary>Units of the canvas to a pixel across.</summary>
    public static float GetWidthRate() => GetRealSize().x / Screen.Width;

    /// <summary>The drag handlers of the nearest ancestor that has any; null for an object without parent.</summary>
    public static IDragHandler[]? CalcDragParentList(Transform t)
    {
        IDragHandler[]? handlers = null;
        for (var parent = t.Parent; parent is not null && handlers is not { Length: > 0 }; parent = parent.Parent)
            handlers = parent.GetComponents<IDragHandler>();
        return handlers;
    }
}
