/*
 * Turns a share of the way into a value and writes it through the setter. Tweener.Show calls Apply
 * with the share already eased, turned round for From and raised by the round for incremental
 * loops. Vector3Tween computes in ValueAt and writes in Apply, so a subclass can change the path
 * and keep the axis filter.
 */
namespace Vexa.Tweens;

// Each of these arrives at its end value exactly, which start + (end - start) need not be.

public sealed class FloatTween(Func<float> getter, Action<float> setter, float end, float seconds, EngineObject? target)
    : Tweener<float>(getter, setter, end, seconds, target)
{
    /// <summary>
    /// The share can pass 1: from 2 to 6, a share of 1.5 gives 8, or 11 when 6 is an offset.
    /// </summary>
    private protected override void Apply(float share) =>
        Value = IsRelative ? Start + End * share : share == 1 ? End : Start + (End - Start) * share;
}

public sealed class ColorTween(Func<Color> getter, Action<Color> setter, Color end, float seconds, EngineObject? target)
    : Tweener<Color>(getter, setter, end, seconds, target)
{
    private protected override void Apply(float share) =>
        Value = IsRelative ? Start + End * share : share == 1 ? End : Start + (End - Start) * share;
}

public class Vector3Tween(Func<Vector3> getter, Action<Vector3> setter, Vector3 end, float seconds, EngineObject? target)
    : Tweener<Vector3>(getter, setter, end, seconds, target)
{
    private protected virtual Vector3 ValueAt(float share) =>
        IsRelative ? Start + End * share : share == 1 ? End : Start + (End - Start) * share;

    private protected override void Apply(float share)
    {
        var (value, axes) = (ValueAt(share), Parameters.Axes);
        // Axes left out are written back with their present value, read only when needed.
        var now = axes == TweenAxes.All ? value : Value;
        Value = new((axes & TweenAxes.X) != 0 ? value.x : now.x, (axes & TweenAxes.Y) != 0 ? value.y : now.y, (axes & TweenAxes.Z) != 0 ? value.z : now.z);
    }
}

/// <summary>Swings out by an offset and back, each swing smaller than the last; it ends where it began.</summary>
internal sealed class PunchTween(
    Func<Vector3> getter, Action<Vector3> setter, Vector3 punch, float seconds, int swings, float elasticity, EngineObject? target)
    : Vector3Tween(getter, setter, punch, seconds, target)
{
    private protected override Vector3 ValueAt(float share)
    {
        // From 1 on the swing is exactly 0, which the rounded sine might miss.
        var swing = share >= 1 ? 0 : MathF.Sin(share * swings * MathF.PI) * (1 - share);
        // With 10 swings, share 0.05 gives 0.95 of the punch and 0.15 gives -0.85 times
        // elasticity.
        return Start + End * (swing < 0 ? swing * elasticity : swing);
    }
}
