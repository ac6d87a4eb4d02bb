namespace Vexa.UI;

/// <summary>
/// Something that is drawn in a rectangle of a canvas. Its mesh is built again only after something has marked it, and then
/// once a frame, after the layout.
/// </summary>
[Requires(typeof(RectTransform))]
public abstract class Graphic : ScriptComponent
{
    private static readonly MeshBuilder builder = new();
    private static readonly List<MeshEffect> effects = [];

    [Setting] private Color color = Color.White;
    [Setting] private Material? material;
    private Color tint = Color.White;
    private RectTransform? rectTransform;
    private Canvas? canvas;
    private int canvasStamp = -1;
    private DrawVertex[] vertices = [];
    private int[] indices = [];
    private int vertexCount;
    private int indexCount;
    private bool marked = true;
    private Rect builtRect;
    private Vector2 middle;
    private Vector2 reach;

    /// <summary>Raised each time the vertices are marked, before the mesh is built: the last moment to change what it shows.</summary>
    public event Action? VerticesChanged;

    public Color Color
    {
        get => color;
        set
        {
            if (SetField(ref color, value))
                SetVerticesDirty();
        }
    }

    /// <summary>What it is drawn with; null for the plain way.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (ReferenceEquals(material, value))
                return;
            material = value;
            SetMaterialDirty();
        }
    }

    /// <summary>Whether the pointer can hit it.</summary>
    public bool RaycastTarget = true;

    public RectTransform RectTransform => rectTransform ??= (RectTransform)Transform;

    /// <summary>The canvas that it is drawn on; null under none.</summary>
    public Canvas? Canvas
    {
        get
        {
            if (canvasStamp != Transform.OrderChanges)
            {
                canvasStamp = Transform.OrderChanges;
                canvas = GetComponentInParent<Canvas>();
            }
            return canvas;
        }
    }

    public virtual Texture MainTexture => material is { MainTexture: { IsDestroyed: false } own } ? own : Texture.White;

    /// <summary>A colour that controls lay over the graphic; its own stays as it is.</summary>
    internal Color Tint
    {
        get => tint;
        set
        {
            if (SetField(ref tint, value))
                Canvas.ContentChanged();
        }
    }

    public override void OnEnable()
    {
        Transform.OrderChanged();
        SetAllDirty();
    }

    public override void OnDisable()
    {
        Transform.OrderChanged();
        LayoutRebuilder.MarkLayoutForRebuild(RectTransform);
    }

    public override void OnRectangleChanged() => SetVerticesDirty();
    public override void OnParentChanged() => SetLayoutDirty();
    public override void OnCanvasChanged() => SetAllDirty();

    public void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>To be called when the size that the graphic would like may have changed.</summary>
    public virtual void SetLayoutDirty()
    {
        if (IsActiveAndEnabled)
            LayoutRebuilder.MarkLayoutForRebuild(RectTransform);
    }

    /// <summary>To be called when the mesh has to be built again.</summary>
    public virtual void SetVerticesDirty()
    {
        if (!IsActiveAndEnabled)
            return;
        marked = true;
        Canvas.ContentChanged();
        VerticesChanged?.Invoke();
    }

    /// <summary>To be called when the mesh stays and only its texture or material is another.</summary>
    public virtual void SetMaterialDirty()
    {
        if (IsActiveAndEnabled)
            Canvas.ContentChanged();
    }

    /// <summary>Builds the mesh: by default the rectangle in the graphic's colour.</summary>
    protected virtual void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, new(0, 0, 1, 1), color);

    /// <summary>For graphics whose mesh also depends on something that marks nothing.</summary>
    private protected virtual bool IsMeshStale => false;

    /// <summary>Whether small textures may be drawn from the shared atlas; not where coordinates beyond them are used.</summary>
    private protected virtual bool SharesTexture => true;

    /// <summary>Whether the graphic lies on whole pixels.</summary>
    private protected virtual bool SnapsToPixels => false;

    /// <summary>Builds the mesh when it has to be; true when it did.</summary>
    internal bool Rebuild()
    {
        var rect = RectTransform.Rect;
        if (!marked && rect == builtRect && !IsMeshStale)
            return false;
        marked = false;
        builtRect = rect;
        builder.Clear();
        try
        {
            FillMesh(builder);
            effects.Clear();
            SceneObject.GetComponents(effects);
            foreach (var effect in effects)
            {
                if (effect.IsActiveAndEnabled)
                    effect.ModifyMesh(builder);
            }
        }
        catch (Exception e)
        {
            EngineLog.Exception(e, $"the mesh of \"{Name}\"");
        }
        Keep(builder.Vertices, ref vertices, out vertexCount);
        Keep(builder.Indices, ref indices, out indexCount);
        Measure();
        return true;
    }

    private static void Keep<T>(ReadOnlySpan<T> source, ref T[] target, out int count)
    {
        count = source.Length;
        if (target.Length < count)
            target = new T[target.Length == 0 ? count : Math.Max(count, target.Length * 2)];
        source.CopyTo(target);
    }

    /// <summary>Adds the mesh to what the canvas draws.</summary>
    internal void Draw(DrawList list, float alpha, Rect? clip, Rect visible)
    {
        if (vertexCount == 0 || alpha * tint.a <= 0)
            return;
        var texture = MainTexture;
        var (scale, offset) = (Vector2.One, Vector2.Zero);
        if (texture is SharedAtlas)
        {
            scale.y = SharedAtlas.HeightScale;
        }
        else if (SharesTexture && material is null && SharedAtlas.Find(texture, out var place))
        {
            texture = SharedAtlas.Page;
            (scale, offset) = (place.Size, place.Position);
        }

        var m = RectTransform.LocalToWorld;
        if (SnapsToPixels && m.m01 == 0 && m.m10 == 0)
            (m.m03, m.m13) = (MathF.Round(m.m03), MathF.Round(m.m13));
        if (!Reaches(visible, m))
            return;
        var look = tint with { a = tint.a * alpha };
        var plain = look == Color.White;
        list.Reserve(vertexCount, indexCount, out var drawn, out var corners);
        var source = vertices.AsSpan(0, drawn.Length);
        for (var i = 0; i < source.Length; i++)
        {
            ref readonly var from = ref source[i];
            ref var to = ref drawn[i];
            to.Position = m.MultiplyPoint(from.Position);
            to.Texture = new(from.Texture.x * scale.x + offset.x, from.Texture.y * scale.y + offset.y);
            to.Color = plain ? from.Color : look * from.Color;
        }
        indices.AsSpan(0, indexCount).CopyTo(corners);
        list.Commit(vertexCount, indexCount, texture, material, clip);
    }

    /// <summary>Whether any of the mesh can lie in a part of the screen.</summary>
    private bool Reaches(Rect part, in Matrix4x4 m)
    {
        // The bounds' middle, and how far their corners lie from it.
        var (x, y) = (m.m00 * middle.x + m.m01 * middle.y + m.m03, m.m10 * middle.x + m.m11 * middle.y + m.m13);
        var width = MathF.Abs(m.m00) * reach.x + MathF.Abs(m.m01) * reach.y;
        var height = MathF.Abs(m.m10) * reach.x + MathF.Abs(m.m11) * reach.y;
        return x - width < part.XMax && x + width > part.x && y - height < part.YMax && y + height > part.y;
    }

    private void Measure()
    {
        var (min, max) = (new Vector2(float.MaxValue, float.MaxValue), new Vector2(float.MinValue, float.MinValue));
        foreach (ref readonly var vertex in vertices.AsSpan(0, vertexCount))
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        (middle, reach) = ((min + max) / 2, (max - min) / 2);
    }
}
