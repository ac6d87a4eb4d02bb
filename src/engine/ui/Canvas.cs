using Vexa.UI;

namespace Vexa;

/// <summary>
/// The sheet that graphics are drawn on, as large as the screen: one unit of the world is one screen pixel, and the canvas's
/// scale makes the units of its design from them. What stands later in the tree is drawn over what stands earlier, renderers
/// and other canvases too.
/// </summary>
[Requires(typeof(RectTransform))]
public class Canvas : ScriptComponent
{
    private static readonly List<Canvas> all = [];
    private static readonly List<Canvas> roots = [];
    private static bool rootsMarked;

    private float scaleFactor = 1;
    private (int Width, int Height, Matrix4x4 Parent) fittedTo;

    /// <summary>Screen pixels to a unit of the canvas.</summary>
    public float ScaleFactor => RootCanvas.scaleFactor;

    /// <summary>A canvas below another is part of that one's drawing.</summary>
    public bool IsRoot => ReferenceEquals(RootCanvas, this);

    public Canvas RootCanvas => Transform.Parent?.Owner!.Canvas?.RootCanvas ?? this;

    /// <summary>The camera on the same object that looks at the canvas; null when it lies on the screen itself.</summary>
    public Camera? Camera => GetComponent<Camera>();

    /// <summary>What it draws at present.</summary>
    public DrawList DrawList => Batcher.List;

    internal CanvasBatcher Batcher => field ??= new(this);

    /// <summary>The root canvases that are switched on, the rearmost first.</summary>
    internal static List<Canvas> Roots
    {
        get
        {
            if (!rootsMarked)
                return roots;
            rootsMarked = false;
            roots.Clear();
            foreach (var canvas in all)
            {
                if (canvas.IsRoot)
                    roots.Add(canvas);
            }
            roots.Sort(static (a, b) => Scenes.CompareInTree(a.Transform, b.Transform));
            return roots;
        }
    }

    internal static void MarkRoots() => rootsMarked = true;

    public override void Awake() => Fit();

    public override void OnEnable()
    {
        all.Add(this);
        TellChanged(SceneObject);
    }

    public override void OnDisable()
    {
        all.Remove(this);
        TellChanged(SceneObject);
    }

    public override void OnParentChanged() => Fit();

    public override void OnCanvasChanged()
    {
        // It may have become a root.
        Batcher.Mark(Change.Order);
        Fit();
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
        fittedTo = default;
        if (!IsRoot)
            return;
        var (width, height, _) = fittedTo = Surroundings;
        var rescaled = SetField(ref scaleFactor, GetComponent<CanvasScaler>() is { Enabled: true } scaler ? scaler.ScaleFor(width, height) : 1);
        var rect = (RectTransform)Transform;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0.5f, 0.5f);
        rect.SizeDelta = new Vector2(width, height) / scaleFactor;
        rect.PlaceInWorld(new(width / 2f, height / 2f), Quaternion.Identity, Vector3.One * scaleFactor);
        // Texts are set in pixels.
        if (rescaled)
            TellChanged(SceneObject);
    }

    private (int, int, Matrix4x4) Surroundings => (Screen.Width, Screen.Height, Transform.Parent?.LocalToWorld ?? default);

    /// <summary>After a change of the window or a move of a parent: before anything asks for sizes, and again before the picture.</summary>
    internal static void FitAll()
    {
        // Who hears of it may switch canvases on and off.
        for (var i = 0; i < all.Count; i++)
        {
            if (!all[i].fittedTo.Equals(all[i].Surroundings))
                Guard.Run(all[i], static canvas => canvas.Fit(), nameof(Fit));
        }
    }

    /// <summary>Builds what has changed.</summary>
    internal static void RebuildAll()
    {
        for (var i = 0; i < Roots.Count; i++)
            Roots[i].Batcher.Rebuild();
    }
}
