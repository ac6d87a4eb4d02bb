namespace Vexa.Tweens;

/// <summary>Starts tweens, and moves them all once a frame in the order of their creation.</summary>
public static class Animate
{
    private static readonly List<Tween> running = [];

    public static Tween To(Func<float> getter, Action<float> setter, float end, float seconds, EngineObject? target = null) =>
        new FloatTween(getter, setter, end, seconds, target);

    public static Tween To(Func<Vector3> getter, Action<Vector3> setter, Vector3 end, float seconds, EngineObject? target = null) =>
        new Vector3Tween(getter, setter, end, seconds, target);

    public static Tween To(Func<Color> getter, Action<Color> setter, Color end, float seconds, EngineObject? target = null) =>
        new ColorTween(getter, setter, end, seconds, target);

    /// <param name="getter">Reads the text that is there.</param>
    /// <param name="setter">Shows a text.</param>
    /// <param name="end">The text in the end.</param>
    /// <param name="seconds">How long it takes.</param>
    /// <param name="scramble">What stands where the end text has not arrived yet.</param>
    /// <param name="target">What the text belongs to.</param>
    public static Tween To(
        Func<string> getter, Action<string> setter, string end, float seconds, ScrambleMode scramble = ScrambleMode.None, EngineObject? target = null) =>
        new TextTween(getter, setter, end, seconds, scramble, target);

    internal static void Add(Tween tween) => running.Add(tween);

    internal static void Update(float seconds)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            if (!Guard.Run(running[i], seconds, static (tween, seconds) => tween.Update(seconds), nameof(Tween.Update)))
                Guard.Run(running[i], static tween => tween.Kill(), nameof(Tween.Kill));
        }
        running.RemoveAll(static t => t.IsKilled);
    }

    internal static void Reset() => running.Clear();
}
