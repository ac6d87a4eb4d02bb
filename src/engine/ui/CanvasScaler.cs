namespace Vexa.UI;

/// <summary>Gives a canvas the size of its design along one side of the screen, whatever the screen's size.</summary>
[Requires(typeof(Canvas))]
public class CanvasScaler : ScriptComponent
{
    [Setting] private Vector2 referenceResolution = new(1080, 1920);
    [Setting] private float matchWidthOrHeight;

    public Vector2 ReferenceResolution
    {
        get => referenceResolution;
        set
        {
            referenceResolution = value;
            GetComponent<Canvas>()?.Fit();
        }
    }

    /// <summary>0: the canvas is as wide as designed; 1: as high; between them it blends.</summary>
    public float MatchWidthOrHeight
    {
        get => matchWidthOrHeight;
        set
        {
            matchWidthOrHeight = value;
            GetComponent<Canvas>()?.Fit();
        }
    }

    internal float ScaleFor(float width, float height) =>
        MathF.Pow(width / referenceResolution.x, 1 - matchWidthOrHeight) * MathF.Pow(height / referenceResolution.y, matchWidthOrHeight);

    public override void OnEnable() => GetComponent<Canvas>()?.Fit();
    public override void OnDisable() => GetComponent<Canvas>()?.Fit();

    public override void OnDestroy()
    {
        Enabled = false;
        if (SceneObject.ActiveInHierarchy)
            GetComponent<Canvas>()?.Fit();
    }
}
