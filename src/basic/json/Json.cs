namespace Brenn.Basic;

/// <summary>
/// A JSON object (named members) or array (items), as <see cref="isSeq"/> says. Members and items are plain
/// values: null, texts, booleans, numbers or further <see cref="Json"/> nodes.
/// </summary>
public partial class Json
{
    /// <summary>Shared by everybody, and not protected: don't change it.</summary>
    public static readonly Json Empty = new();

    private Map<string, object?>? data;
    private Seq<object?>? seqData;

    public virtual bool isSeq { get; set; }

    public static Json Create() => new();

    /// <summary>
    /// The node that the text holds; null when it holds a plain value or breaks off.
    /// A text that can't be read raises an error whose message quotes all of it.
    /// </summary>
    public static Json? Create(string code) => Deserializer.Deserialize(code) as Json;

    public static Json Create(Map<string, object?> _data) => new() { data = _data };

    public static Json Create(Seq<object?> _seqData) => new() { isSeq = true, seqData = _seqData };

    public static implicit operator Json(Map<string, object?> members) => Create(members);

    public static implicit operator Json(List<object?> items) => Create(new Seq<object?>(items));

    public virtual void SetisSeq(bool _isSeq) => isSeq = _isSeq;

    // ---- Reading

    public Map<string, object?> Data => data ??= [];

    public Seq<object?> SeqData => seqData ??= [];

    public int Count => (isSeq ? seqData?.Count : data?.Count) ?? 0;

    /// <summary>The member names, or the indices of an array.</summary>
    public object[] Keys => isSeq
        ? Seq<object>.Parse(Count, index => index).AsArray
        : Data.KeySeq.Map<object>(name => name).AsArray;

    public virtual bool HasChild(string key) => data != null && data.ContainsKey(key);

    public virtual object? GetByKey(string key) => Data.TryGetValue(key, out var value)
        ? value
        : throw new JsonException($"[Json GetByKey] key({key}) is out of range. ");

    public virtual object? GetByIndex(int index) => SeqData[index];

    public virtual object? this[string key]
    {
        get => GetByKey(key);
        set => Data[key] = value;
    }

    public virtual object? this[int index]
    {
        get => GetByIndex(index);
        set => SeqData[index] = value;
    }

    /// <summary>Follows a path of member names and indices down the tree.</summary>
    public virtual object? Get(params object?[] keys)
    {
        object? current = this;
        for (var i = 0; i < keys.Length; i++)
        {
            current = (keys[i], current) switch
            {
                (string name, Json node) => node[name],
                (int index, Json node) => node[index],
                (string or int, _) => throw new JsonException($"[Json Get] no node to find key {i} {keys[i]} in"),
                _ => throw new JsonException($"[Json Get] wrong input for key {i} {TextForm.Of(keys[i])}"),
            };
        }
        return current;
    }

    /// <summary>A new node with the same values; nodes among them are shared.</summary>
    public virtual Json Clone => isSeq ? Create(SeqData.Clone) : Create(Data.Clone);

    public void DoMap(Action<string, object?>? Executor)
    {
        if (Executor == null)
            throw new JsonException("[Json DoMap] empty executor");
        if (isSeq)
            throw new JsonException("[Json DoMap] cannot apply DoMap to a seq json");
        Data.ForEachPairs(Executor);
    }

    public void DoSeq(Action<int, object?>? Executor)
    {
        if (Executor == null)
            throw new JsonException("[Json DoValue] empty executor");
        if (!isSeq)
            throw new JsonException("[Json DoMap] cannot apply DoSeq to a map json");
        SeqData.DoSeq((item, index) => Executor(index, item));
    }

    public virtual string Serialize() => Serializer.Serialize(this);

    public override string ToString() => Serialize();

    // ---- Editing

    public Json Add(string name, object? value)
    {
        if (HasChild(name))
            throw new JsonException($"[Json Add] the Name ({name}) is already exist. ");
        Data[name] = value;
        return this;
    }

    /// <summary>Appends an item; the node becomes an array.</summary>
    public Json Add(object? value)
    {
        isSeq = true;
        SeqData.PushLast(value);
        return this;
    }

    public virtual Json SetValue(string key, object? value)
    {
        this[key] = value;
        return this;
    }

    public virtual Json SetValue(int index, object? value)
    {
        if (Count < index)
            throw new JsonException($"SetValue Index {index} is Larger than Count {Count}");
        this[index] = value;
        return this;
    }

    public bool Del(string key) => !isSeq && HasChild(key) && Data.Remove(key);

    public bool Del(int ind)
    {
        if (!isSeq || ind >= Count)
            return false;
        SeqData.RemoveAt(ind);
        return true;
    }

    /// <summary>Adds a new node as a member, and answers that.</summary>
    public Json CreateChild(string key, bool _isSeq = false)
    {
        if (HasChild(key))
            throw new JsonException($"[Json CreateChild] the key ({key}) is already exist. ");
        var child = new Json { isSeq = _isSeq };
        Add(key, child);
        return child;
    }

    /// <summary>Appends a new node as an item, and answers that.</summary>
    public Json CreateSeqChild()
    {
        var child = new Json();
        Add(child);
        return child;
    }
}
