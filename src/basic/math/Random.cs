namespace Brenn.Basic;

/// <summary>The library's shared random numbers.</summary>
public class Random : System.Random
{
    /// <summary>A whole number from <paramref name="min"/> up to, not including, <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => Shared.Next(min, max);

    public static float Range(float min, float max) => (max - min) * (float)Shared.NextDouble() + min;

    /// <summary>How many of <paramref name="n"/> tries succeed, each with the chance <paramref name="p"/>.</summary>
    public static int Binomial(int n, float p)
    {
        var hits = 0;
        for (var i = 0; i < n; i++)
        {
            if (Shared.NextDouble() < p)
                hits++;
        }
        return hits;
    }
}
