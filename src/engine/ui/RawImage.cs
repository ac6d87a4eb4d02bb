namespace Vexa.UI;

/// <summary>Shows a texture, or a part of it, that no sprite describes.</summary>
public class RawImage : Graphic
{
    [Setting] private Texture? texture;
    [Setting] private Rect uvRect = new(0, 0, 1, 1);

    public Texture? Texture { get => texture; set => Set(ref texture, value); }

    /// <summary>The part that is shown, the whole being (0, 0, 1, 1); beyond that, textures that repeat do so.</summary>
    public Rect UvRect { get => uvRect; set => Set(ref uvRect, value); }

    public override Texture MainTexture => texture is not null ? texture : base.MainTexture;

    protected override void FillMesh(MeshBuilder mesh) => mesh.AddQuad(RectTransform.Rect, uvRect, Color);
}
