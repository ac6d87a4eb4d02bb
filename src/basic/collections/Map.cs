using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Brenn.Basic;

/// <summary>
/// A dictionary that reports its changes, and on request remembers the order in which its keys came.
/// Its members hide those of the platform's dictionary: a change made through an interface of that one,
/// or through a member that this class doesn't have, isn't reported and doesn't reach the key order.
/// </summary>
public class Map<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    public delegate TValue _AppendFunc(TValue current, TValue added);
    public delegate TValue _AppendFunc<in TAppend>(TValue current, TAppend added);

    // Every key once, in the order of arrival; null when the order isn't kept.
    private readonly Seq<TKey>? keySeq;

    /// <summary>A key came through this map's own operations.</summary>
    public event Action<TKey, TValue>? OnAdd;

    /// <summary>The value of a present key was replaced through the indexer.</summary>
    public event Action<TKey, TValue>? OnSet;

    /// <summary><see cref="Remove"/> was called, whether or not it found the key.</summary>
    public event Action<TKey>? OnDel;

    public event Action? OnClear;

    /// <summary>Comes before the more exact event of the same change; never for <see cref="Clear"/>.</summary>
    public event Action<TKey>? OnChange;

    public Map() { }

    public Map(bool cacheKeySeq) : this(0, cacheKeySeq) { }

    public Map(int capacity, bool cacheKeySeq) : base(capacity)
    {
        keySeq = cacheKeySeq ? [] : null;
    }

    public Map(IDictionary<TKey, TValue> origin, bool cacheKeySeq) : base(origin)
    {
        keySeq = cacheKeySeq ? new Seq<TKey>(Keys) : null;
    }

    public bool CacheKeySeq => keySeq != null;

    public void ClearEvents()
    {
        OnAdd = null;
        OnSet = null;
        OnDel = null;
        OnClear = null;
        OnChange = null;
    }

    // ---- Reading

    public int GetCount() => Count;

    [return: NotNullIfNotNull(nameof(defaultValue))]
    public TValue? GetIfExist(TKey key, TValue? defaultValue) => ContainsKey(key) ? this[key]! : defaultValue;

    /// <summary>
    /// The keys: the map's own list when it keeps their order (don't change it), else a new one.
    /// </summary>
    public virtual Seq<TKey> KeySeq => keySeq ?? new Seq<TKey>(Keys);

    /// <summary>The values in the order of the table, which after a removal may differ from that of the keys.</summary>
    public Seq<TValue> ValueSeq => new(Values);

    /// <summary>A map of the same pairs, without handlers and without a kept key order.</summary>
    public Map<TKey, TValue> Clone
    {
        get
        {
            var clone = new Map<TKey, TValue>();
            ForEachPairs((key, value) => clone[key] = value);
            return clone;
        }
    }

    public bool Exists(Func<TKey, TValue, bool>? PredForPair)
    {
        if (PredForPair != null)
        {
            foreach ((var key, var value) in this)
            {
                if (PredForPair(key, value))
                    return true;
            }
        }
        return false;
    }

    public bool HasEvery(Func<TKey, TValue, bool> predFn) => !Exists((key, value) => !predFn(key, value));

    public bool HasNone(Func<TKey, TValue, bool> predFn) => !Exists(predFn);

    public bool HasAny(Func<TKey, TValue, bool>? predFn) => Exists(predFn);

    /// <summary>With a kept key order the action may change the map, and meets the keys that it adds.</summary>
    public void ForEachPairs(Action<TKey, TValue>? Func)
    {
        if (Func == null)
            return;
        if (CacheKeySeq)
        {
            for (var i = 0; i < KeySeq.Count; i++)
            {
                var key = KeySeq[i];
                Func(key, this[key]);
            }
        }
        else
        {
            foreach ((var key, var value) in this)
                Func(key, value);
        }
    }

    // ---- Changing. The table changes first, then the handlers are called.

    public new virtual TValue this[TKey key]
    {
        get => base[key];
        set
        {
            ref var present = ref CollectionsMarshal.GetValueRefOrNullRef(this, key);
            if (Unsafe.IsNullRef(ref present))
            {
                Add(key, value);
                return;
            }
            present = value;
            OnChange?.Invoke(key);
            OnSet?.Invoke(key, value);
        }
    }

    public new virtual void Add(TKey key, TValue value)
    {
        base.Add(key, value);
        if (CacheKeySeq)
            KeySeq.Add(key);
        OnChange?.Invoke(key);
        OnAdd?.Invoke(key, value);
    }

    /// <summary>Also reports the removal of a key that wasn't there; <see cref="SafeRemove"/> doesn't.</summary>
    public new virtual bool Remove(TKey key)
    {
        var removed = base.Remove(key);
        if (removed && CacheKeySeq)
            KeySeq.RemoveItem(key);
        OnChange?.Invoke(key);
        OnDel?.Invoke(key);
        return removed;
    }

    public new virtual void Clear()
    {
        base.Clear();
        if (CacheKeySeq)
            KeySeq.Clear();
        OnClear?.Invoke();
    }

    public bool SafeRemove(TKey key) => ContainsKey(key) && Remove(key);

    public Map<TKey, TValue> RemoveAll(Func<TKey, TValue, bool>? PredForPair)
    {
        if (PredForPair == null)
            return this;
        var leaving = new Seq<TKey>();
        foreach ((var key, var value) in this)
        {
            if (PredForPair(key, value))
                leaving.Add(key);
        }
        foreach (var key in leaving)
            Remove(key);
        return this;
    }

    /// <summary>The value of the key, which is added with the type's default value when it is missing.</summary>
    public TValue Ensure(TKey key) => EnsureDefault(key, default!);

    public TValue EnsureDefault(TKey key, TValue defaultValue)
    {
        if (!ContainsKey(key))
            Add(key, defaultValue);
        return this[key];
    }

    /// <summary>Joins the value to the present one. <see cref="OnChange"/> comes twice.</summary>
    public Map<TKey, TValue> AppendValue(TKey key, TValue value, _AppendFunc? appendFunc)
    {
        this[key] = appendFunc != null && ContainsKey(key) ? appendFunc(this[key], value) : value;
        OnChange?.Invoke(key);
        return this;
    }

    /// <summary>As above, with an addition of another type; a missing key starts from <paramref name="init"/>.</summary>
    public Map<TKey, TValue> AppendValue<TAppend>(
        TKey key, TAppend appendValue, TValue init, _AppendFunc<TAppend>? appendFunc)
    {
        this[key] = appendFunc != null ? appendFunc(GetIfExist(key, init)!, appendValue) : init;
        OnChange?.Invoke(key);
        return this;
    }

    /// <summary>For people to read; nothing is escaped.</summary>
    public override string ToString()
    {
        var text = new StringBuilder("[[\"Map\"]");
        foreach (var key in KeySeq)
            text.Append(", {\"").Append(TextForm.Of(key)).Append("\" : \"").Append(TextForm.Of(this[key])).Append("\"}");
        return text.Append(']').ToString();
    }
}
