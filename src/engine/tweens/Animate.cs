namespace Vexa.Tweens;

/// <summary>Which new tweens play without being told to.</summary>
[Flags]
public enum AutoPlay
{
    None = 0,
    Tweeners = 1,
    Sequences = 2,
    All = Tweeners | Sequences,
}

/// <summary>What tweens write to the log.</summary>
public enum TweenLogging
{
    ErrorsOnly = 0,

    /// <summary>Also calls that have no effect.</summary>
    Warnings = 1,

    /// <summary>Also each tween that ends because its target is destroyed.</summary>
    Verbose = 2,
}

/// <summary>Starts tweens, steers many at once, and moves them all in the order of their creation.</summary>
public static class Animate
{
    private const float FixedStep = 0.02f;

    private static readonly List<Tween> running = [];
    private static double fixedTimeOwed;

    public static AutoPlay AutoPlay { get; set; } = AutoPlay.All;
    public static TweenLogging Logging { get; set; } = TweenLogging.Warnings;

    public static Tweener To(Func<float> getter, Action<float> setter, float end, float seconds, EngineObject? target = null) =>
        new FloatTween(getter, setter, end, seconds, target);

    public static Tweener To(Func<Vector3> getter, Action<Vector3> setter, Vector3 end, float seconds, EngineObject? target = null) =>
        new Vector3Tween(getter, setter, end, seconds, target);

    public static Tweener To(Func<Color> getter, Action<Color> setter, Color end, float seconds, EngineObject? target = null) =>
        new ColorTween(getter, setter, end, seconds, target);

    public static Tweener To(
        Func<string> getter, Action<string> setter, string end, float seconds, ScrambleMode scramble = ScrambleMode.None, EngineObject? target = null) =>
        new TextTween(getter, setter, end, seconds, scramble, target);

    /// <summary>An empty sequence; with a target, it ends when that is destroyed.</summary>
    public static Sequence Sequence(EngineObject? target = null) => new(target);

    // ---- The tweens of an id, a target, or any component of a scene object; each gives how many there were.
    // A sequence is found by what it holds, too, and steered whole.

    public static int Play(object? targetOrId) => Steer(Of(targetOrId), static tween => tween.Play());
    public static int Pause(object? targetOrId) => Steer(Of(targetOrId), static tween => tween.Pause());
    public static int Restart(object? targetOrId) => Steer(Of(targetOrId), TweenControls.Restart);
    public static int Rewind(object? targetOrId) => Steer(Of(targetOrId), TweenControls.Rewind);
    public static int PlayForward(object? targetOrId) => Steer(Of(targetOrId), TweenControls.PlayForward);
    public static int PlayBackwards(object? targetOrId) => Steer(Of(targetOrId), TweenControls.PlayBackwards);
    public static int Complete(object? targetOrId) => Steer(Of(targetOrId), static tween => tween.Complete());
    public static int Kill(object? targetOrId, bool complete = false) => Steer(Of(targetOrId), tween => tween.Kill(complete));
    public static bool IsPlaying(object? targetOrId) => Of(targetOrId).Any(static tween => tween.IsPlaying);

    // ---- All tweens

    public static int PlayAll() => Steer(All, static tween => tween.Play());
    public static int PauseAll() => Steer(All, static tween => tween.Pause());
    public static int CompleteAll() => Steer(All, static tween => tween.Complete());
    public static int KillAll(bool complete = false) => Steer(All, tween => tween.Kill(complete));

    /// <summary>How many of a kind there are, those in sequences too: a number that only grows shows a leak.</summary>
    public static int Count(TweenKind kind) => All.Sum(tween => tween.Count(kind));

    /// <summary>Moves the tweens of <see cref="TweenPhase.Manual"/>.</summary>
    public static void Advance(float seconds) => Run(TweenPhase.Manual, seconds, seconds);

    private static IEnumerable<Tween> All => running.Where(static tween => tween.Owner is null && tween.Lives());

    private static IEnumerable<Tween> Of(object? targetOrId) => targetOrId is null ? [] : All.Where(tween => tween.Matches(targetOrId));

    private static int Steer(IEnumerable<Tween> tweens, Action<Tween> steer)
    {
        // Callbacks may start further ones, which are not meant.
        var chosen = tweens.ToList();
        chosen.ForEach(steer);
        return chosen.Count;
    }

    /// <summary>Takes a new tween in, and says whether it plays.</summary>
    internal static bool Add(Tween tween)
    {
        running.Add(tween);
        return AutoPlay.HasFlag(tween.Kind == TweenKind.Sequence ? AutoPlay.Sequences : AutoPlay.Tweeners);
    }

    internal static void Warn(string text)
    {
        if (Logging >= TweenLogging.Warnings)
            EngineLog.Warning(text);
    }

    internal static void Update()
    {
        for (fixedTimeOwed += Time.UnscaledDeltaTime; fixedTimeOwed >= FixedStep; fixedTimeOwed -= FixedStep)
            Run(TweenPhase.Fixed, FixedStep * Time.TimeScale, FixedStep);
        Run(TweenPhase.Normal, Time.DeltaTime, Time.UnscaledDeltaTime);
    }

    internal static void LateUpdate()
    {
        Run(TweenPhase.Late, Time.DeltaTime, Time.UnscaledDeltaTime);
        running.RemoveAll(static tween => tween.Owner is not null || !tween.Lives());
    }

    private static void Run(TweenPhase phase, float seconds, float unscaledSeconds)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = running[i];
            if (tween.Parameters.Phase != phase)
                continue;
            if (!Guard.Run(tween, tween.Parameters.Unscaled ? unscaledSeconds : seconds, static (tween, seconds) => tween.Update(seconds), nameof(Tween.Update)))
                Guard.Run(tween, static tween => tween.Kill(), nameof(Tween.Kill));
        }
    }

    internal static void Reset()
    {
        running.Clear();
        (fixedTimeOwed, AutoPlay, Logging) = (0, AutoPlay.All, TweenLogging.Warnings);
    }
}
