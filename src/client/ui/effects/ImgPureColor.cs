using Vexa;
using Vexa.UI;
using XKit;

/// <summary>Covers the image on its object with one flat colour.</summary>
public class ImgPureColor : ScriptComponent
{
    private const string CoverKeyword = "CoverEnable";
    private const string ColorName = "_PureColor";

    public Color pureColor;
    private Image? imgCom;
    private Color _color;

    public override void OnEnable()
    {
        imgCom = GetComponent<Image>();
        Cover();
    }

    public override void OnDisable() => Covered?.DisableKeyword(CoverKeyword);

    public override void Update()
    {
        if (!imgCom)
            imgCom = GetComponent<Image>();
        if (Covered is not { } material)
            Cover();
        else if (_color != pureColor)
            material.SetColor(ColorName, _color = pureColor);
    }

    private Material? Covered => imgCom && imgCom.Material ? imgCom.Material : null;

    private void Cover()
    {
        if (!imgCom)
            return;
        var material = new Material(PrefabCacheUtil.GetAssetsFromMapWithT<Shader>("shaders/ui/UIColorCover.shader"));
        material.SetColor(ColorName, _color = pureColor);
        material.EnableKeyword(CoverKeyword);
        imgCom.Material = material;
    }
}
