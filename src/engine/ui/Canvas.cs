using System.Runtime.InteropServices;
using Vexa.UI;

namespace Vexa;

/// <summary>
/// The sheet that graphics are drawn on, as large as the screen: one unit of the world is one screen pixel, and the canvas's
/// scale makes the units of its design from them. What stands later in the tree is drawn over what stands earlier. While
/// nothing changes, the same triangles are drawn again.
/// </summary>
[Requires(typeof(RectTransform))]
public class Canvas : ScriptComponent
{
    private record struct Drawn(Graphic Graphic, int Mask, int Group);
    private record struct Mask(RectMask2D Component, int Outer, Rect Visible);
    private record struct Group(CanvasGroup Component, int Outer, float Alpha);

    private static readonly List<Canvas> all = [];
    private static int contentChanges;

    private readonly List<Drawn> graphics = [];
    private readonly List<Mask> masks = [];
    private readonly List<Group> groups = [];
    private readonly DrawList list = new();
    private Canvas? root;
    private int rootStamp = -1;
    private float scaleFactor = 1;
    private int collectedOrder = -1;
    private int seenOrder = -1;
    private int seenMoves = -1;
    private int seenContent = -1;
    private int seenAtlas;
    private (int Width, int Height) fittedTo;

    /// <summary>Screen pixels to a unit of the canvas.</summary>
    public float ScaleFactor => RootCanvas.scaleFactor;

    /// <summary>A canvas below another is part of that one's drawing.</summary>
    public bool IsRoot => ReferenceEquals(RootCanvas, this);

    public Canvas RootCanvas
    {
        get
        {
            if (rootStamp != Transform.OrderChanges)
            {
                rootStamp = Transform.OrderChanges;
                root = Transform.Parent?.GetComponentInParent<Canvas>()?.RootCanvas ?? this;
            }
            return root!;
        }
    }

    /// <summary>The camera on the same object that looks at the canvas; null when it lies on the screen itself.</summary>
    public Camera? Camera => GetComponent<Camera>();

    /// <summary>What it draws at present.</summary>
    public DrawList DrawList => list;

    public override void Awake() => Fit();

    public override void OnEnable()
    {
        all.Add(this);
        Transform.OrderChanged();
        Fit();
        TellChanged(SceneObject);
    }

    public override void OnDisable()
    {
        all.Remove(this);
        Transform.OrderChanged();
        TellChanged(SceneObject);
    }

    /// <summary>Tells an object and all below it that their canvas is another one.</summary>
    internal static void TellChanged(SceneObject target)
    {
        target.Notify(static c => c.OnCanvasChanged(), nameof(OnCanvasChanged));
        for (var i = 0; !target.IsDestroyed && i < target.Transform.ChildCount; i++)
            TellChanged(target.Transform.GetChild(i).SceneObject);
    }

