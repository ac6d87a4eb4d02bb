using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Brenn.Basic;

public class OTMMapException(string message) : Exception(message);

/// <summary>
/// One to many: a key has a list of values, a value belongs to one key. A key goes with its last value.
/// Every change locks the map object. Reads don't: whoever needs them to fit together locks it too.
/// </summary>
/// <param name="cached">Whether <see cref="KeySeq"/> and <see cref="ValueSeq"/> keep the order of arrival.</param>
public class OTMMap<TKey, TValue>(bool cached) where TKey : notnull where TValue : notnull
{
    private readonly Map<TKey, Seq<TValue>> _KeyToValue = new(cached);
    private readonly Map<TValue, TKey> _ValueToKey = new(cached);

    public OTMMap() : this(false) { }

    public int Count => KeyCount;
    public int KeyCount => _KeyToValue.Count;
    public int ValueCount => _ValueToKey.Count;
    public Seq<TKey> KeySeq => _KeyToValue.KeySeq;
    public Seq<TValue> ValueSeq => _ValueToKey.KeySeq;
    public ICollection<TKey> Keys => _KeyToValue.Keys;
    public ICollection<TValue> Values => _ValueToKey.Keys;

    public TValue this[TKey key]
    {
        set => Set(key, value);
    }

    /// <summary>The map's own list, not to be changed.</summary>
    public Seq<TValue> GetValue(TKey key) => _KeyToValue[key];

    /// <inheritdoc cref="GetValue"/>
    public Seq<TValue>? GetValueIfExist(TKey key, Seq<TValue>? defValue) => _KeyToValue.GetIfExist(key, defValue);

    public TKey GetKey(TValue value) => _ValueToKey[value];
    public bool TryGetKey(TValue value, [MaybeNullWhen(false)] out TKey key) => _ValueToKey.TryGetValue(value, out key);
    public bool ContainsKey(TKey key) => _KeyToValue.ContainsKey(key);
    public bool ContainsValue(TValue value) => _ValueToKey.ContainsKey(value);

    /// <summary>Whether key and value are both here, together or not.</summary>
    public bool Contains(KeyValuePair<TKey, TValue> item) => ContainsKey(item.Key) && ContainsValue(item.Value);

    public void Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    public void Add(TKey key, TValue value)
    {
        lock (this)
        {
            if (ContainsValue(value))
                throw new OTMMapException($"BiMap Add Error : the value {value} is already exist. ");
            Join(key, value);
        }
    }

    /// <summary>Moves the value to the end of the key's list, from wherever it was.</summary>
    public OTMMap<TKey, TValue> Set(TKey key, TValue value)
    {
        ArgumentNullException.ThrowIfNull(key);
        lock (this)
        {
            if (TryGetKey(value, out var oldKey))
                Leave(oldKey, value);
            Join(key, value);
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

    /// <summary>Removes the item's key with all its values.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item) => RemoveByKey(item.Key);

    public bool Remove(TKey key) => RemoveByKey(key);

    public bool RemoveByKey(TKey key)
    {
        lock (this)
        {
            if (!_KeyToValue.TryGetValue(key, out var values))
                return false;
            _KeyToValue.Remove(key);
            foreach (var value in values)
                _ValueToKey.Remove(value);
            return true;
        }
    }

    public bool RemoveByValue(TValue value)
    {
        lock (this)
        {
            if (!TryGetKey(value, out var key))
                return false;
            _ValueToKey.Remove(value);
            Leave(key, value);
            return true;
        }
    }

    public OTMMap<TKey, TValue> RemoveByValue(Predicate<TValue> condition)
    {
        lock (this)
        {
            foreach (var value in ValueSeq.Filter(condition))
                RemoveByValue(value);
        }
        return this;
    }

    public override string ToString()
    {
        var text = new StringBuilder($"OTMMap({KeyCount},{ValueCount}):");
        foreach (var (key, values) in _KeyToValue)
            text.Append(key).Append(':').Append(values);
        return text.ToString();
    }

    private void Join(TKey key, TValue value)
    {
        if (_KeyToValue.TryGetValue(key, out var values))
            values.Add(value);
        else
            _KeyToValue[key] = [value];
        _ValueToKey[value] = key;
    }

    private void Leave(TKey key, TValue value)
    {
        var values = _KeyToValue[key];
        values.RemoveItem(value);
        if (values.IsEmpty)
            _KeyToValue.Remove(key);
    }
}
