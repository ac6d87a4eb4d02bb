using Vexa;
using Vexa.UI;

namespace XKit;

// Places on the screen (pixels from the lower-left corner), on the canvas (its own units from its centre) and in the world.
public partial class XT
{
    public const float DesignWidth = 1080;
    public const float DesignHeight = 1920;

    // What is seen at most of a screen wider or taller than the design.
    public const float MaxWidth = 1280;
    public const float MaxHeight = 2340;

    /// <summary>A touch has moved after this fraction of the design's width.</summary>
    public const float MoveThresholdRate = 100;

    private static Vector2 RealCanvasSize;

    private static RectTransform CanvasRect => DefaultSceneObjectInfo.CanvasUITrans;

    public static float GetScreenWidth() => Screen.Width;
    public static float GetScreenHeight() => Screen.Height;

    /// <summary>The canvas's size in its own units, as it was when first asked for.</summary>
    public static Vector2 GetRealSize()
    {
        if (RealCanvasSize.x == 0)
            RealCanvasSize = ((RectTransform)DefaultSceneObjectInfo.CanvasUI.Transform).Rect.Size;
        return RealCanvasSize;
    }

    /// <summary>Units of the canvas to a pixel across.</summary>
    public static float GetWidthRate() => GetRealSize().x / Screen.Width;

    /// <summary>Units of the canvas to a pixel upward.</summary>
    public static float GetHeightRate() => GetRealSize().y / Screen.Height;

    // ---- Screen and canvas

    public static Vector2 ScreenPos2CanvasPos(Vector2 screenPos)
    {
        var view = DefaultSceneObjectInfo.UICam.Rect;
        var corner = new Vector2(view.x * Screen.Width, view.y * Screen.Height);
        return (screenPos - corner) / DefaultSceneObjectInfo.CanvasUI.ScaleFactor - CanvasRect.Rect.Size * 0.5f;
    }

    public static Vector2 ScreenPos2CanvasPos() => ScreenPos2CanvasPos(Input.PointerPosition);

    public static Vector2 GetLayoutUIAnchoredPosByScreenPos(float x, float y) =>
        new(GetWidthRate() * (x - Screen.Width * 0.5f), GetHeightRate() * (y - Screen.Height * 0.5f));

    public static Vector2 GetPosByAnchorePos(Vector2 anchoredPos) =>
        new(anchoredPos.x / GetWidthRate() + Screen.Width * 0.5f, anchoredPos.y / GetHeightRate() + Screen.Height * 0.5f);

    /// <summary>Whole pixels: half of an odd screen loses its half pixel.</summary>
    public static Vector2 GetUICanvasAnchoredPosByRect(RectTransform rect) =>
        new((Existing(rect).Position.x - Screen.Width / 2) * GetWidthRate(), (rect.Position.y - Screen.Height / 2) * GetHeightRate());

    /// <summary>A screen point in a canvas's own space, or zero when the canvas is seen from its edge.</summary>
    public static Vector2 ScreenPointToLocalPointInRectangle(Canvas canvas, Vector3 position)
    {
        RectTransformUtility.ScreenPointToLocalPointInRectangle((RectTransform)Existing(canvas).Transform, position, canvas.Camera, out var point);
        return point;
    }

    /// <summary>An element's rectangle, counted from the canvas's lower-left corner.</summary>
    public static Rect OrlithGetCanvasRect(RectTransform rectTran)
    {
        var rect = Existing(rectTran).Rect;
        var corner = (Vector2)CanvasRect.InverseTransformPoint(rectTran.Position) + CanvasRect.Rect.Size * 0.5f;
        return new(rect.x + corner.x, rect.y + corner.y, rect.width, rect.height);
    }

    // ---- World and canvas. Without cameras the main one looks at the world and the interface's at the canvas.

    public static Vector3 SwitchPosFromSceneToUI(Vector3 worldPos, Camera? cam = null, Camera? uicam = null) =>
        OrInterface(uicam).ScreenToWorldPoint(OrMain(cam).WorldToScreenPoint(worldPos));

    public static Vector3 SwitchPosFromUIToScene(Vector3 worldPos, Camera? cam = null, Camera? uicam = null) =>
        OrMain(cam).ScreenToWorldPoint(OrInterface(uicam).WorldToScreenPoint(worldPos));

