/*
 * Holds two to five values in public, mutable fields that the constructor fills and ToString joins
 * into text; a default instance skips the constructor, so its fields hold their types' defaults.
 */
namespace Brenn.Basic;

// Plain tuples with a short text form.

public struct Pair<TKey, TValue>(TKey k, TValue v)
{
    public TKey k = k;
    public TValue v = v;

    /// <summary>
    /// Unlike the larger tuples, this text has no labels: 3 and "x" give "3,x", and a null prints
    /// as nothing.
    /// </summary>
    public override readonly string ToString() => $"{k},{v}";
}

public struct Pair3<TA, TB, TC>(TA a, TB b, TC c)
{
    public TA a = a;
    public TB b = b;
    public TC c = c;

    public override readonly string ToString() => $"a:{a} b:{b} c:{c}";
}

public struct Pair4<TA, TB, TC, TD>(TA a, TB b, TC c, TD d)
{
    public TA a = a;
    public TB b = b;
    public TC c = c;
    public TD d = d;

    public readonly TA Item1 => a;
    public readonly TB Item2 => b;
    public readonly TC Item3 => c;
    public readonly TD Item4 => d;

    public override readonly string ToString() => $"a:{a} b:{b} c:{c} d:{d}";
}

public struct Pair5<TA, TB, TC, TD, TE>(TA a, TB b, TC c, TD d, TE e)
{
    public TA a = a;
    public TB b = b;
    public TC c = c;
    public TD d = d;
    public TE e = e;

    public override readonly string ToString() => $"a:{a} b:{b} c:{c} d:{d} e:{e}";
}
