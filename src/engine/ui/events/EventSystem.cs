namespace Vexa.UI;

/// <summary>
/// Turns what the primary pointer does into calls of the handlers below it. A press goes: down, potential drag, (begin drag,
/// drags), up, click, end drag. An event goes to all handlers of the object that was hit, or else of its nearest ancestor
/// that has any; enter and exit go to the whole line of ancestors.
/// </summary>
public static class EventSystem
{
    /// <summary>Pixels after which a press becomes a drag.</summary>
    private const float DragThreshold = 10;

    private static readonly List<RayHit> worldHits = [];
    private static readonly List<RaycastResult> hits = [];
    private static readonly List<RaycastResult> canvasHits = [];
    private static readonly List<SceneObject> entered = [];
    private static PointerEventData pointer = new();
    private static SceneObject? clickTarget;
    private static bool hitsMarked;

    /// <summary>Whether anything on a canvas takes hits at a point of the screen.</summary>
    public static bool IsOverCanvas(Vector2 screenPoint)
    {
        canvasHits.Clear();
        CanvasRaycaster.Raycast(screenPoint, canvasHits);
        return canvasHits.Count > 0;
    }

    /// <summary>Everything under a point of the screen, the front-most first: graphics, and behind them colliders.</summary>
    public static void RaycastAll(Vector2 screenPoint, List<RaycastResult> results)
    {
        results.Clear();
        CanvasRaycaster.Raycast(screenPoint, results);
        for (var i = FrameRenderer.Cameras.Count - 1; i >= 0; i--)
        {
            var camera = FrameRenderer.Cameras[i];
            if (camera.TargetTexture || !camera.Viewport.Contains(screenPoint))
                continue;
            worldHits.Clear();
            Physics.RaycastAll(camera.ScreenPointToRay(screenPoint), worldHits, Physics.DefaultLayers & camera.Layers);
            foreach (var hit in worldHits)
                results.Add(new() { SceneObject = hit.Collider.SceneObject, Camera = camera, Distance = hit.Distance, ScreenPosition = screenPoint });
        }
    }

    /// <summary>Calls the handlers of one kind on one object; false when it has none that is active.</summary>
    public static bool Execute<T>(SceneObject? target, Action<T> call) where T : class, IEventHandler
    {
        if (!target || !target.ActiveInHierarchy)
            return false;
        var handled = false;
        for (var i = 1; target && i < target.ComponentCount; i++)
        {
            if (target.ComponentAt(i) is not (T handler and Behaviour { IsActiveAndEnabled: true }))
                continue;
            handled = true;
            Guard.Run(handler, call, typeof(T).Name);
        }
        return handled;
    }

    /// <summary>The object itself or its nearest ancestor that handles a kind of event.</summary>
    public static SceneObject? HandlerOf<T>(SceneObject? from) where T : class, IEventHandler
    {
        for (var t = from ? from.Transform : null; t is not null; t = t.Parent)
        {
            var owner = t.SceneObject;
            for (var i = 1; i < owner.ComponentCount; i++)
            {
                if (owner.ComponentAt(i) is T and Behaviour { IsActiveAndEnabled: true })
                    return owner;
            }
        }
        return null;
    }

    /// <summary>Something else may lie under the resting pointer now.</summary>
    internal static void MarkHits() => hitsMarked = true;

    internal static void Update()
    {
        pointer.Delta = Input.PointerPosition - pointer.Position;
        pointer.Position = Input.PointerPosition;
        var quiet = pointer.Delta == default && !Input.PointerDown && !Input.PointerUp && Input.Wheel == 0;
        if (quiet && !hitsMarked)
            return;
        hitsMarked = false;
        RaycastAll(pointer.Position, hits);
        var hit = hits.Count > 0 ? hits[0] : default;
        pointer.EnterEventCamera = hit.Camera;
        Enter(hit.SceneObject);
        if (Input.PointerDown)
            Press(hit);
        if (pointer.Delta != default)
            Drag();
        if (Input.PointerUp)
            Release(hit.SceneObject);
        if (Input.Wheel != 0)
        {
            pointer.ScrollDelta = Input.Wheel * 10;
            Execute<IScrollHandler>(HandlerOf<IScrollHandler>(hit.SceneObject), static h => h.OnScroll(pointer));
        }
    }

    /// <summary>Tells those that the pointer left, from the inside out, and those that it came to, from the outside in.</summary>
    private static void Enter(SceneObject? now)
    {
        if (ReferenceEquals(pointer.PointerEnter, now))
            return;
        pointer.PointerEnter = now;
        // An exit handler may destroy what the pointer came to.
        while (entered.Count > 0 && !(entered[^1] && now && now.Transform.IsChildOf(entered[^1].Transform)))
        {
            var left = entered[^1];
            entered.RemoveAt(entered.Count - 1);
            Execute<IPointerExitHandler>(left, static h => h.OnPointerExit(pointer));
        }
        var known = entered.Count;
        for (var place = now ? now.Transform : null; place is not null && !(known > 0 && ReferenceEquals(place.SceneObject, entered[known - 1])); place = place.Parent)
            entered.Insert(known, place.SceneObject);
        for (var i = known; i < entered.Count; i++)
            Execute<IPointerEnterHandler>(entered[i], static h => h.OnPointerEnter(pointer));
    }

    private static void Press(RaycastResult hit)
    {
        // Whoever kept the record of the last press can go on reading it.
        pointer = new()
        {
            Position = pointer.Position,
            PressPosition = pointer.Position,
            PointerEnter = pointer.PointerEnter,
            EnterEventCamera = hit.Camera,
            PressEventCamera = hit.Camera,
        };
        pointer.PointerPress = HandlerOf<IPointerDownHandler>(hit.SceneObject) ?? HandlerOf<IPointerClickHandler>(hit.SceneObject);
        pointer.PointerDrag = HandlerOf<IDragHandler>(hit.SceneObject);
        clickTarget = HandlerOf<IPointerClickHandler>(hit.SceneObject);
        Execute<IPointerDownHandler>(pointer.PointerPress, static h => h.OnPointerDown(pointer));
        Execute<IPotentialDragHandler>(pointer.PointerDrag, static h => h.OnPotentialDrag(pointer));
    }

    private static void Drag()
    {
        if (!pointer.PointerDrag)
            return;
        if (!pointer.Dragging)
        {
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < DragThreshold)
                return;
            pointer.Dragging = true;
            Execute<IBeginDragHandler>(pointer.PointerDrag, static h => h.OnBeginDrag(pointer));
            // A control inside something that is dragged away below it gives up its press.
            if (pointer.PointerPress != pointer.PointerDrag)
            {
                Execute<IPointerUpHandler>(pointer.PointerPress, static h => h.OnPointerUp(pointer));
                pointer.PointerPress = null;
                clickTarget = null;
            }
        }
        Execute<IDragHandler>(pointer.PointerDrag, static h => h.OnDrag(pointer));
    }

    private static void Release(SceneObject? over)
    {
        Execute<IPointerUpHandler>(pointer.PointerPress, static h => h.OnPointerUp(pointer));
        if (!Input.PointerCanceled && HandlerOf<IPointerClickHandler>(over) == clickTarget)
            Execute<IPointerClickHandler>(clickTarget, static h => h.OnPointerClick(pointer));
        if (pointer.Dragging)
            Execute<IEndDragHandler>(pointer.PointerDrag, static h => h.OnEndDrag(pointer));
        (pointer.PointerPress, pointer.PointerDrag, pointer.Dragging, clickTarget) = (null, null, false, null);
    }

    internal static void Reset()
    {
        pointer = new();
        entered.Clear();
    }
}
