namespace Brenn.Basic;

/// <summary>A row of numbers that knows the sum of its first ones without adding them all (a Fenwick tree).</summary>
public class NumberTree(int length)
{
    private readonly float[] values = new float[length];

    // Slot 0 isn't used; slot i holds the sum of the LowBit(i) numbers up to number i - 1.
    private readonly float[] tree = new float[length + 1];

    public int Count => values.Length;
    public int TreeCount => tree.Length;

    /// <summary>The sum of the numbers from 0 to <paramref name="range"/>, included.</summary>
    public float Sum(int range)
    {
        float sum = 0;
        for (var slot = range + 1; slot > 0; slot -= GMath.LowBit(slot))
            sum += tree[slot];
        return sum;
    }

    public float Get(int index) => values[index];

    public void Set(int index, float num)
    {
        if (index >= Count)
            throw new Exception("[NumberTree Set] argument out of range");
        var change = num - values[index];
        values[index] = num;
        for (var slot = index + 1; slot < TreeCount; slot += GMath.LowBit(slot))
            tree[slot] += change;
    }
}
