using Vexa;
using Vexa.UI;

/// <summary>Feeds the material of an image that covers the screen but for a hole in the shape of its sprite; animations drive the size.</summary>
public class IconHollow : ScriptComponent
{
    private const float WideOpen = 100;

    private Material? mat;
    private Image? img;

    /// <summary>At 1 the sprite just fits the screen.</summary>
    public float Size = 1;

    private float _size;

    public override void Awake()
    {
        img = GetComponent<Image>();
        if (!img || !img.Material)
            return;
        mat = img.Material;
        if (!Application.IsPlaying)
            return;
        img.Material = mat = new Material(mat);
        mat.SetFloat("_Size", Size = WideOpen);
    }

    /// <summary>Tells the shader by how much the screen is higher (y) or lower (x) than the sprite, each for its width.</summary>
    public override void OnEnable()
    {
        if (!mat)
            return;
        _size = float.MaxValue;
        if (!img || !img.Sprite)
            return;
        var texture = img.Sprite.Texture;
        var excess = (float)Screen.Height / Screen.Width - (float)texture.Height / texture.Width;
        mat.SetVector("_Extend", excess > 0 ? new(0, excess, 0, 0) : new(excess, 0, 0, 0));
    }

    public override void Update()
    {
        if (mat && _size != Size)
            mat.SetFloat("_Size", _size = Size);
    }
}
