namespace Vexa.Tweens;

/// <summary>
/// Sets a tween up in one chain of calls; <see cref="TweenParameters"/> says what each value does. Delay and loops are set
/// before a tween is given to a sequence.
/// </summary>
public static class TweenSettings
{
    /// <summary>Takes all values from shared ones, as they are now; it keeps its id when they have none.</summary>
    public static Tween SetAs(this Tween tween, TweenParameters shared)
    {
        var id = shared.Id ?? tween.Id;
        tween.Parameters = shared.Copy();
        return tween.SetId(id);
    }

    public static Tween SetId(this Tween tween, string? id) => tween.With(out tween.Parameters.Id, id);

    /// <summary>What it ends with, and what <see cref="Animate"/> finds it by.</summary>
    public static Tween SetTarget(this Tween tween, EngineObject? target)
    {
        tween.Target = target;
        return tween;
    }

    public static Tween SetEase(this Tween tween, Ease ease)
    {
        (tween.Parameters.Ease, tween.Parameters.OwnEase) = (ease, null);
        return tween;
    }

    /// <summary>One of <see cref="Eases"/>, or any function from the share of the time to that of the way.</summary>
    public static Tween SetEase(this Tween tween, Func<float, float> ease) => tween.With(out tween.Parameters.OwnEase, ease);

    public static Tween SetLoops(this Tween tween, int count, LoopType type = LoopType.Restart)
    {
        (tween.Parameters.Loops, tween.Parameters.LoopType) = (count, type);
        return tween;
    }

    public static Tween SetDelay(this Tween tween, float seconds) => tween.With(out tween.Parameters.Delay, seconds);
    public static Tween SetTimeScale(this Tween tween, float scale) => tween.With(out tween.Parameters.TimeScale, scale);
    public static Tween SetUnscaled(this Tween tween, bool unscaled = true) => tween.With(out tween.Parameters.Unscaled, unscaled);
    public static Tween SetPhase(this Tween tween, TweenPhase phase) => tween.With(out tween.Parameters.Phase, phase);
    public static Tween SetAxes(this Tween tween, TweenAxes axes) => tween.With(out tween.Parameters.Axes, axes);
    public static Tween SetAutoKill(this Tween tween, bool value) => tween.With(out tween.Parameters.AutoKill, value);

    /// <summary>Takes the end value as an offset from the start value.</summary>
    public static Tween SetRelative(this Tween tween, bool relative = true)
    {
        AsTweener(tween)?.IsRelative = relative;
        return tween;
    }

    /// <summary>Shows the end value at once, and comes from there to the value that was.</summary>
    public static Tween From(this Tween tween)
    {
        AsTweener(tween)?.IsFrom = true;
        return tween;
    }

    /// <summary>Runs each time it leaves its start, after the delay.</summary>
    public static Tween OnStart(this Tween tween, Action callback) => tween.With(out tween.Started, tween.Started + callback);

    public static Tween OnUpdate(this Tween tween, Action callback) => tween.With(out tween.Updated, tween.Updated + callback);

    /// <summary>Runs between two rounds.</summary>
    public static Tween OnLoop(this Tween tween, Action callback) => tween.With(out tween.Looped, tween.Looped + callback);

    public static Tween OnComplete(this Tween tween, Action callback) => tween.With(out tween.Completed, tween.Completed + callback);

    /// <summary>Runs when the tween ends for good, completed or not.</summary>
    public static Tween OnKill(this Tween tween, Action callback) => tween.With(out tween.Killed, tween.Killed + callback);

    private static Tween With<T>(this Tween tween, out T setting, T value)
    {
        setting = value;
        return tween;
    }

    private static Tweener? AsTweener(Tween tween)
    {
        if (tween is not Tweener)
            Animate.Warn("A sequence has no end value; its tweens have.");
        return tween as Tweener;
    }
}
