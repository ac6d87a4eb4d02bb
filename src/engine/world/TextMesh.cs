/*
 * Has a text generator lay out the characters as quads in pixels, then scales them to units and
 * places them by the object's matrix. One generator serves all instances, so each Draw must copy
 * the vertices out before another fills it again.
 */
using Vexa.UI;

namespace Vexa;

/// <summary>Shows a text in the world, with its anchor at the object's position.</summary>
public sealed class TextMesh : Renderer
{
    private const float PixelsPerUnit = 100;
    private static readonly TextGenerator generator = new();

    [Setting] private string text = "";
    [Setting] private float fontSize = 36;
    [Setting] private TextAnchor anchor = TextAnchor.MiddleCenter;
    [Setting] private Color color = Color.White;

    public string Text { get => text; set => Set(ref text, value ?? ""); }

    /// <summary>Height of the characters in hundredths of a unit.</summary>
    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public TextAnchor Anchor { get => anchor; set => Set(ref anchor, value); }
    public Color Color { get => color; set => Set(ref color, value); }

    internal override void Draw(DrawList list, Vector3 forward)
    {
        // The pivot follows from the anchor's number, column by remainder and row by whole
        // division: 0 gives (0, 1), 4 gives (0.5, 0.5) and 8 gives (1, 0).
        generator.Populate(text, new()
        {
            FontSize = fontSize,
            Alignment = anchor,
            Pivot = new((int)anchor % 3 / 2f, 1 - (int)anchor / 3 / 2f),
            Color = color,
            Wraps = false,
        });
        var vertices = generator.Vertices;
        var quads = vertices.Length / 4;
        ref readonly var place = ref Transform.LocalToWorld;
        var corners = list.ReserveQuads(quads);
        for (var i = 0; i < corners.Length; i++)
        {
            corners[i] = vertices[i];
            // Only the position changes; texture place and colour stay as generated. A vertex at
            // 36 pixels lands 0.36 units from the object before its own scale.
            corners[i].Position = place.MultiplyPoint(vertices[i].Position / PixelsPerUnit);
        }
        list.Commit(quads * 4, quads * 6, Glyphs.Sheet, SharedMaterial);
    }
}
