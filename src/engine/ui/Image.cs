namespace Vexa.UI;

public enum ImageType
{
    /// <summary>The whole sprite over the whole rectangle.</summary>
    Simple,

    /// <summary>The sprite's border keeps its size and only the middle is stretched.</summary>
    Sliced,

    /// <summary>The part that <see cref="Image.FillAmount"/> says.</summary>
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,

    /// <summary>Around the middle.</summary>
    Radial360,
}

/// <summary>Shows a sprite; without one, its rectangle in plain colour.</summary>
public class Image : Graphic, ILayoutElement
{
    [Setting] private Sprite? sprite;
    [Setting] private ImageType type;
    [Setting] private FillMethod fillMethod;
    [Setting] private int fillOrigin;
    [Setting] private bool fillClockwise = true;
    [Setting] private float fillAmount = 1;
    [Setting] private bool preserveAspect;

    public Sprite? Sprite
    {
        get => sprite;
        set => Set(ref sprite, value, SizeOf(sprite) == SizeOf(value) ? Change.Look : Change.Look | Change.Layout);
    }

    public ImageType Type { get => type; set => Set(ref type, value, Change.Look); }
    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value, Change.Look); }

    /// <summary>Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Radial: 0 bottom, 1 right, 2 top, 3 left.</summary>
    public int FillOrigin { get => fillOrigin; set => Set(ref fillOrigin, value, Change.Look); }

    public bool FillClockwise { get => fillClockwise; set => Set(ref fillClockwise, value, Change.Look); }
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1), Change.Look); }

    /// <summary>Keeps the sprite's proportions inside the rectangle.</summary>
    public bool PreserveAspect { get => preserveAspect; set => Set(ref preserveAspect, value, Change.Look); }

    /// <summary>An unloaded texture stays the image's own, so that nothing is drawn in place of the picture.</summary>
    public override Texture MainTexture => sprite is not null ? sprite.Texture : base.MainTexture;

    public float MinWidth => 0;
    public float PreferredWidth => SizeOf(sprite).x;
    public float FlexibleWidth => -1;
    public float MinHeight => 0;
    public float PreferredHeight => SizeOf(sprite).y;
    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;

    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }

    /// <summary>Gives the rectangle the size of the sprite.</summary>
    public void SetNativeSize()
    {
        if (!sprite)
            return;
        RectTransform.AnchorMax = RectTransform.AnchorMin;
        RectTransform.SizeDelta = SizeOf(sprite);
    }

    /// <summary>A pixel of the sprite is a unit of the canvas. An unloaded one keeps its room.</summary>
    private static Vector2 SizeOf(Sprite? sprite) => sprite?.Rect.Size ?? default;

    protected override void FillMesh(MeshBuilder mesh)
    {
        var place = RectTransform.Rect;
        var part = new Rect(0, 0, 1, 1);
        if (sprite is not null)
        {
            var r = sprite.Rect;
            part = sprite.Part;
            if (preserveAspect && r.width > 0 && r.height > 0)
                place = Inscribe(place, r.width / r.height);
        }
        if (type == ImageType.Sliced && sprite is not null && sprite.Border != default)
            AddSlices(mesh, place, part, sprite);
        else if (type != ImageType.Filled || fillAmount >= 1)
            mesh.AddQuad(place, part, Color);
        else if (fillAmount > 0)
            AddFilled(mesh, place, part);
    }

    private Rect Inscribe(Rect place, float aspect)
    {
        var pivot = RectTransform.Pivot;
        var (width, height) = (MathF.Min(place.width, place.height * aspect), MathF.Min(place.height, place.width / aspect));
        return new(place.x + (place.width - width) * pivot.x, place.y + (place.height - height) * pivot.y, width, height);
    }

    private void AddSlices(MeshBuilder mesh, Rect place, Rect part, Sprite source)
    {
        var (border, size) = (source.Border, source.Rect.Size);
        // Where the rectangle is smaller than both borders together, they shrink.
        var shrinkX = MathF.Min(1, place.width / MathF.Max(border.x + border.z, 0.001f));
        var shrinkY = MathF.Min(1, place.height / MathF.Max(border.y + border.w, 0.001f));
        ReadOnlySpan<float> x = [place.x, place.x + border.x * shrinkX, place.XMax - border.z * shrinkX, place.XMax];
        ReadOnlySpan<float> y = [place.y, place.y + border.y * shrinkY, place.YMax - border.w * shrinkY, place.YMax];
        ReadOnlySpan<float> u = [part.x, part.x + border.x / size.x * part.width, part.XMax - border.z / size.x * part.width, part.XMax];
        ReadOnlySpan<float> v = [part.y, part.y + border.y / size.y * part.height, part.YMax - border.w / size.y * part.height, part.YMax];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                if (x[column + 1] > x[column] && y[row + 1] > y[row])
                    mesh.AddQuad(Between(x, y, column, row), Between(u, v, column, row), Color);
            }
        }

        static Rect Between(ReadOnlySpan<float> x, ReadOnlySpan<float> y, int column, int row) =>
            new(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
    }

    private void AddFilled(MeshBuilder mesh, Rect place, Rect part)
    {
        if (fillMethod == FillMethod.Radial360)
        {
            AddSector(mesh, place, part);
            return;
        }
        var axis = fillMethod == FillMethod.Horizontal ? Axis.Horizontal : Axis.Vertical;
        mesh.AddQuad(Cut(place, axis), Cut(part, axis), Color);
    }

    private Rect Cut(Rect whole, Axis axis)
    {
        var skipped = fillOrigin == 0 ? 0 : 1 - fillAmount;
        return axis == Axis.Horizontal
            ? new(whole.x + whole.width * skipped, whole.y, whole.width * fillAmount, whole.height)
            : new(whole.x, whole.y + whole.height * skipped, whole.width, whole.height * fillAmount);
    }

    /// <summary>A fan about the middle whose rim runs along the edge from the origin, with a vertex at each corner it passes.</summary>
    private void AddSector(MeshBuilder mesh, Rect place, Rect part)
    {
        // Turns from the top clockwise; a corner stands at each odd eighth.
        var start = fillOrigin switch { 0 => 0.5f, 1 => 0.25f, 3 => 0.75f, _ => 0f };
        AddAt(new(0.5f, 0.5f));
        AddAt(Rim(start));
        for (var corner = 0.125f; corner < fillAmount; corner += 0.25f)
            AddRim(corner);
        AddRim(fillAmount);

        void AddRim(float turn)
        {
            AddAt(Rim(fillClockwise ? start + turn : start - turn));
            mesh.AddTriangle(0, mesh.VertexCount - 2, mesh.VertexCount - 1);
        }

        void AddAt(Vector2 share) => mesh.AddVertex(
            new(place.x + place.width * share.x, place.y + place.height * share.y), Color, new(part.x + part.width * share.x, part.y + part.height * share.y));
    }

    /// <summary>The point of a square's edge in a direction, as shares of its sides.</summary>
    private static Vector2 Rim(float turn)
    {
        var (x, y) = MathF.SinCos(turn * MathF.Tau);
        var reach = 0.5f / MathF.Max(MathF.Abs(x), MathF.Abs(y));
        return new(0.5f + x * reach, 0.5f + y * reach);
    }
}
