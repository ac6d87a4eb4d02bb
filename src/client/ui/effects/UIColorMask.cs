using Vexa;
using Vexa.UI;

/// <summary>Lays one colour over everything on its object and below, by a copy of a material that all of it shares.</summary>
public class UIColorMask : ScriptComponent
{
    public enum CmState
    {
        Enable = 0,
        Disable = 1,
        Current = 2,
        Selected = 3,
    }

    private const string BlendColorName = "_BlendColor";

    public Color mask;
    public Color DisableMask = new Color32(0, 0, 0, 153);
    public Color CurrentMask = new Color32(244, 218, 76, 76);
    public Color SelectedMask = new Color32(28, 108, 169, 153);
    private Color _mask;

    /// <summary>What is copied.</summary>
    public Material? maskMat;

    private Material? _maskMat;
    public List<SceneObject> filterObjs = [];

    /// <summary>The state alone, without its colour.</summary>
    public CmState _State;

    public CmState State
    {
        get => _State;
        set => (_State, mask) = value switch
        {
            CmState.Selected => (value, SelectedMask),
            CmState.Current => (value, CurrentMask),
            CmState.Disable => (value, DisableMask),
            _ => (CmState.Enable, Color.Clear),
        };
    }

    public override void OnEnable()
    {
        if (_maskMat || !maskMat || !maskMat.HasProperty(BlendColorName))
            return;
        _maskMat = new Material(maskMat) { HideFlags = HideFlags.NotSaved };
        ResetChildrens();
    }

    public override void OnDisable() => ClearBlend();

    public override void LateUpdate() => CheckValue();

    /// <summary>Gives the material to everything that is there now.</summary>
    public void ResetChildrens()
    {
        if (!_maskMat)
            return;
        foreach (var renderer in SceneObject.GetComponentsInChildren<Renderer>(true))
        {
            if (renderer is SpriteRenderer or MeshRenderer && !filterObjs.Contains(renderer.SceneObject))
                renderer.SharedMaterial = _maskMat;
        }
        foreach (var graphic in SceneObject.GetComponentsInChildren<Graphic>(true))
        {
            if (!filterObjs.Contains(graphic.SceneObject))
                graphic.Material = _maskMat;
        }
        ClearBlend();
    }

    public void CheckValue()
    {
        if (!_maskMat || _mask == mask)
            return;
        _mask = mask;
        _maskMat.SetColor(BlendColorName, mask);
    }

    private void ClearBlend()
    {
        if (!_maskMat)
            return;
        _mask = Color.Clear;
        _maskMat.SetColor(BlendColorName, Color.Clear);
    }
}
