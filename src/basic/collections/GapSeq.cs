using System.Collections;

namespace Brenn.Basic;

/// <summary>
/// Items under keys that never shift: removing one leaves a gap, which a later <see cref="Add"/> fills, the lowest first.
/// As a platform list it shows its slots, the empty ones as null.
/// </summary>
public class GapSeq<T> : IList<T?> where T : class
{
    private readonly List<T?> data = [];

    /// <summary>An item came into a slot.</summary>
    public event Action<int, T>? OnAdd;

    /// <summary>An item left its slot, removed or replaced.</summary>
    public event Action<int, T>? OnDel;

    /// <summary>Comes alone: the items that were held aren't reported.</summary>
    public event Action? OnClear;

    public void ClearEvents()
    {
        OnAdd = OnDel = null;
        OnClear = null;
    }

    /// <summary>The slots themselves.</summary>
    public List<T?> Raw => data;

    /// <summary>The keys in use, in the order in which their slots were filled.</summary>
    public Seq<int> UsedKeys { get; } = [];

    public int Count => UsedKeys.Count;
    public bool IsReadOnly => false;

    /// <summary>The key that the next <see cref="Add"/> takes.</summary>
    public int FreeRow => data.IndexOf(null) is var gap and >= 0 ? gap : data.Count;

    public bool IsFree(int row) => row >= data.Count || data[row] == null;

    public T? this[int key]
    {
        get => IsFree(key) ? null : data[key];
        set => Insert(key, value);
    }

    // ---- Changing

    public void TryExpandSize(int key)
    {
        data.EnsureCapacity(key + 1);
        while (data.Count <= key)
            data.Add(null);
    }

    public void AddUsedKey(int key) => UsedKeys.Append(key);
    public void RemoveUsedKey(int key) => UsedKeys.RemoveItem(key);

    public virtual void Clear()
    {
        data.Clear();
        UsedKeys.Clear();
        OnClear?.Invoke();
    }

    /// <summary>Fills a slot; null empties it.</summary>
    public virtual void Insert(int key, T? item)
    {
        if (item == null)
        {
            RemoveByInd(key);
            return;
        }

        TryExpandSize(key);
        var replaced = data[key];
        data[key] = item;
        if (replaced == null)
            AddUsedKey(key);
        else
            OnDel?.Invoke(key, replaced);
        OnAdd?.Invoke(key, item);
    }

    /// <summary>Answers the key that the item got.</summary>
    public virtual int Add(T? item)
    {
        var key = FreeRow;
        Insert(key, item);
        return key;
    }

    public virtual bool RemoveByInd(int key)
    {
        if (IsFree(key))
            return false;

        var removed = data[key]!;
        data[key] = null;
        RemoveUsedKey(key);
        OnDel?.Invoke(key, removed);
        return true;
    }

    public virtual bool Remove(T? item) => IndexOf(item) is var key and >= 0 && RemoveByInd(key);

    public void RemoveAt(int index) => RemoveByInd(index);

    void ICollection<T?>.Add(T? item) => Add(item);

    // ---- Slots, the empty ones too

    public int IndexOf(T? item) => data.IndexOf(item);
    public int FindIndex(Predicate<T?> match) => data.FindIndex(match);
    public bool Contains(T? item) => data.Contains(item);
    public void CopyTo(T?[] array, int index) => data.CopyTo(array, index);
    public IEnumerator<T?> GetEnumerator() => data.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    // ---- Items, in the order of UsedKeys; the functions may change the list

    public GapSeq<T> DoSeq(Action<T> action) => DoSeq((item, _) => action(item));

    /// <summary>The action gets each item and its key.</summary>
    public GapSeq<T> DoSeq(Action<T, int> actionWithCount)
    {
        for (var i = 0; i < Count; i++)
            actionWithCount(data[UsedKeys[i]]!, UsedKeys[i]);
        return this;
    }

    public Seq<T> Map(Func<T, T> mapFunc) => Map<T>(mapFunc);

    public Seq<ReturnType> Map<ReturnType>(Func<T, ReturnType> mapFn)
    {
        var mapped = new Seq<ReturnType>();
        DoSeq(item => mapped.Add(mapFn(item)));
        return mapped;
    }

    public TypeInit Reduce<TypeInit>(TypeInit initValue, Func<TypeInit, T, TypeInit> reduceFunc)
    {
        var value = initValue;
        DoSeq(item => value = reduceFunc(value, item));
        return value;
    }

    public override string ToString() => $"GapSeq<{typeof(T).Name}>({Count}):{string.Concat(Map(item => $" {item}"))}";
}