    private static Camera OrMain(Camera? camera) => camera ? camera : DefaultSceneObjectInfo.MainCam;
    private static Camera OrInterface(Camera? camera) => camera ? camera : DefaultSceneObjectInfo.UICam;

    /// <summary>What the pointer points at on the plane of that depth.</summary>
    public static Vector3 SwitchMousePosToScenePos(Camera cam, float worldZ)
    {
        var pointer = Input.PointerPosition;
        var point = Existing(cam).ScreenToWorldPoint(new(pointer.x, pointer.y, worldZ - cam.Transform.Position.z));
        return new(point.x, point.y, worldZ);
    }

    public static Vector2 GetUIRectPos(Vector3 pos, Vector2 offset) => Marker(DefaultSceneObjectInfo.MainCam.WorldToViewportPoint(pos), CanvasRect, offset);

    public static Vector2 GetUIRectPos(SceneObject item, Vector2 offset) => GetUIRectPos(Existing(item).Transform.Position, offset);

    /// <summary>
    /// Keeps a marker over a point of the world. One that is shown goes a little beyond the edge before it is hidden; a hidden
    /// one is shown again only inside.
    /// </summary>
    public static void SetUIRectPos(RectTransform rectTrans, Vector3 pos, Camera main, RectTransform canvasRect, Vector2 offset)
    {
        var view = Existing(main).WorldToViewportPoint(pos);
        var target = Marker(view, canvasRect, offset);
        if (Existing(rectTrans).LocalScale.x > 0)
        {
            if (view.y is > 1.01f or < -0.01f || view.x is < -0.1f or > 1.1f)
            {
                rectTrans.LocalScale = Vector3.Zero;
                return;
            }
        }
        else if (view.x is > 0 and < 1 && view.y is > 0 and < 1)
        {
            rectTrans.LocalScale = Vector3.One;
        }
        else
        {
            return;
        }
        MoveMarker(rectTrans, target);
    }

    /// <summary>Moves the marker, in sight or not.</summary>
    public static void SetUIRectPosAnyway(RectTransform trans, Vector3 pos, Camera main, RectTransform canvasRect, Vector2 offset) =>
        MoveMarker(Existing(trans), Marker(Existing(main).WorldToViewportPoint(pos), canvasRect, offset));

    private static Vector2 Marker(Vector2 view, RectTransform canvas, Vector2 offset) =>
        offset + Vector2.Scale(view, Existing(canvas).SizeDelta) - canvas.SizeDelta * 0.5f;

    private static void MoveMarker(RectTransform marker, Vector2 target)
    {
        // Less than this would arrange the canvas anew for nothing.
        if (Vector2.Distance(target, marker.AnchoredPosition) > 0.01f)
            marker.AnchoredPosition = target;
    }

    // ---- Pointer, layout and cameras

    /// <summary>Whether the pointer is over anything of the interface that takes hits.</summary>
    public static bool IsPointerOverGameObject() => EventSystem.IsOverCanvas(Input.PointerPosition);

    /// <summary>The drag handlers of the nearest ancestor that has any; null for an object without parent.</summary>
    public static IDragHandler[]? CalcDragParentList(Transform t)
    {
        IDragHandler[]? handlers = null;
        for (var parent = Existing(t).Parent; parent is not null && handlers is not { Length: > 0 }; parent = parent.Parent)
            handlers = parent.GetComponents<IDragHandler>();
        return handlers;
    }

    public static void ForceRebuildLayout(RectTransform rectTransform) => LayoutRebuilder.ForceRebuildLayoutImmediate(Existing(rectTransform));

    public static void ForceRebuildLayoutByTransform(Transform transform) => ForceRebuildLayout((RectTransform)transform);

    public static void SetBgFullScreen(RectTransform rect) => Existing(rect).SizeDelta = new(Screen.Width, Screen.Height);

    public static void SetBgFullWidth(RectTransform rect) => Existing(rect).SizeDelta = new(Screen.Width, rect.SizeDelta.y);

    public static void SetMainCameraAsUI()
    {
        DefaultSceneObjectInfo.MainCam.Transform.Position = new(0, 0, -100);
        DefaultSceneObjectInfo.UICam.Transform.LocalEulerAngles = Vector3.Zero;
    }
}
