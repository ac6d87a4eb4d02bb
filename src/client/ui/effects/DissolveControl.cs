using Vexa;
using Vexa.UI;

/// <summary>Feeds a material that dissolves the image on its object. A clip drives it by the track <c>DissolveControl.value</c>.</summary>
public class DissolveControl : ScriptComponent
{
    private Material? material;
    public float dissSize;
    public float value;

    public override void OnEnable()
    {
        var image = GetComponent<Image>();
        if (image && image.Material)
            image.Material = material = new Material(image.Material);
    }

    public override void Update()
    {
        if (!material)
            return;
        material.SetFloat("_DissSize", dissSize);
        material.SetFloat("_Value", value);
    }
}
