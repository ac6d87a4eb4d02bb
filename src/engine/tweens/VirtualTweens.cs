namespace Vexa.Tweens;

/// <summary>Tweens of values that stand nowhere: a function is told each new one.</summary>
public static class VirtualTweens
{
    public static Tweener Float(float from, float to, float seconds, Action<float> show) => Animate.To(() => from, show, to, seconds);

    /// <summary>For counters; it tells only of a number that is another than the last.</summary>
    public static Tweener Integer(long from, long to, float seconds, Action<long> show)
    {
        long? last = null;
        return Float(0, 1, seconds, share =>
        {
            var number = share == 1 ? to : from + (long)Math.Round(((double)to - from) * share);
            if (number == last)
                return;
            last = number;
            show(number);
        });
    }

    public static Tweener Vector(Vector3 from, Vector3 to, float seconds, Action<Vector3> show) => Animate.To(() => from, show, to, seconds);

    public static Tweener Color(Color from, Color to, float seconds, Action<Color> show) => Animate.To(() => from, show, to, seconds);

    /// <summary>A call that can be paused, looped and killed like any tween.</summary>
    public static Sequence DelayedCall(float seconds, Action callback) => Animate.Sequence().InsertCallback(seconds, callback);

    /// <summary>The value that a tween would have at a share of its time.</summary>
    public static float EasedValue(float from, float to, float share, Ease ease) => float.Lerp(from, to, EaseCurves.Apply(ease, share));
}
