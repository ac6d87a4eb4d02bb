/*
 * Keeps each integer as the key of a hash table entry whose node repeats that integer, and passes
 * lookups, changes and walks on to the table.
 */
using System.Text;

namespace Brenn.Basic;

/// <summary>A set of integers from 0 on, in the buckets and the order of a <see cref="Hash{TValue}"/>.</summary>
public class Set
{
    /// <summary>The number of buckets.</summary>
    public const int PRIME_SEED = Hash<SetNode>.PRIME_SEED;

    public class SetNode(int key)
    {
        /// <summary>
        /// Must equal the key the node is stored under, since Foreach reports this field while
        /// ContainsKey asks the table.
        /// </summary>
        public int key = key;

        public SetNode() : this(0)
        {
        }
    }

    private readonly Hash<SetNode> setTable = new();

    public int Count => setTable.Count;

    public int HashIndex(int code) => setTable.HashIndex(code);

    public bool ContainsKey(int key) => setTable.ContainsKey(key);

    public void Add(int key)
    {
        // A key already present keeps its node.
        if (!ContainsKey(key))
            setTable.SetVal(key, new SetNode(key));
    }

    public void Remove(int key) => setTable.Remove(key);

    public void Clear() => setTable.Clear();

    /// <inheritdoc cref="Hash{TValue}.RemoveAll"/>
    public void RemoveAll() => setTable.RemoveAll();

    public void Foreach(Action<int> func) => setTable.Foreach(node => func(node.key));

    /// <inheritdoc cref="Hash{TValue}.GetKeys"/>
    public Seq<int> GetKeys() => setTable.GetKeys();

    public override string ToString()
    {
        // Starts with the type name; each key brings its own comma, so 1 then 2 ends in "1,2,".
        var text = new StringBuilder(base.ToString()).Append(' ');
        Foreach(key => text.Append(key).Append(','));
        return text.ToString();
    }
}
