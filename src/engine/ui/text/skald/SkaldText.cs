namespace Vexa.UI;

/// <summary>
/// What the rich text of a canvas and the one in the world share: a text with tags that can appear character by character
/// without its lines being broken anew.
/// </summary>
public abstract class SkaldText : Text
{
    private static readonly TextGenerator counter = new();

    [Setting] private int maxVisibleCharacters = int.MaxValue;

    /// <summary>The characters behind this many keep their places unseen.</summary>
    public int MaxVisibleCharacters { get => maxVisibleCharacters; set => Set(ref maxVisibleCharacters, value, Change.Look); }

    /// <summary>How many there are to show: spaces count, tags and line ends don't.</summary>
    public int CharacterCount => counter.CountVertices(ShownContent, GetGenerationSettings(default)) / 4;

    /// <summary>Fades the whole text, also where tags give it other colours.</summary>
    public float Alpha
    {
        get => Color.a;
        set => Color = Color with { a = value };
    }

    public override TextSettings GetGenerationSettings(Vector2 extents) => base.GetGenerationSettings(extents) with { Color = Color with { a = 1 } };

    protected override void FillMesh(MeshBuilder mesh)
    {
        base.FillMesh(mesh);
        var alpha = Math.Clamp(Alpha, 0, 1);
        for (var i = 0; i < mesh.VertexCount; i++)
        {
            var vertex = mesh.GetVertex(i);
            vertex.Color.a = (byte)(i / 4 < maxVisibleCharacters ? MathF.Round(vertex.Color.a * alpha) : 0);
            mesh.SetVertex(i, vertex);
        }
    }
}
