using System.Collections;
using Vexa;

/// <summary>Scrolls and stretches the texture of the mesh on its object, steadily or along curves that repeat.</summary>
public class UVApplyer : ScriptComponent
{
    private MeshRenderer? _renderer;
    private SkinnedMeshRenderer? _skinrenderer;

    /// <summary>What scale and offset gain in a second or, with curves, where a curve is at 1.</summary>
    public Vector2 SizePerSecond;
    public Vector2 OffsetPerSecond;

    public bool usingCurve;
    public AnimationCurve sizeXCurve = Ramp();
    public AnimationCurve sizeYCurve = Ramp();
    public AnimationCurve offsetXCurve = Ramp();
    public AnimationCurve offsetYCurve = Ramp();

    [Transient] public Vector2 SizeInitial;
    [Transient] public Vector2 OffsetInitial;

    /// <summary>Seconds from one change to the next.</summary>
    public float refreshSpan = 0.04f;

    /// <summary>Parts of the names of the materials to change; without any, the first material is.</summary>
    public string[] names = [];

    [Transient] public float BeginTime;

    /// <summary>To start from these values and not from the material's.</summary>
    public bool fixedOffset;
    public Vector2 fixedTextureOffset;
    public bool fixedScale;
    public Vector2 fixedTextureScale;

    private Routine? routine;

    public MeshRenderer? renderer => _renderer;
    public SkinnedMeshRenderer? skinrenderer => _skinrenderer;

    private Material? FirstMaterial => _renderer ? _renderer.Material : _skinrenderer ? _skinrenderer.Material : null;

    private static AnimationCurve Ramp() => AnimationCurve.Linear(0, 0, 1, 1);

    public override void OnEnable()
    {
        (_renderer, _skinrenderer) = (GetComponent<MeshRenderer>(), GetComponent<SkinnedMeshRenderer>());
        if (!_renderer && !_skinrenderer)
        {
            EngineLog.Log("None render yet.");
            Destroy(this);
        }
        BeginTime = Time.Now;
        SizeInitial = fixedScale ? fixedTextureScale : FirstMaterial?.MainTextureScale ?? default;
        OffsetInitial = fixedOffset ? fixedTextureOffset : FirstMaterial?.MainTextureOffset ?? default;
        foreach (var curve in (ReadOnlySpan<AnimationCurve>)[sizeXCurve, sizeYCurve, offsetXCurve, offsetYCurve])
            curve.PreWrapMode = curve.PostWrapMode = WrapMode.Loop;
        // Switching off only the component has left the old one running.
        StopRoutine(routine);
        routine = StartRoutine(Dodo());
    }

    public IEnumerator Dodo()
    {
        var wait = new WaitForSeconds(refreshSpan);
        while (true)
        {
            yield return wait.Seconds == refreshSpan ? wait : wait = new(refreshSpan);
            var time = Time.Now - BeginTime;
            var scale = SizeInitial + Vector2.Scale(Growth(sizeXCurve, sizeYCurve, time), SizePerSecond);
            var offset = OffsetInitial + Vector2.Scale(Growth(offsetXCurve, offsetYCurve, time), OffsetPerSecond);
            if (names.Length == 0)
                Apply(FirstMaterial, scale, offset);
            foreach (var name in names)
            {
                ApplyToNamed(_renderer, name, scale, offset);
                ApplyToNamed(_skinrenderer, name, scale, offset);
            }
        }
    }

    private Vector2 Growth(AnimationCurve x, AnimationCurve y, float time) => usingCurve ? new(x.Evaluate(time), y.Evaluate(time)) : new(time, time);

    private static void ApplyToNamed(Renderer? owner, string name, Vector2 scale, Vector2 offset)
    {
        for (var i = 0; owner && i < owner.MaterialCount; i++)
        {
            if (owner.GetMaterial(i) is { } material && material.Name.Contains(name))
                Apply(material, scale, offset);
        }
    }

    private static void Apply(Material? material, Vector2 scale, Vector2 offset)
    {
        if (material)
            (material.MainTextureScale, material.MainTextureOffset) = (scale, offset);
    }
}