    /// <summary>Lays the canvas over the screen.</summary>
    internal void Fit()
    {
        if (!IsRoot)
            return;
        var (width, height) = fittedTo = (Screen.Width, Screen.Height);
        scaleFactor = GetComponent<CanvasScaler>() is { } scaler ? scaler.ScaleFor(width, height) : 1;
        var rect = (RectTransform)Transform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0.5f, 0.5f);
        rect.SizeDelta = new Vector2(width, height) / scaleFactor;
        rect.LocalScale = Vector3.One * scaleFactor;
        rect.Position = new(width / 2f, height / 2f);
    }

    /// <summary>Says that a graphic looks different than before.</summary>
    internal static void ContentChanged() => contentChanges++;

    /// <summary>After a change of the window: before anything asks for sizes.</summary>
    internal static void FitAll()
    {
        // Who hears of it may switch canvases on and off.
        for (var i = 0; i < all.Count; i++)
        {
            if (all[i].fittedTo != (Screen.Width, Screen.Height))
                all[i].Fit();
        }
    }

    /// <summary>Builds what has changed.</summary>
    internal static void RebuildAll()
    {
        // When one canvas moved things in the atlas, those before it have to follow.
        for (var round = 0; round < 2; round++)
        {
            var atlas = SharedAtlas.Moves;
            for (var i = 0; i < all.Count; i++)
            {
                if (all[i].IsRoot)
                    all[i].Rebuild();
            }
            if (atlas == SharedAtlas.Moves)
                return;
        }
    }

    /// <summary>The layers that canvases lie in.</summary>
    internal static LayerMask UsedLayers
    {
        get
        {
            var bits = 0;
            foreach (var canvas in all)
                bits |= 1 << canvas.SceneObject.Layer;
            return bits;
        }
    }

    /// <summary>Draws the canvases of some layers, one over the other.</summary>
    internal static void Draw(Host host, LayerMask layers, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
        // What cameras have drawn since may have moved things in the atlas.
        RebuildAll();
        foreach (var canvas in all)
        {
            if (canvas.IsRoot && layers.Contains(canvas.SceneObject.Layer))
                host.Draw(canvas.list, toClip, viewport, target);
        }
    }

    private void Rebuild()
    {
        if ((seenOrder, seenMoves, seenContent, seenAtlas) == Changes)
            return;
        // Building a mesh may change others, for instance the pictures inside a text; what is left after that waits a frame.
        for (var pass = 0; pass < 3; pass++)
        {
            (seenOrder, seenMoves, seenContent, seenAtlas) = Changes;
            Collect();
            foreach (var drawn in CollectionsMarshal.AsSpan(graphics))
                drawn.Graphic.Rebuild();
            if (pass < 2 && (seenOrder != Transform.OrderChanges || seenContent != contentChanges))
                continue;
            Fill();
            if (seenAtlas == SharedAtlas.Moves)
                break;
        }
    }

    /// <summary>While these stand still, every canvas looks as before.</summary>
    private static (int Order, int Moves, int Content, int Atlas) Changes =>
        (Transform.OrderChanges, RectTransform.Moves, contentChanges, SharedAtlas.Moves);

    private void Collect()
    {
        if (collectedOrder == Transform.OrderChanges)
            return;
        collectedOrder = Transform.OrderChanges;
        graphics.Clear();
        masks.Clear();
        groups.Clear();
        Collect(SceneObject, -1, -1);
    }

    private void Collect(SceneObject here, int mask, int group)
    {
        if (!here.ActiveInHierarchy)
            return;
        var first = graphics.Count;
        var inner = mask;
        for (var i = 1; i < here.ComponentCount; i++)
        {
            switch (here.ComponentAt(i))
            {
                case Graphic { IsActiveAndEnabled: true } graphic:
                    graphics.Add(new(graphic, mask, group));
                    break;
                case RectMask2D { IsActiveAndEnabled: true } found:
                    masks.Add(new(found, mask, default));
                    inner = masks.Count - 1;
                    break;
                case CanvasGroup { IsActiveAndEnabled: true } found:
                    groups.Add(new(found, group, 1));
                    group = groups.Count - 1;
                    break;
            }
        }
        // A group holds for the graphic beside it as well.
        foreach (ref var drawn in CollectionsMarshal.AsSpan(graphics)[first..])
            drawn.Group = group;
        for (var i = 0; i < here.Transform.ChildCount; i++)
            Collect(here.Transform.GetChild(i).SceneObject, inner, group);
    }

    private void Fill()
    {
        var screen = new Rect(0, 0, Screen.Width, Screen.Height);
        foreach (ref var mask in CollectionsMarshal.AsSpan(masks))
            mask.Visible = Overlap(mask.Component.WorldRect, mask.Outer < 0 ? screen : masks[mask.Outer].Visible);
        foreach (ref var group in CollectionsMarshal.AsSpan(groups))
            group.Alpha = Math.Clamp(group.Component.Alpha, 0, 1) * (group.Outer < 0 ? 1 : groups[group.Outer].Alpha);

        list.Clear();
        foreach (var (graphic, mask, group) in CollectionsMarshal.AsSpan(graphics))
        {
            var visible = mask < 0 ? screen : masks[mask].Visible;
            if (visible.width > 0 && visible.height > 0)
                graphic.Draw(list, group < 0 ? 1 : groups[group].Alpha, mask < 0 ? null : visible, visible);
        }
    }

    private static Rect Overlap(Rect a, Rect b)
    {
        var (x, y) = (MathF.Max(a.x, b.x), MathF.Max(a.y, b.y));
        return new(x, y, MathF.Min(a.XMax, b.XMax) - x, MathF.Min(a.YMax, b.YMax) - y);
    }

    /// <summary>Adds the graphics that the pointer can hit, the front-most first.</summary>
    internal static void Raycast(Vector2 point, List<RaycastResult> results)
    {
        for (var c = all.Count - 1; c >= 0; c--)
        {
            var canvas = all[c];
            if (!canvas.IsRoot)
                continue;
            canvas.Collect();
            var camera = canvas.Camera;
            for (var i = canvas.graphics.Count - 1; i >= 0; i--)
            {
                var graphic = canvas.graphics[i].Graphic;
                if (graphic.RaycastTarget && RectTransformUtility.RectangleContainsScreenPoint(graphic.RectTransform, point, camera) && IsOpen(graphic, point, camera))
                    results.Add(new() { SceneObject = graphic.SceneObject, Camera = camera, ScreenPosition = point });
            }
        }
    }

    /// <summary>Whether nothing on the way up from a graphic keeps the pointer off.</summary>
    private static bool IsOpen(Graphic graphic, Vector2 point, Camera? camera)
    {
        for (Transform? t = graphic.RectTransform; t is not null; t = t.Parent)
        {
            var here = t.SceneObject;
            for (var i = 1; i < here.ComponentCount; i++)
            {
                var component = here.ComponentAt(i);
                if (component is CanvasGroup { IsActiveAndEnabled: true, BlocksRaycasts: false })
                    return false;
                if (component is IRaycastFilter filter and Behaviour { IsActiveAndEnabled: true } && !LetsPass(filter, here, point, camera))
                    return false;
            }
        }
        return true;
    }

    private static bool LetsPass(IRaycastFilter filter, SceneObject owner, Vector2 point, Camera? camera)
    {
        try
        {
            return filter.IsRaycastLocationValid(point, camera);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e, $"{filter.GetType().Name}.{nameof(IRaycastFilter.IsRaycastLocationValid)} on \"{owner.Name}\"");
            return false;
        }
    }
}
