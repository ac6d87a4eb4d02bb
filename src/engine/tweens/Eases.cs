namespace Vexa.Tweens;

/// <summary>Makes eases beyond those that have a name.</summary>
public static class Eases
{
    /// <summary>An ease in a number of jumps, as in a flip book.</summary>
    public static Func<float, float> Steps(int count, Ease ease = Ease.Linear)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(count);
        return t => EaseCurves.Apply(ease, MathF.Floor(t * count) / count);
    }

    /// <summary>At the end value at half the time, and back at the start in the end.</summary>
    public static Func<float, float> ThereAndBack(Ease ease = Ease.Unset) => t => EaseCurves.Apply(ease, 1 - MathF.Abs(2 * t - 1));

    /// <summary>Swings past the end value a number of times, ever less.</summary>
    public static Func<float, float> Spring(int swings) => t => 1 - MathF.Cos(t * (swings + 0.5f) * MathF.PI) * (1 - t) * (1 - t);

    /// <summary>The tween's time runs from the curve's first key to its last.</summary>
    public static Func<float, float> Curve(AnimationCurve curve) =>
        t => curve.Length == 0 ? t : curve.Evaluate(float.Lerp(curve[0].Time, curve[curve.Length - 1].Time, t));
}
