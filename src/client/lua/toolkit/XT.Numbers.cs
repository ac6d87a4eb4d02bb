using Brenn.Basic;
using Random = Brenn.Basic.Random;

namespace XKit;

// Small math and random draws.
public partial class XT
{
    public static bool IsNearly(float a, float b) => Math.Abs((double)(a - b)) <= 0.001;

    // Bounds in the wrong order are no error: the lower one is looked at first.
    public static int Clamp(int v, int min, int max) => v < min ? min : v > max ? max : v;
    public static long Clamp(long v, long min, long max) => v < min ? min : v > max ? max : v;
    public static float Clamp(float v, float min, float max) => v < min ? min : v > max ? max : v;

    public static int Abs(int v) => v < 0 ? -v : v;

    /// <summary>A whole number below <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => Random.Range(min, max);

    public static float RangeF(float min, float max) => Random.Range(min, max);

    /// <summary>
    /// Draws ids, each at most once and with a chance by its weight. Both lists change: what has been drawn is replaced by the
    /// last entry still in play.
    /// </summary>
    public static Seq<int> RandomWithWeightNoRepeat(Seq<int> ids, Seq<int> weights, int count) => Draw(ids, weights, count);

    /// <inheritdoc cref="RandomWithWeightNoRepeat(Seq{int}, Seq{int}, int)"/>
    public static Seq<string> RandomWithWeightNoRepeat(Seq<string> ids, Seq<int> weights, int count) => Draw(ids, weights, count);

    private static Seq<T> Draw<T>(Seq<T> ids, Seq<int> weights, int count)
    {
        var drawn = new Seq<T>();
        for (var i = 0; i < count; i++)
        {
            var inPlay = weights.Count - i;
            var sum = 0;
            for (var j = 0; j < inPlay; j++)
                sum += weights[j];
            var left = Range(0, sum);
            for (var j = 0; j < inPlay; j++)
            {
                left -= weights[j];
                if (left >= 0)
                    continue;
                drawn.Add(ids[j]);
                weights[j] = weights[weights.Count - 1 - i];
                ids[j] = ids[ids.Count - 1 - i];
                break;
            }
        }
        return drawn;
    }
}
