namespace Brenn.Basic;

/// <summary>Numbers that look random but are the same for the same input in every process.</summary>
public static class RandDeception
{
    private const int p = 23;
    private const int q = 101;
    private const int N = (p - 1) * (q - 1);
    private const int seed = 0x032B2236;

    public const int MaxVal = N - 1;

    /// <summary>From 0 to <see cref="MaxVal"/>; large negative input can give a negative number.</summary>
    public static int Rand(int x)
    {
        var c = (x ^ seed) % N + 2;
        var result = c;
        for (var i = 0; i < 4; i++)
        {
            c = c * c % N;
            result = (c + result) % N;
        }
        return result;
    }

    public static float RandRate(int x) => Rand(x) / (float)MaxVal;

    public static int RandWithRange(int x, int range) => (int)(RandRate(x) * range);

    public static int Rand2(int x)
    {
        var y = x;
        y ^= y >>> 11;
        y ^= (y << 7) & unchecked((int)0x9D2C5680);
        y ^= (y << 15) & 0x0EFC0000;
        y ^= y >>> 18;
        return y >>> 1;
    }
}
