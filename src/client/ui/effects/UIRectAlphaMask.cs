using Vexa;
using Vexa.UI;

/// <summary>Fades graphics by a texture that lies over this object's rectangle.</summary>
[Requires(typeof(RectTransform))]
public class UIRectAlphaMask : ScriptComponent
{
    private const string AlphaTexture = "_AlphaTex";

    public Material? Mat;
    public Texture? alphaTex;

    /// <summary>The root of what is faded.</summary>
    public Transform? pa_alpha;

    /// <summary>Roots of what is not.</summary>
    public Transform[] ignoreArr = [];

    private readonly List<Graphic> _graphicArr = [];

    public override void OnEnable() => CollectGraphics();

    public void CollectGraphics()
    {
        if (!Mat || !pa_alpha)
            return;
        _graphicArr.Clear();
        var copy = new Material(Mat);
        copy.SetTexture(AlphaTexture, alphaTex);
        foreach (var graphic in pa_alpha.GetComponentsInChildren<Graphic>(true))
        {
            if (ignoreArr.Any(root => root && graphic.Transform.IsChildOf(root)))
                continue;
            _graphicArr.Add(graphic);
            graphic.Material = copy;
        }
    }

    /// <summary>Tells the shader where the rectangle is: its centre as the texture's scale, its size as the offset.</summary>
    public override void Update()
    {
        if (_graphicArr.Count == 0)
            return;
        var own = (RectTransform)Transform;
        var size = Vector2.Scale(own.Rect.Size, own.LossyScale);
        var centre = (Vector2)own.Position + Vector2.Scale(new Vector2(0.5f, 0.5f) - own.Pivot, size);
        foreach (var graphic in _graphicArr)
        {
            if (!graphic || !graphic.IsActiveAndEnabled || graphic.Material is not { } material)
                continue;
            if (material.GetTextureScale(AlphaTexture) != centre)
                material.SetTextureScale(AlphaTexture, centre);
            if (material.GetTextureOffset(AlphaTexture) != size)
                material.SetTextureOffset(AlphaTexture, size);
        }
    }
}
