namespace Brenn.Basic;

/// <summary>The library's shared random generator, for the main thread only.</summary>
public class Random : System.Random
{
    private static readonly System.Random r = new();

    /// <summary>A whole number from <paramref name="min"/> up to, not including, <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => r.Next(min, max);

    public static float Range(float min, float max) => (max - min) * (float)r.NextDouble() + min;

    /// <summary>How many of <paramref name="n"/> tries succeed, each with the chance <paramref name="p"/>.</summary>
    public static int Binomial(int n, float p)
    {
        var hits = 0;
        for (var i = 0; i < n; i++)
        {
            if (r.NextDouble() < p)
                hits++;
        }
        return hits;
    }
}
