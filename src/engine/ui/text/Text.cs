namespace Vexa.UI;

/// <summary>Shows a text; its characters are drawn at the size that they have on the screen.</summary>
public class Text : Graphic, ILayoutElement
{
    private static readonly TextGenerator generator = new();

    [Setting] private string content = "";
    [Setting] private float fontSize = 36;
    [Setting] private FontStyle fontStyle;
    [Setting] private TextAnchor alignment;
    [Setting] private float lineSpacing = 1;
    [Setting] private bool supportRichText = true;
    [Setting] private bool wraps = true;

    public string Content { get => content; set => Set(ref content, value ?? ""); }
    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }
    public FontStyle FontStyle { get => fontStyle; set => Set(ref fontStyle, value); }
    public TextAnchor Alignment { get => alignment; set => Set(ref alignment, value); }

    /// <summary>Distance of the lines as a multiple of their height.</summary>
    public float LineSpacing { get => lineSpacing; set => Set(ref lineSpacing, value); }

    /// <summary>Whether tags are read as such.</summary>
    public bool SupportRichText { get => supportRichText; set => Set(ref supportRichText, value); }

    /// <summary>Whether lines are broken at the edge of the rectangle.</summary>
    public bool Wraps { get => wraps; set => Set(ref wraps, value); }

    /// <summary>Screen pixels to a unit of the text.</summary>
    public virtual float PixelsPerUnit => Canvas is { } canvas ? canvas.ScaleFactor : 1;

    public override Texture MainTexture => Glyphs.Sheet;

    /// <summary>What is drawn in place of the content, for texts that have tags of their own.</summary>
    protected virtual string ShownContent => content;

    public float MinWidth => 0;
    public virtual float PreferredWidth => generator.GetPreferredWidth(ShownContent, GetGenerationSettings(default)) / PixelsPerUnit;
    public float FlexibleWidth => -1;
    public float MinHeight => 0;

    public virtual float PreferredHeight =>
        generator.GetPreferredHeight(ShownContent, GetGenerationSettings(new(RectTransform.Rect.width, 0))) / PixelsPerUnit;

    public float FlexibleHeight => -1;
    public int LayoutPriority => 0;

    public void CalculateLayoutInputHorizontal()
    {
    }

    public void CalculateLayoutInputVertical()
    {
    }

    /// <summary>The settings that set this text in a room of the given size.</summary>
    public virtual TextSettings GetGenerationSettings(Vector2 extents) => new()
    {
        Extents = extents,
        Pivot = RectTransform.Pivot,
        FontSize = fontSize,
        Style = fontStyle,
        Color = Color,
        Alignment = alignment,
        LineSpacing = lineSpacing,
        RichText = supportRichText,
        Wraps = wraps,
        Scale = PixelsPerUnit,
    };

    private protected override bool SnapsToPixels => true;

    protected override void FillMesh(MeshBuilder mesh)
    {
        var scale = PixelsPerUnit;
        generator.Populate(ShownContent, GetGenerationSettings(RectTransform.Rect.Size));
        foreach (var pixelVertex in generator.Vertices)
        {
            var vertex = pixelVertex;
            vertex.Position /= scale;
            mesh.AddVertex(vertex);
            if (mesh.VertexCount % 4 == 0)
                mesh.AddQuadTriangles(mesh.VertexCount - 4);
        }
    }
}
