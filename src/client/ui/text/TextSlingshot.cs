using Vexa;
using Vexa.UI;

/// <summary>Spreads the characters of the text beside it and bends its lines, both from the side that the text is aligned to.</summary>
public class TextSlingshot : MeshEffect
{
    /// <summary>Corners of triangles to a character.</summary>
    public const int GroupCount = 6;

    private const float WidestSpacing = 300;

    [Setting] private float horSpacing = 1;
    [Setting] private float r;

    /// <summary>Added between the characters of a line; 0 switches the bend off too.</summary>
    public float HorSpacing { get => horSpacing; set => Set(ref horSpacing, value); }

    /// <summary>Degrees counter-clockwise for every 100 units along a line.</summary>
    public float R { get => r; set => Set(ref r, value); }

    public void OnBeforeSerialize() => HorSpacing = Math.Clamp(horSpacing, 0, WidestSpacing);

    public void OnAfterDeserialize()
    {
    }

    public override void ModifyMesh(MeshBuilder mesh)
    {
        if (!IsActiveAndEnabled || mesh.VertexCount == 0 || horSpacing == 0)
            return;
        if (GetComponent<Text>() is not { } text)
            EngineLog.Error("Missing Component Text");
        else if (text.LineSpacing < 1)
            EngineLog.Warning("Component Text LineSpacing < 1 Can Not Work");
        else if (mesh.IndexCount == 0 || mesh.IndexCount % GroupCount != 0)
            EngineLog.Error("UIVertex Count Not 6");
        else
            Shape(mesh, text);
    }

    private void Shape(MeshBuilder mesh, Text text)
    {
        // How far along a line the point lies that stays where it is, and what the line turns about.
        var (held, pivot) = text.Alignment switch
        {
            TextAnchor.UpperLeft or TextAnchor.MiddleLeft or TextAnchor.LowerLeft => (0f, text.RectTransform.Rect.x),
            TextAnchor.UpperRight or TextAnchor.MiddleRight or TextAnchor.LowerRight => (1f, text.RectTransform.Rect.XMax),
            _ => (0.5f, 0f),
        };
        var characters = mesh.VertexCount / 4;
        for (int first = 0, end; first < characters; first = end)
        {
            end = first + 1;
            while (end < characters && !BeginsLine(mesh, end))
                end++;
            for (var character = first; character < end; character++)
                Move(mesh, character, (character - first - held * (end - first - 1)) * horSpacing, pivot);
        }
    }

    /// <summary>Whether a character's top lies below the bottom of the one before.</summary>
    internal static bool BeginsLine(MeshBuilder mesh, int character) =>
        mesh.GetVertex(4 * character).Position.y < mesh.GetVertex(4 * character - 1).Position.y;

    private void Move(MeshBuilder mesh, int character, float shift, float pivot)
    {
        for (var i = 4 * character; i < 4 * character + 4; i++)
        {
            var vertex = mesh.GetVertex(i);
            var (x, y) = (vertex.Position.x + shift - pivot, vertex.Position.y);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(r * x / 100));
            (vertex.Position.x, vertex.Position.y) = (pivot + x * cos - y * sin, x * sin + y * cos);
            mesh.SetVertex(i, vertex);
        }
    }
}
