using System.Text;

namespace Brenn.Basic;

/// <summary>
/// Values under integers from 0 on, in a fixed number of buckets: for up to a few thousand keys.
/// It is walked by bucket, in each in the order of arrival.
/// </summary>
public class Hash<TValue>
{
    /// <summary>The number of buckets.</summary>
    public const int PRIME_SEED = 1007;

    public class HashNode(int key, TValue val)
    {
        public int key = key;
        public TValue val = val;

        public HashNode() : this(0, default!) { }
    }

    // A bucket is made for its first key and stays when its last one goes.
    private Seq<HashNode>?[] hashTable = new Seq<HashNode>?[PRIME_SEED];

    public int Count { get; private set; }

    public TValue? this[int key]
    {
        get => GetVal(key, default);
        set => SetVal(key, value!);
    }

    public int HashIndex(int code) => code % PRIME_SEED;

    public bool ContainsKey(int key) => Find(key) != null;

    public TValue? GetVal(int key, TValue? defaultValue) => Find(key) is { } node ? node.val : defaultValue;

    public bool TryGetValue(int key, out TValue? found)
    {
        var node = Find(key);
        found = node == null ? default : node.val;
        return node != null;
    }

    public void SetVal(int key, TValue val)
    {
        if (Find(key) is { } node)
        {
            node.val = val;
            return;
        }
        (hashTable[HashIndex(key)] ??= []).Add(new HashNode(key, val));
        Count++;
    }

    public void Remove(int key)
    {
        if (Find(key) is not { } node)
            return;
        hashTable[HashIndex(key)]!.RemoveItem(node);
        Count--;
    }

    public void Clear()
    {
        hashTable = new Seq<HashNode>?[PRIME_SEED];
        Count = 0;
    }

    /// <summary>As <see cref="Clear"/>, in the same table.</summary>
    public void RemoveAll()
    {
        Array.Clear(hashTable);
        Count = 0;
    }

    public void Foreach(Action<TValue> func)
    {
        foreach (var bucket in hashTable)
            bucket?.DoSeq(node => func(node.val));
    }

    /// <summary>The numbers of the buckets that were used, which for keys below <see cref="PRIME_SEED"/> are the keys.</summary>
    public Seq<int> GetKeys()
    {
        var keys = new Seq<int>();
        for (var i = 0; i < hashTable.Length; i++)
        {
            if (hashTable[i] != null)
                keys.Add(i);
        }
        return keys;
    }

    public override string ToString()
    {
        var text = new StringBuilder(base.ToString()).Append(' ');
        Foreach(val => text.Append(val).Append(','));
        return text.ToString();
    }

    private HashNode? Find(int key)
    {
        if (hashTable[HashIndex(key)] is { } bucket)
        {
            foreach (var node in bucket)
            {
                if (node.key == key)
                    return node;
            }
        }
        return null;
    }
}
