using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Brenn.Basic;

/// <summary>
/// The library's list: the platform's list with verbs that return the list itself, so that calls chain.
/// A verb whose name ends in X changes the list in place; its twin without the X answers a new one.
/// </summary>
public partial class Seq<T> : List<T>, IComparable
{
    /// <summary>Shared by everybody, and not protected: don't change it.</summary>
    public static readonly Seq<T> Empty = [];

    public Seq() { }

    public Seq(IEnumerable<T> items) : base(items) { }

    public Seq(T defaultValue, int length) : base(length)
    {
        for (var i = 0; i < length; i++)
            Add(defaultValue);
    }

    public static implicit operator Seq<T>(T[] items) => new(items);

    public static Seq<T> Parse(IEnumerable<T> items) => new(items);

    public static Seq<T> Parse(int times, Func<int, T> itemAt)
    {
        var made = new Seq<T> { Capacity = times };
        for (var i = 0; i < times; i++)
            made.Add(itemAt(i));
        return made;
    }

    public static Seq<T> Combine(params IEnumerable<T>[] parts)
    {
        var all = new Seq<T>();
        foreach (var part in parts)
            all.Add(part);
        return all;
    }

    // ---- Access

    public bool IsEmpty => Count < 1;
    public int LastIndex => Count - 1;
    public Seq<T> Clone => new(this);
    public T[] AsArray => ToArray();

    public static T? Default => default;

    public T First => this[0];
    public T Second => this[1];
    public T Third => this[2];
    public T The4th => this[3];
    public T Last => this[Count - 1];

    public T? FirstOrDefault => GetIfExist(0, Default);
    public T? SecondOrDefault => GetIfExist(1, Default);
    public T? ThirdOrDefault => GetIfExist(2, Default);
    public T? The4thOrDefault => GetIfExist(3, Default);
    public T? LastOrDefault => GetIfExist(Count - 1, Default);

    public T Rand => IsEmpty
        ? throw new ArgumentOutOfRangeException("Rand Method Cannot Apply To Seq(0) .")
        : this[Random.Range(0, Count)];

    public T? RandOrDefault => RandItem(Default);

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public T? RandItem(T? defaultValue) => IsEmpty ? defaultValue : Rand;

    /// <summary>Up to <paramref name="num"/> elements from different places, in random order.</summary>
    public Seq<T> RandItems(int num) => Shuffle.Left(num);

    /// <summary>The part that begins at <paramref name="begin"/>, cut off at the end of the list.</summary>
    public Seq<T> Sub(int begin, int length)
    {
        var part = new Seq<T>();
        var end = System.Math.Min((long)begin + length, Count);
        for (var i = begin; i < end; i++)
            part.Add(this[i]);
        return part;
    }

    public Seq<T> Left(int amount) => amount < Count ? Sub(0, amount) : Clone;

    public Seq<T> Right(int amount) => amount < Count ? Sub(Count - amount, amount) : Clone;

    public bool TryGet(int index, [MaybeNullWhen(false)] out T item)
    {
        var exists = index >= 0 && index < Count;
        item = exists ? this[index] : Default;
        return exists;
    }

    [return: NotNullIfNotNull(nameof(_defaultValue))]
    public T? GetIfExist(int index, T? _defaultValue) => index >= 0 && index < Count ? this[index] : _defaultValue;

    [return: NotNullIfNotNull(nameof(val))]
    public T? TryGetItem(int index, T? val) => GetIfExist(index, val);

    public T GetItem(int index) => this[index];

    public int GetCount() => Count;

    // ---- Membership. Has and ContainsInt go by the elements' ordering; everything else by their equality.

    public bool Has(T item) => HasRankOf(item);

    public bool ContainsInt(int item) => HasRankOf(item);

    private bool HasRankOf(object? item)
    {
        var probe = item as IComparable;
        for (var i = 0; i < Count; i++)
        {
            // An element without an ordering is a mistake of the caller and fails here.
            if ((this[i] as IComparable)!.CompareTo(probe) == 0)
                return true;
        }
        return false;
    }

    public bool HasEvery(Predicate<T> predFn)
    {
        foreach (var item in this)
        {
            if (!predFn(item))
                return false;
        }
        return true;
    }

