using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Brenn.Basic;

public class BIMapException(string message) : Exception(message);

/// <summary>
/// Pairs that are found from either side; no key and no value is in two of them.
/// Every change locks the map object. Reads don't: whoever needs them to fit together locks it too.
/// </summary>
public class BiMap<TKey, TValue> : IDictionary<TKey, TValue> where TKey : notnull where TValue : notnull
{
    private readonly Dictionary<TKey, TValue> _KeyToValue = [];
    private readonly Dictionary<TValue, TKey> _ValueToKey = [];

    private ICollection<KeyValuePair<TKey, TValue>> Pairs => _KeyToValue;

    public TValue this[TKey key]
    {
        get => GetValue(key);
        set => Set(key, value);
    }

    public int Count => _KeyToValue.Count;
    public bool IsReadOnly => false;
    public ICollection<TKey> Keys => _KeyToValue.Keys;
    public ICollection<TValue> Values => _KeyToValue.Values;

    public TValue GetValue(TKey key) => _KeyToValue[key];
    public TKey GetKey(TValue value) => _ValueToKey[value];
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => _KeyToValue.TryGetValue(key, out value);
    public bool TryGetKey(TValue value, [MaybeNullWhen(false)] out TKey key) => _ValueToKey.TryGetValue(value, out key);
    public bool ContainsKey(TKey key) => _KeyToValue.ContainsKey(key);
    public bool ContainsValue(TValue value) => _ValueToKey.ContainsKey(value);

    /// <summary>Whether key and value are both here, in one pair or in two.</summary>
    public bool Contains(KeyValuePair<TKey, TValue> item) => ContainsKey(item.Key) && ContainsValue(item.Value);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);
    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => _KeyToValue.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    public void Add(TKey key, TValue value)
    {
        lock (this)
        {
            if (ContainsKey(key))
                throw new BIMapException($"BiMap Add Error : the key {key} is already exist. ");
            if (ContainsValue(value))
                throw new BIMapException($"BiMap Add Error : the value {value} is already exist. ");
            _KeyToValue.Add(key, value);
            _ValueToKey.Add(value, key);
        }
    }

    /// <summary>Makes a pair in place of those that had its key or its value.</summary>
    public BiMap<TKey, TValue> Set(TKey key, TValue value)
    {
        lock (this)
        {
            var hadKey = TryGetValue(key, out var oldValue);
            var hadValue = TryGetKey(value, out var oldKey);
            if (hadKey)
                _ValueToKey.Remove(oldValue!);
            if (hadValue)
                _KeyToValue.Remove(oldKey!);
            _KeyToValue[key] = value;
            _ValueToKey[value] = key;
        }
        return this;
    }

    public void Clear()
    {
        lock (this)
        {
            _KeyToValue.Clear();
            _ValueToKey.Clear();
        }
    }

    /// <summary>Removes the pair of the item's key, whatever its value.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item) => RemoveByKey(item.Key);

    public bool Remove(TKey key) => RemoveByKey(key);

    public bool RemoveByKey(TKey key)
    {
        lock (this)
            return _KeyToValue.Remove(key, out var value) && _ValueToKey.Remove(value);
    }

    public bool RemoveByValue(TValue value)
    {
        lock (this)
            return _ValueToKey.Remove(value, out var key) && _KeyToValue.Remove(key);
    }
}
