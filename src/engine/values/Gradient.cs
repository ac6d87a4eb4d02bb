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

    public Color Evaluate(float time)
    {
        var color = Color.White;
        for (var i = 0; i < ColorKeys.Length; i++)
        {
            var key = ColorKeys[i];
            if (i == 0 || key.Time <= time)
                color = key.Color;
            if (key.Time <= time)
                continue;
            if (i > 0)
                color = Color.Lerp(ColorKeys[i - 1].Color, key.Color, (time - ColorKeys[i - 1].Time) / (key.Time - ColorKeys[i - 1].Time));
            break;
        }
        color.a = 1;
        for (var i = 0; i < AlphaKeys.Length; i++)
        {
            var key = AlphaKeys[i];
            if (i == 0 || key.Time <= time)
                color.a = key.Alpha;
            if (key.Time <= time)
                continue;
            if (i > 0)
                color.a = float.Lerp(AlphaKeys[i - 1].Alpha, key.Alpha, (time - AlphaKeys[i - 1].Time) / (key.Time - AlphaKeys[i - 1].Time));
            break;
        }
        return color;
    }
}
