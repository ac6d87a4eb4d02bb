using System.Numerics;

namespace Vexa.UI;

/// <summary>
/// The lengths of things that lie one behind another with a gap between them. A binary indexed tree: changing one, and
/// finding where one starts or which one lies at a place, take logarithmic time.
/// </summary>
internal sealed class Lengths
{
    private readonly List<float> lengths = [];

    /// <summary>Node n, counted from 1, holds the sum of the <see cref="Span"/> lengths that end with the nth.</summary>
    private readonly List<double> sums = [];

    public int Count => lengths.Count;

    public float this[int index]
    {
        get => lengths[index];
        set
        {
            var growth = (double)value - lengths[index];
            lengths[index] = value;
            for (var node = index + 1; growth != 0 && node <= Count; node += Span(node))
                sums[node - 1] += growth;
        }
    }

    public void Add(float length)
    {
        var (node, sum) = (Count + 1, (double)length);
        for (var back = 1; back < Span(node); back *= 2)
            sum += sums[node - back - 1];
        lengths.Add(length);
        sums.Add(sum);
    }

    /// <summary>Drops the last ones, or adds some of one length.</summary>
    public void Resize(int count, float length)
    {
        while (Count < count)
            Add(length);
        sums.RemoveRange(count, Count - count);
        lengths.RemoveRange(count, Count - count);
    }

    /// <summary>For <see cref="Count"/>: where a further one would start.</summary>
    public double StartOf(int index, float gap)
    {
        var start = (double)index * gap;
        for (var node = index; node > 0; node -= Span(node))
            start += sums[node - 1];
        return start;
    }

    public double Total(float gap) => Count == 0 ? 0 : StartOf(Count, gap) - gap;

    /// <summary>The last one that starts at or before a place, or else 0.</summary>
    public int IndexAt(double place, float gap)
    {
        var index = 0;
        for (var span = 1 << BitOperations.Log2((uint)Count); span > 0; span /= 2)
        {
            if (index + span < Count && sums[index + span - 1] + (double)span * gap is var passed && passed <= place)
                (index, place) = (index + span, place - passed);
        }
        return index;
    }

    private static int Span(int node) => node & -node;
}
