namespace Vexa;

/// <summary>What a camera does with its part of the screen before it draws.</summary>
public enum CameraClear
{
    Color,

    /// <summary>What is there stays, and everything new lies over it.</summary>
    Depth,
    Nothing,
}

/// <summary>
/// Looks along its z axis at the world. Points of its view go from (0, 0) lower left to (1, 1) upper right, points of the
/// screen count pixels; both have the distance from the camera as z.
/// </summary>
public sealed class Camera : Behaviour
{
    [Setting] private bool orthographic;
    [Setting] private float orthographicSize = 5;
    [Setting] private float nearest = 0.3f;
    [Setting] private float farthest = 1000;
    [Setting] private bool showsCanvases;

    /// <summary>The part of the screen it draws on, from (0, 0) lower left to (1, 1).</summary>
    public Rect Rect = new(0, 0, 1, 1);

    /// <summary>Without perspective.</summary>
    public bool Orthographic
    {
        get => orthographic || showsCanvases;
        set => orthographic = value;
    }

    /// <summary>Half the visible height in units of the world.</summary>
    public float OrthographicSize
    {
        get => showsCanvases ? Rect.height * Screen.Height / 2 : orthographicSize;
        set => orthographicSize = value;
    }

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView = 60;

    /// <summary>Cameras of a greater number draw later.</summary>
    public int Order;

    public LayerMask Layers = LayerMask.All;
    public CameraClear Clear;
    public Color Background = Color.Black;

    /// <summary>
    /// Looks at the canvases of its layers: one unit is one pixel of the screen, and the camera keeps itself in the middle
    /// of its view.
    /// </summary>
    public bool ShowsCanvases
    {
        get => showsCanvases;
        set
        {
            showsCanvases = value;
            StandBeforeCanvases();
        }
    }

    /// <summary>Draws into a texture instead of the screen.</summary>
    public RenderTexture? TargetTexture { get; set; }

    public int PixelWidth => (int)Viewport.width;
    public int PixelHeight => (int)Viewport.height;

    /// <summary>The part of its target that it draws on, in pixels.</summary>
    internal Rect Viewport
    {
        get
        {
            var (width, height) = TargetTexture ? (TargetTexture.Width, TargetTexture.Height) : (Screen.Width, Screen.Height);
            return new(Rect.x * width, Rect.y * height, Rect.width * width, Rect.height * height);
        }
    }

    public override void OnEnable()
    {
        StandBeforeCanvases();
        FrameRenderer.Add(this);
    }

    public override void OnDisable() => FrameRenderer.Remove(this);

    /// <summary>Draws once, now.</summary>
    public void Render()
    {
        Canvas.RebuildAll();
        FrameRenderer.Draw(this);
    }

    internal WorldBatcher Batcher => field ??= new();

    internal void StandBeforeCanvases()
    {
        if (showsCanvases && Engine.Host is not null)
            Transform.Position = new(Rect.Center.x * Screen.Width, Rect.Center.y * Screen.Height, Transform.Position.z);
    }

    private Vector2 HalfView
    {
        get
        {
            var height = Orthographic ? OrthographicSize : MathF.Tan(FieldOfView * MathF.PI / 360);
            var viewport = Viewport;
            return new(viewport.height > 0 ? height * viewport.width / viewport.height : height, height);
        }
    }

    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        var local = Quaternion.Inverse(Transform.Rotation) * (world - Transform.Position);
        var half = HalfView;
        if (!Orthographic)
            half *= MathF.Abs(local.z) < 1e-5f ? 1e-5f : local.z;
        return new(local.x / half.x / 2 + 0.5f, local.y / half.y / 2 + 0.5f, local.z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 point)
    {
        var half = HalfView * (Orthographic ? 1 : point.z);
        return Transform.Position + Transform.Rotation * new Vector3((point.x * 2 - 1) * half.x, (point.y * 2 - 1) * half.y, point.z);
    }

    public Vector3 ViewportToScreenPoint(Vector3 point)
    {
        var viewport = Viewport;
        return new(viewport.x + point.x * viewport.width, viewport.y + point.y * viewport.height, point.z);
    }

    public Vector3 ScreenToViewportPoint(Vector3 point)
    {
        var viewport = Viewport;
        return new((point.x - viewport.x) / viewport.width, (point.y - viewport.y) / viewport.height, point.z);
    }

    public Vector3 WorldToScreenPoint(Vector3 world) => ViewportToScreenPoint(WorldToViewportPoint(world));
    public Vector3 ScreenToWorldPoint(Vector3 point) => ViewportToWorldPoint(ScreenToViewportPoint(point));

    /// <summary>From the camera through a point of the screen.</summary>
    public Ray ScreenPointToRay(Vector3 point) => ViewportPointToRay(ScreenToViewportPoint(point));

    public Ray ViewportPointToRay(Vector3 point)
    {
        var start = ViewportToWorldPoint(new(point.x, point.y, nearest));
        return new(start, Orthographic ? Transform.Forward : start - Transform.Position);
    }

    /// <summary>Takes points of the world to the view's -1 to 1.</summary>
    internal Matrix4x4 ToClip
    {
        get
        {
            var half = HalfView;
            var depth = farthest - nearest;
            var projection = Orthographic
                ? new Matrix4x4 { m00 = 1 / half.x, m11 = 1 / half.y, m22 = 2 / depth, m23 = -(farthest + nearest) / depth, m33 = 1 }
                : new Matrix4x4 { m00 = 1 / half.x, m11 = 1 / half.y, m22 = (farthest + nearest) / depth, m23 = -2 * farthest * nearest / depth, m32 = 1 };
            var back = Quaternion.Inverse(Transform.Rotation);
            return projection * Matrix4x4.Placement(back * -Transform.Position, back, Vector3.One);
        }
    }
}
