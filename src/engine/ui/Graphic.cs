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
    private DrawVertex[] vertices = [];
    private int[] indices = [];
    private MeshPart[] parts = [];
    private int partCount;
    private bool marked = true;
    private Rect builtRect;
    private Vector2 middle;
    private Vector2 reach;

    /// <summary>Raised each time the vertices are marked, before the mesh is built: the last moment to change what it shows.</summary>
    public event Action? VerticesChanged;

    public Color Color { get => color; set => Set(ref color, value, Change.Look); }

    /// <summary>What it is drawn with; null for the plain way.</summary>
    public Material? Material
    {
        get => material;
        set
        {
            if (SetField(ref material, value))
                SetMaterialDirty();
        }
    }

    /// <summary>Whether the pointer can hit it.</summary>
    public bool RaycastTarget = true;

    public RectTransform RectTransform => rectTransform ??= (RectTransform)Transform;

    /// <summary>The canvas that it is drawn on; null under none.</summary>
    public Canvas? Canvas => SceneObject.Canvas;

    public virtual Texture MainTexture => material is { MainTexture: { IsDestroyed: false } own } ? own : Texture.White;

    /// <summary>A colour that controls lay over the graphic; its own stays as it is.</summary>
    internal Color Tint
    {
        get => tint;
        set
        {
            if (SetField(ref tint, value))
                base.Mark(Change.Look);
        }
    }

    public override void OnEnable() => SetAllDirty();
    public override void OnRectangleChanged() => SetVerticesDirty();
    public override void OnCanvasChanged() => SetAllDirty();

    protected override void Mark(Change change = Change.Look | Change.Layout)
    {
        if ((change & Change.Layout) != 0)
            SetLayoutDirty();
        if ((change & Change.Look) != 0)
            SetVerticesDirty();
    }

    public void SetAllDirty()
    {
        SetLayoutDirty();
        SetVerticesDirty();
        SetMaterialDirty();
    }

    /// <summary>To be called when the size that the graphic would like may have changed.</summary>
    public virtual void SetLayoutDirty() => base.Mark(Change.Layout);

    /// <summary>To be called when the mesh has to be built again.</summary>
    public virtual void SetVerticesDirty()
    {
        if (!IsActiveAndEnabled)
            return;
        marked = true;
        base.Mark(Change.Look);
        VerticesChanged?.Invoke();
    }

    /// <summary>To be called when the mesh stays and only its texture or material is another.</summary>
    public virtual void SetMaterialDirty() => base.Mark(Change.Look);

    /// <summary>Builds the mesh: by default the rectangle in the graphic's colour.</summary>
    protected virtual void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, new(0, 0, 1, 1), color);

    /// <summary>Whether the graphic lies on whole pixels.</summary>
    private protected virtual bool SnapsToPixels => false;

    /// <summary>Builds the mesh when it has to be.</summary>
    internal void Rebuild()
    {
        if (!IsActiveAndEnabled || !marked && RectTransform.Rect == builtRect)
            return;
        (marked, builtRect) = (false, RectTransform.Rect);
        builder.Clear();
        partCount = 0;
        if (!Guard.Run(this, static graphic => graphic.Build(), nameof(FillMesh)))
            return;
        Keep(builder.Vertices, ref vertices);
        Keep(builder.Indices, ref indices);
        Keep(builder.Parts, ref parts);
        partCount = builder.Parts.Length;
        Measure(builder.Vertices);
    }

    private void Build()
    {
        FillMesh(builder);
        effects.Clear();
        if (!IsDestroyed)
            SceneObject.GetComponents(effects);
        foreach (var effect in effects)
        {
            if (effect.IsActiveAndEnabled)
                effect.ModifyMesh(builder);
        }
        builder.Finish();
    }

    private static void Keep<T>(ReadOnlySpan<T> source, ref T[] target)
    {
        var count = source.Length;
        if (target.Length < count)
            target = new T[target.Length == 0 ? count : Math.Max(count, target.Length * 2)];
        source.CopyTo(target);
    }

    /// <summary>Adds the mesh to what the canvas draws.</summary>
    internal void Draw(DrawList list)
    {
        if (partCount == 0 || tint.a <= 0)
            return;
        var m = RectTransform.LocalToWorld;
        if (SnapsToPixels && m.m01 == 0 && m.m10 == 0)
            (m.m03, m.m13) = (MathF.Round(m.m03), MathF.Round(m.m13));
        if (Owner!.Canvas is not null && !Reaches(list.Sight, m))
            return;
        var plain = tint == Color.White;
        foreach (ref readonly var part in parts.AsSpan(0, partCount))
        {
            var source = vertices.AsSpan(part.FirstVertex, part.VertexCount);
            list.Reserve(source.Length, part.IndexCount, out var drawn, out var corners);
            for (var i = 0; i < source.Length; i++)
            {
                ref readonly var from = ref source[i];
                drawn[i] = new() { Position = m.MultiplyPoint(from.Position), Texture = from.Texture, Color = plain ? from.Color : tint * from.Color };
            }
            for (var i = 0; i < corners.Length; i++)
                corners[i] = indices[part.FirstIndex + i] - part.FirstVertex;
            list.Commit(source.Length, corners.Length, part.Texture ?? MainTexture, part.Material ?? material);
        }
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

    private void Measure(ReadOnlySpan<DrawVertex> built)
    {
        var (min, max) = (new Vector2(float.MaxValue, float.MaxValue), new Vector2(float.MinValue, float.MinValue));
        foreach (ref readonly var vertex in built)
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        (middle, reach) = ((min + max) / 2, (max - min) / 2);
    }
}