    public bool HasNone(Predicate<T> predFn)
    {
        foreach (var item in this)
        {
            if (predFn(item))
                return false;
        }
        return true;
    }

    public bool HasAny(Predicate<T> predFn) => Exists(predFn);

    public int AmountOf(Predicate<T> predFn)
    {
        var amount = 0;
        foreach (var item in this)
        {
            if (predFn(item))
                amount++;
        }
        return amount;
    }

    /// <summary>The share of elements that satisfy the predicate; NaN for an empty list.</summary>
    public double Frequency(Predicate<T> predFn) => (double)AmountOf(predFn) / Count;

    // ---- Editing

    public new virtual Seq<T> Clear()
    {
        base.Clear();
        return this;
    }

    public new Seq<T> CopyTo(T[] array, int arrayIndex)
    {
        base.CopyTo(array, arrayIndex);
        return this;
    }

    public new Seq<T> Insert(int index, T item)
    {
        base.Insert(index, item);
        return this;
    }

    public new Seq<T> RemoveAt(int index)
    {
        base.RemoveAt(index);
        return this;
    }

    public Seq<T> RemoveItem(T item)
    {
        Remove(item);
        return this;
    }

    public new Seq<T> Add(T item)
    {
        base.Add(item);
        return this;
    }

    public Seq<T> Add(IEnumerable<T> items)
    {
        AddRange(items);
        return this;
    }

    public Seq<T> PushFirst(T t) => Insert(0, t);

    public Seq<T> PushLast(T t) => Add(t);

    public Seq<T> PopFirst(out T? item)
    {
        item = PopFirst();
        return this;
    }

    public T? PopFirst()
    {
        var item = FirstOrDefault;
        if (!IsEmpty)
            RemoveAt(0);
        return item;
    }

    public Seq<T> PopLastOrDefault(out T? t)
    {
        t = PopLastOrDefault();
        return this;
    }

    public T? PopLastOrDefault()
    {
        var item = LastOrDefault;
        if (!IsEmpty)
            RemoveAt(LastIndex);
        return item;
    }

    public T StackPush(T t)
    {
        PushLast(t);
        return t;
    }

    public T? StackPop() => PopLastOrDefault();

    public T QueuePush(T t)
    {
        PushFirst(t);
        return t;
    }

    public T? QueuePop() => PopLastOrDefault();

    /// <summary>Adds the item unless an equal one is there.</summary>
    public Seq<T> Append(T t) => Contains(t) ? this : Add(t);

    public Seq<T> Append(int ind, T t) => Contains(t) ? this : Insert(ind, t);

    public Seq<T> Append(IEnumerable<T> items)
    {
        foreach (var item in items)
            Append(item);
        return this;
    }

    /// <summary>Removes the first equal item if there is one, else adds the item.</summary>
    public Seq<T> Xor(T t) => Remove(t) ? this : Add(t);

    public Seq<T> Xor(IEnumerable<T> items)
    {
        foreach (var item in items)
            Xor(item);
        return this;
    }

    // ---- Comparison, operators and text

    /// <summary>By length first, then element by element; -1 for anything that isn't such a list.</summary>
    public int CompareTo(object? aim)
    {
        if (aim is not IList<T> other)
            return -1;
        if (Count != other.Count)
            return Count - other.Count;
        for (var i = 0; i < Count; i++)
        {
            if (this[i] is not IComparable item)
                return -1;
            var order = item.CompareTo(other[i] as IComparable);
            if (order != 0)
                return order;
        }
        return 0;
    }

    public static Seq<T> operator +(Seq<T> s1, T s2) => s1.Clone.Add(s2);

    public static Seq<T> operator -(Seq<T> s1, T s2) => s1.Clone.RemoveItem(s2);

    public static Seq<T> operator +(Seq<T> s1, IEnumerable<T> s2) => Combine(s1, s2);

    public static Seq<T> operator -(Seq<T> s1, IEnumerable<T> s2) => s1.Clone.RemoveX(s2);

    public override string ToString()
    {
        var text = new StringBuilder($"Seq<{typeof(T).Name}>({Count}):");
        foreach (var item in this)
            text.Append(' ').Append(item is null ? "null" : TextForm.Of(item));
        return text.ToString();
    }
}
