namespace XCommon;

/// <summary>Pairs that are found from either side. Asking for null answers that there is none.</summary>
public class DoubleMap<K, V>(int capacity) where K : notnull where V : notnull
{
    private readonly Dictionary<K, V> kv = new(capacity);
    private readonly Dictionary<V, K> vk = new(capacity);

    public DoubleMap() : this(0) { }

    public void ForEach(Action<K, V>? action)
    {
        if (action == null)
            return;
        foreach (var (key, value) in kv)
            action(key, value);
    }

    /// <summary>Refuses null, and a key or value that is here already.</summary>
    public void Add(K? key, V? value)
    {
        if (key is null || value is null || kv.ContainsKey(key) || vk.ContainsKey(value))
            throw new ArgumentException();
        kv.Add(key, value);
        vk.Add(value, key);
    }

    public V? GetValueByKey(K? key) => key is null ? default : kv.GetValueOrDefault(key);
    public K? GetKeyByValue(V? value) => value is null ? default : vk.GetValueOrDefault(value);

    public void RemoveByKey(K? key)
    {
        if (key is not null && kv.Remove(key, out var value))
            vk.Remove(value);
    }

    public void RemoveByValue(V? value)
    {
        if (value is not null && vk.Remove(value, out var key))
            kv.Remove(key);
    }

    public void Clear()
    {
        kv.Clear();
        vk.Clear();
    }

    public bool ContainsKey(K? key) => key is not null && kv.ContainsKey(key);
    public bool ContainsValue(V? value) => value is not null && vk.ContainsKey(value);

    /// <summary>Whether key and value are both here, in one pair or in two.</summary>
    public bool Contains(K? key, V? value) => ContainsKey(key) && ContainsValue(value);
}
