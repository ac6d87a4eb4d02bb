namespace Vexa;

public struct GradientColorKey(Color color, float time)
{
    public Color Color = color;
    public float Time = time;
}

public struct GradientAlphaKey(float alpha, float time)
{
    public float Alpha = alpha;
    public float Time = time;
}

/// <summary>Colour and opacity over 0 to 1, each with keys of its own.</summary>
[Setting]
public sealed class Gradient
{
    public GradientColorKey[] ColorKeys { get; private set; } = [new(Color.White, 0), new(Color.White, 1)];
    public GradientAlphaKey[] AlphaKeys { get; private set; } = [new(1, 0), new(1, 1)];

    public void SetKeys(GradientColorKey[] colorKeys, GradientAlphaKey[] alphaKeys)
    {
        ColorKeys = [.. colorKeys.OrderBy(key => key.Time)];
        AlphaKeys = [.. alphaKeys.OrderBy(key => key.Time)];
    }

    /// <summary>White where there is no key for the colour, and opaque where there is none for the opacity.</summary>
    public Color Evaluate(float time)
    {
        var color = Color.White;
        if (ColorKeys.Length > 0)
        {
            var (before, after, share) = Around(ColorKeys, static key => key.Time, time);
            color = Color.Lerp(before.Color, after.Color, share);
        }
        color.a = 1;
        if (AlphaKeys.Length > 0)
        {
            var (before, after, share) = Around(AlphaKeys, static key => key.Time, time);
            color.a = float.Lerp(before.Alpha, after.Alpha, share);
        }
        return color;
    }

    /// <summary>The keys on both sides of a time, and how far it is from the first to the second.</summary>
    private static (T Before, T After, float Share) Around<T>(T[] keys, Func<T, float> timeOf, float time)
    {
        var next = 0;
        while (next < keys.Length && timeOf(keys[next]) <= time)
            next++;
        if (next == 0)
            return (keys[0], keys[0], 0);
        if (next == keys.Length)
            return (keys[^1], keys[^1], 0);
        var (before, after) = (keys[next - 1], keys[next]);
        return (before, after, (time - timeOf(before)) / (timeOf(after) - timeOf(before)));
    }
}
