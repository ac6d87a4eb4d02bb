using Vexa;
using Vexa.UI;
using XCommon;
using XKit;

/// <summary>
/// The overlay of a guided step: its image darkens the screen but for a hole that follows one target, and it decides what the
/// pointer still reaches.
/// </summary>
public partial class CircularHollow : ScriptComponent
{
    /// <summary>In the place of a target's name: no hole and no darkness, only the rules for the pointer.</summary>
    private const string Everything = "ALL";

    private const float Darkness = 0.7f;

    /// <summary>A hole of this width or height stays in the middle of the canvas.</summary>
    private const float ScreenFilling = 1200;

    private readonly Vector3[] _corners = new Vector3[4];

    /// <summary>Comes in front of its siblings when a target is found.</summary>
    public Transform? RootTransform;

    public Canvas? Canvas { get; set; }
    public Image? Image { get; set; }
    public Material? Material { get; set; }

    /// <summary>The name that is looked for, after every frame until something has it.</summary>
    public string? StrTarget { get; set; }

    public float Width { get; set; }
    public float Height { get; set; }

    /// <summary>How round the hole is, from a box just above 0 to an ellipse at 1; at 0 there is none.</summary>
    public float Ellipse { get; set; }

    public Vector2 Offset { get; set; }
    public Transform? Target { get; set; }

    /// <summary>Of the hole, in the canvas's units like its size and offset.</summary>
    public Vector2 Center { get; set; }

    public event Action<Vector2>? OnTargetUpdate;

    public override void Awake()
    {
        OnTargetUpdate = null;
        Canvas = DefaultSceneObjectInfo.CanvasUI ? DefaultSceneObjectInfo.CanvasUI : SceneObject.Find("Canvas")?.GetComponent<Canvas>();
        Image = GetComponent<Image>();
        if (!Image)
        {
            Log.Error("null == this.Image");
            return;
        }
        Image.Material = Material = new Material(PrefabCacheUtil.GetAssetsFromMapWithT<Shader>("shaders/ui/CircularHollow.shader"));
        DrawHole(default, 0, 0, 0);
    }

    public override void OnDestroy()
    {
        (OnTargetUpdate, Canvas, Image, Material) = (null, null, null, null);
        ForgetTarget();
        (Click, Delay, LastTime) = (0, 0, 0);
        Results.Clear();
    }

    /// <summary>Begins a step.</summary>
    /// <param name="strTarget">The name of an object, "ALL", or none for darkness without a hole.</param>
    /// <param name="posTarget">The hole's <see cref="Width"/>, <see cref="Height"/> and <see cref="Ellipse"/>.</param>
    /// <param name="offset">From the target's centre to the hole's.</param>
    /// <param name="click">See <see cref="Click"/>.</param>
    /// <param name="delay">Milliseconds in which the pointer reaches nothing.</param>
    public void ShowTarget(string? strTarget, Vector3 posTarget, Vector2 offset, int click, int delay)
    {
        if (!Image)
            return;
        ForgetTarget();
        (Click, Delay, LastTime) = (click, delay, TimeHelper.NowMilliseconds());
        if (strTarget == Everything)
            Image.Color = Image.Color with { a = 0 };
        if (string.IsNullOrEmpty(strTarget) || strTarget == Everything)
        {
            Hide();
            return;
        }
        if (Image.Color.a == 0)
            Image.Color = Image.Color with { a = Darkness };
        (StrTarget, Width, Height, Ellipse, Offset) = (strTarget, posTarget.x, posTarget.y, posTarget.z, offset);
        if (!UpdateTarget())
            Hide();
    }

    private void ForgetTarget() => (Target, StrTarget, Width, Height, Ellipse, Offset) = (null, null, 0, 0, 0, default);

    /// <summary>Closes the hole.</summary>
    public void Hide() => Material?.SetFloat("_Ellipse", 0);

    public override void LateUpdate()
    {
        if (!Target)
            UpdateTarget();
        else if (GetCenter() is var center && center != Center)
            UpdateCenter(center);
        // The shader sees pixels of the screen, whose size may change at any time.
        if (Canvas && Canvas.Transform is var sheet)
            Material?.SetVector("_Canvas", new(sheet.Position.x, sheet.Position.y, sheet.LossyScale.x, sheet.LossyScale.y));
    }

    /// <summary>Looks the target up and opens the hole over it; false when there is none.</summary>
    public bool UpdateTarget()
    {
        if (XT.GlobalSearch(StrTarget) is not { } found)
            return false;
        Target = found;
        UpdateCenter(GetCenter());
        if (RootTransform)
            RootTransform.SetAsLastSibling();
        return true;
    }

    /// <summary>Where the hole belongs now.</summary>
    public Vector2 GetCenter()
    {
        if (!Target || !Canvas)
            return default;
        // A text in the world has a rectangle too.
        if (Target is not RectTransform rect || !rect.GetComponentInParent<Canvas>())
            return WorldToCanvasPos(Canvas, XT.SwitchPosFromSceneToUI(Target.Position)) + Offset;
        rect.GetWorldCorners(_corners);
        return WorldToCanvasPos(Canvas, new((_corners[0].x + _corners[3].x) / 2, (_corners[0].y + _corners[1].y) / 2)) + Offset;
    }

    public void UpdateCenter(Vector2 center)
    {
        Center = center;
        DrawHole(Width < ScreenFilling && Height < ScreenFilling ? center : default, Width, Height, Ellipse);
        if (Target)
            OnTargetUpdate?.Invoke(center);
    }

    public Vector2 WorldToCanvasPos(Canvas canvas, Vector3 world)
    {
        RectTransformUtility.ScreenPointToLocalPointInRectangle((RectTransform)canvas.Transform, world, canvas.GetComponent<Camera>(), out var local);
        return local;
    }

    private void DrawHole(Vector2 center, float width, float height, float ellipse)
    {
        if (!Material)
            return;
        Material.SetVector("_Center", new(center.x, center.y, 0, 0));
        Material.SetFloat("_Width", width);
        Material.SetFloat("_Height", height);
        Material.SetFloat("_Ellipse", ellipse);
    }
}
