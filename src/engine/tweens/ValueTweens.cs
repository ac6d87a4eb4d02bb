namespace Vexa.Tweens;

public sealed class FloatTween(Func<float> getter, Action<float> setter, float end, float seconds, EngineObject? target) : Tween(target, seconds)
{
    private readonly float start = getter();
    private float change = end - getter();

    protected override void Apply(float share) => setter(start + change * share);
    protected override void MakeRelative(bool relative) => change = relative ? end : end - start;
}

public sealed class Vector3Tween(Func<Vector3> getter, Action<Vector3> setter, Vector3 end, float seconds, EngineObject? target) : Tween(target, seconds)
{
    private readonly Vector3 start = getter();
    private Vector3 change = end - getter();

    protected override void Apply(float share) => setter(start + change * share);
    protected override void MakeRelative(bool relative) => change = relative ? end : end - start;
}

public sealed class ColorTween(Func<Color> getter, Action<Color> setter, Color end, float seconds, EngineObject? target) : Tween(target, seconds)
{
    private readonly Color start = getter();
    private Color change = end - getter();

    protected override void Apply(float share) => setter(start + change * share);
    protected override void MakeRelative(bool relative) => change = relative ? end : end - start;
}

/// <summary>Swings out by an offset and back, each swing smaller than the last; it ends where it began.</summary>
public sealed class PunchTween(
    Func<Vector3> getter, Action<Vector3> setter, Vector3 punch, float seconds, int swings, float elasticity, EngineObject? target)
    : Tween(target, seconds)
{
    private readonly Vector3 start = getter();

    protected override void Apply(float share)
    {
        var swing = share >= 1 ? 0 : MathF.Sin(share * swings * MathF.PI) * (1 - share);
        setter(start + punch * (swing < 0 ? swing * elasticity : swing));
    }

    protected override void MakeRelative(bool relative)
    {
    }
}
