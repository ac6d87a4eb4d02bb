namespace Vexa;

/// <summary>
/// A number that chance picks from a range and a curve may scale over time. Templates write "2", "1 to 3", a curve
/// ("0:1, 1:0"), or both ("1 to 3 * 0:1, 1:0").
/// </summary>
public readonly struct MinMaxCurve(float min, float max, AnimationCurve? curve = null)
{
    public MinMaxCurve(float constant)
        : this(constant, constant)
    {
    }

    public MinMaxCurve(AnimationCurve curve)
        : this(1, 1, curve)
    {
    }

    public float Min { get; } = min;
    public float Max { get; } = max;

    /// <summary>The factor over the time from 0 to 1; without one it is 1.</summary>
    public AnimationCurve? Curve { get; } = curve;

    public static implicit operator MinMaxCurve(float constant) => new(constant);

    /// <param name="time">From 0 to 1.</param>
    /// <param name="chance">0 picks <see cref="Min"/>, 1 <see cref="Max"/>.</param>
    public float Evaluate(float time, float chance) => (Min + (Max - Min) * chance) * (Curve?.Evaluate(time) ?? 1);

    internal static MinMaxCurve Parse(string text)
    {
        var parts = text.Split('*', 2);
        if (parts[0].Contains(':'))
            return new(ValueText.Read<AnimationCurve>(text));
        var range = parts[0].Split(" to ", 2);
        return new(ValueText.Read<float>(range[0]), ValueText.Read<float>(range[^1]), parts.Length > 1 ? ValueText.Read<AnimationCurve>(parts[1]) : null);
    }
}
