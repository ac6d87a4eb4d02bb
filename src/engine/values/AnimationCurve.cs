/*
 * Evaluates a value over time from sorted keys. AddKey keeps the times ascending and distinct,
 * which Evaluate relies on to find the segment and to divide by its length. Evaluate first brings
 * a time beyond the ends back into range through Wrap, then lets Between blend the two keys around
 * it.
 */
namespace Vexa;

/// <summary>
/// Tangents are slopes in value per unit of time: InTangent shapes the segment that ends at the
/// key, OutTangent the one that begins there. An infinite one makes that segment a step.
/// </summary>
public struct Keyframe(float time, float value, float inTangent = 0, float outTangent = 0)
{
    public float Time = time;
    public float Value = value;
    public float InTangent = inTangent;
    public float OutTangent = outTangent;
}

/// <summary>What a curve or clip does beyond its ends.</summary>
public enum WrapMode
{
    /// <summary>
    /// Curves treat Default and Once like ClampForever: all three hold the end value.
    /// </summary>
    Default = 0,
    Once = 1,
    Loop = 2,
    PingPong = 4,
    ClampForever = 8,
}

/// <summary>A value over time: keys in order of time, joined by cubic curves through their tangents.</summary>
[Setting]
public sealed class AnimationCurve
{
    private readonly List<Keyframe> keys = [];

    /// <summary>
    /// Keys may come in any order; of two with the same time the first wins.
    /// </summary>
    public AnimationCurve(params Keyframe[] keys)
    {
        foreach (var key in keys)
            AddKey(key);
    }

    public WrapMode PreWrapMode { get; set; } = WrapMode.ClampForever;
    public WrapMode PostWrapMode { get; set; } = WrapMode.ClampForever;
    public int Length => keys.Count;
    public Keyframe this[int index] => keys[index];

    public static AnimationCurve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        // With both tangents equal to the slope, the cubic becomes a straight line.
        var slope = (endValue - startValue) / (endTime - startTime);
        return new(new Keyframe(startTime, startValue, slope, slope), new Keyframe(endTime, endValue, slope, slope));
    }

    /// <summary>The new key's index, or -1 when there is a key at that time already.</summary>
    public int AddKey(Keyframe key)
    {
        var index = 0;
        while (index < keys.Count && keys[index].Time < key.Time)
            index++;
        if (index < keys.Count && keys[index].Time == key.Time)
            return -1;
        keys.Insert(index, key);
        return index;
    }

    public int AddKey(float time, float value) => AddKey(new Keyframe(time, value));

    public void RemoveKey(int index) => keys.RemoveAt(index);

    public float Evaluate(float time)
    {
        if (keys.Count == 0)
            return 0;
        if (keys.Count == 1)
            return keys[0].Value;
        var (first, last) = (keys[0].Time, keys[^1].Time);
        if (time < first)
            time = Wrap(time, first, last, PreWrapMode);
        else if (time > last)
            time = Wrap(time, first, last, PostWrapMode);

        // Stops at the last key at the latest, so a segment always exists. A time exactly on an
        // inner key belongs to the segment that ends there.
        var right = 1;
        while (right < keys.Count - 1 && keys[right].Time < time)
            right++;
        return Between(keys[right - 1], keys[right], time);
    }

    private static float Wrap(float time, float first, float last, WrapMode mode)
    {
        var span = last - first;
        var offset = time - first;
        switch (mode)
        {
            case WrapMode.Loop:
                // Floor also works before the start: with keys from 1 to 3, time 6 becomes 2, and
                // so does time 0.
                return first + offset - MathF.Floor(offset / span) * span;
            case WrapMode.PingPong:
                // One round trip takes two spans, the second run backwards: with keys from 0 to 2,
                // time 3 becomes 1.
                var there = offset - MathF.Floor(offset / (2 * span)) * 2 * span;
                return first + (there <= span ? there : 2 * span - there);
            default:
                return Math.Clamp(time, first, last);
        }
    }

    private static float Between(Keyframe a, Keyframe b, float time)
    {
        var span = b.Time - a.Time;
        // Must come before the cubic, where infinity times zero would give NaN.
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent))
            return time < b.Time ? a.Value : b.Value;
        var t = (time - a.Time) / span;
        var (t2, t3) = (t * t, t * t * t);
        // Tangents are scaled by the span because t runs from 0 to 1. From 0 to 10 with flat
        // tangents, the middle is 5.
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutTangent
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InTangent;
    }
}
