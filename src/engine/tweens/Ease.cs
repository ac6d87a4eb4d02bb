namespace Vexa.Tweens;

/// <summary>How a tween goes from start to end; the numbers stand in scripts and stored assets.</summary>
public enum Ease
{
    Unset = 0,
    Linear = 1,
    InSine = 2, OutSine = 3, InOutSine = 4,
    InQuad = 5, OutQuad = 6, InOutQuad = 7,
    InCubic = 8, OutCubic = 9, InOutCubic = 10,
    InQuart = 11, OutQuart = 12, InOutQuart = 13,
    InQuint = 14, OutQuint = 15, InOutQuint = 16,
    InExpo = 17, OutExpo = 18, InOutExpo = 19,
    InCirc = 20, OutCirc = 21, InOutCirc = 22,
    InElastic = 23, OutElastic = 24, InOutElastic = 25,
    InBack = 26, OutBack = 27, InOutBack = 28,
    InBounce = 29, OutBounce = 30, InOutBounce = 31,
    Flash = 32, InFlash = 33, OutFlash = 34, InOutFlash = 35,
}

internal static class EaseCurves
{
    /// <summary>What applies where no ease is set.</summary>
    private const Ease Default = Ease.OutQuad;

    /// <summary>The share of the way done at a share of the time.</summary>
    public static float Apply(Ease ease, float t)
    {
        if (t is <= 0 or >= 1)
            return t <= 0 ? 0 : 1;
        if (ease == Ease.Unset)
            ease = Default;
        if (ease == Ease.Linear)
            return t;
        if (ease >= Ease.Flash)
            return Flash(ease, t);
        // Families of three: in, out, in and out again.
        var family = ((int)ease - (int)Ease.InSine) / 3;
        return (((int)ease - (int)Ease.InSine) % 3) switch
        {
            0 => In(family, t),
            1 => 1 - In(family, 1 - t),
            _ => t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2,
        };
    }

    private static float In(int family, float t) => family switch
    {
        0 => 1 - MathF.Cos(t * MathF.PI / 2),
        1 => t * t,
        2 => t * t * t,
        3 => t * t * t * t,
        4 => t * t * t * t * t,
        5 => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(1 - t * t),
        7 => t <= 0 || t >= 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * 2 * MathF.PI / 0.3f),
        8 => t * t * (2.70158f * t - 1.70158f),
        _ => 1 - OutBounce(1 - t),
    };

    private static float OutBounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t -= 1.5f / 2.75f) * t + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t -= 2.25f / 2.75f) * t + 0.9375f,
        _ => 7.5625f * (t -= 2.625f / 2.75f) * t + 0.984375f,
    };

    /// <summary>To the end value and back, ending on it.</summary>
    private static float Flash(Ease ease, float t)
    {
        const int swings = 3;
        var swing = t * swings % 2;
        var value = swing <= 1 ? swing : 2 - swing;
        return ease switch
        {
            Ease.InFlash => value * t,
            Ease.OutFlash => 1 - (1 - value) * (1 - t),
            Ease.InOutFlash => value * value * (3 - 2 * value),
            _ => value,
        };
    }
}
