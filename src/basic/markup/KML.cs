namespace Brenn.Basic;

/// <summary>
/// A node of the library's markup: a type, a name, a value, attributes, sub nodes, and assist nodes that annotate it.
/// As text: <c>&lt;type:name key=value [assist /]&gt;…&lt;/type&gt;</c>. A null text is a missing one; an attribute
/// without a value is a flag.
/// </summary>
public partial class KML
{
    private const string ValueKey = ".val";

    protected string? type = "";
    protected string? name = "";
    protected string? value = "";
    protected char startQuote = '<';
    protected char endQuote = '>';
    protected readonly EventList<KML> assistNodes = new();
    protected readonly Map<string, string?> attributes = [];
    protected readonly EventList<KML> subNodes = new();

    /// <summary>Values that travel with the node but never reach its text; null until the first one is stored.</summary>
    public Map<string, object?>? tempProperties;

    /// <summary>An empty node.</summary>
    public KML() => RegisterEvent();

    /// <summary>True while the node is read from text: its own changes aren't reported then.</summary>
    public bool inParse { get; protected set; }

    // ---- Events

    /// <summary>Comes before the new type is stored.</summary>
    public event Action<KML, string?>? OnTypeChange;

    /// <summary>Comes before the new name is stored.</summary>
    public event Action<KML, string?>? OnNameChange;

    public event Action<KML, string>? OnAttrChange;
    public event Action<KML, EventList<KML>.SeqEventType, int, object?>? OnAssistNodesChange;
    public event Action<KML, EventList<KML>.SeqEventType, int, object?>? OnSubNodesChange;

    /// <summary>A new sub node is about to enter this node's list.</summary>
    public event Action<KML, KML>? OnCreateSubNodeBegin;

    public event Action<KML, KML>? OnCreateSubNodeEnd;

    /// <summary>A read in mode <see cref="AssignMode.Xor"/> will now drop what isn't in <see cref="DontRemoveSubForGenerate"/>.</summary>
    public event Action<KML>? OnToRemoveSubAfterParse;

    public event Action<KML>? OnParseDone;

    /// <summary>Drops the callbacks of all events but <see cref="OnParseDone"/>.</summary>
    public KML ClearEvents()
    {
        OnTypeChange = OnNameChange = null;
        OnAttrChange = null;
        OnAssistNodesChange = OnSubNodesChange = null;
        OnCreateSubNodeBegin = OnCreateSubNodeEnd = null;
        OnToRemoveSubAfterParse = null;
        return this;
    }

    /// <summary>Passes the changes of the attributes and the two lists on to this node's events, each once.</summary>
    protected void RegisterEvent()
    {
        attributes.OnChange -= AttrChange;
        attributes.OnChange += AttrChange;
        subNodes.OnChange -= SubNodesChange;
        subNodes.OnChange += SubNodesChange;
        assistNodes.OnChange -= AssistNodesChange;
        assistNodes.OnChange += AssistNodesChange;
    }

    private void AttrChange(string key)
    {
        if (!inParse)
            OnAttrChange?.Invoke(this, key);
    }

    private void SubNodesChange(EventList<KML>.SeqEventType kind, int index, object? obj)
    {
        if (!inParse)
            OnSubNodesChange?.Invoke(this, kind, index, obj);
    }

    private void AssistNodesChange(EventList<KML>.SeqEventType kind, int index, object? obj)
    {
        if (!inParse)
            OnAssistNodesChange?.Invoke(this, kind, index, obj);
    }

    /// <summary>Makes one change that is reported, or not, whatever state the node is in.</summary>
    private KML Change(bool reported, Action change)
    {
        var before = inParse;
        inParse = !reported;
        try
        {
            change();
        }
        finally
        {
            inParse = before;
        }
        return this;
    }

    // ---- Type and name

    public string? Type => type;
    public string? Name => name;

    /// <summary>"type:name", or the type alone.</summary>
    public string? TypeAndNameToken => name.Exist() ? $"{type}:{name}" : type;

    public bool IsAssist => startQuote != '<';

    public bool IsEmpty => subNodes.IsEmpty && assistNodes.IsEmpty && attributes.Count == 0 && !Value.Exist();

    public override string ToString() => TypeAndNameToken ?? "";

    public KML SetType(string? type, bool canTriggerCallBack = true)
    {
        if (canTriggerCallBack && !inParse && this.type != type)
            OnTypeChange?.Invoke(this, type);
        this.type = type;
        return this;
    }

    public KML SetName(string? name, bool canTriggerCallBack = true)
    {
        if (canTriggerCallBack && !inParse && this.name != name)
            OnNameChange?.Invoke(this, name);
        this.name = name;
        return this;
    }

    /// <summary>Takes "type:name", or a type alone, which leaves the name.</summary>
    public KML SetTypeAndNameToken(string? token, bool canTriggerCallBack = true)
    {
        var parts = token?.Split(':', StringSplitOptions.RemoveEmptyEntries) ?? [];
        if (parts.Length > 0)
            SetType(parts[0], canTriggerCallBack);
        if (parts.Length > 1)
            SetName(parts[1], canTriggerCallBack);
        return this;
    }

    // ---- Value and attributes

    /// <summary>The value that was set, else the content that was read.</summary>
    public string? Value => attributes.TryGetValue(ValueKey, out var set) ? set : value ?? "";

    public Map<string, string?> Attributes => attributes;

    public string? this[string key] => GetAttr(key);

    public KML SetValue(string? value, bool canTriggerCallBack = true) => SetAttr(ValueKey, value, canTriggerCallBack);

    public bool HasAttr(string key) => attributes.ContainsKey(key);
    public string? GetAttr(string attributeName) => TryGetAttr(attributeName, null);

    public string? TryGetAttr(string attributeName, string? defaultVal = "") =>
        attributes.TryGetValue(attributeName, out var found) ? found : defaultVal;

    /// <summary>With <paramref name="force"/> the change is reported even while the node is being read.</summary>
    public KML SetAttr(string attributeName, string? value, bool canTriggerCallBack = true, bool force = false) =>
        Change(force || canTriggerCallBack && !inParse, () => attributes[attributeName] = value);

    public KML RemoveAttr(string attributeName, bool canTriggerCallBack = true) =>
        Change(canTriggerCallBack, () => attributes.Remove(attributeName));

    /// <summary>Sets or removes a flag.</summary>
    public KML SetAttrTag(string attributeName, bool set, bool canTriggerCallBack = true) =>
        set ? SetAttr(attributeName, null, canTriggerCallBack) : RemoveAttr(attributeName, canTriggerCallBack);

    /// <summary>Stores a text that is there and removes the attribute for one that isn't; answers which of the two.</summary>
    public bool SetAttrAsyncExist(string key, string? text, bool canTriggerCallBack = true)
    {
        if (text.Exist())
            SetAttr(key, text, canTriggerCallBack);
        else
            attributes.SafeRemove(key);
        return text.Exist();
    }

    public bool CheckTag(string key) => GetAttrBool(key);

    // The typed readers answer the default for no text, and 0 or false for a text that doesn't parse.

    public string GetAttrString(string attributeName, string defaultValue = "") =>
        GetAttr(attributeName) is { Length: > 0 } text ? text : defaultValue;

    public int GetAttrInt(string attributeName, int defaultValue = 0) => GetAttr(attributeName).ReadInt(defaultValue);

    public float GetAttrFloat(string attributeName, float defaultValue = 0) => GetAttr(attributeName).ReadFloat(defaultValue);

    public bool GetAttrBool(string attributeName, bool defaultValue = false) =>
        GetAttr(attributeName).ReadBool(defaultValue);

    public Seq<string> GetAttrSeq(string attributeName, params char[] separators) =>
        GetAttr(attributeName).ReadSeq(separators);

    /// <summary>The numbers between ",", "|" or "_".</summary>
    public Seq<int> GetAttrIntVector(string attributeName, int defaultValue = 0) =>
        GetAttr(attributeName).ReadIntVector(defaultValue);

    /// <inheritdoc cref="GetAttrIntVector"/>
    public Seq<float> GetAttrVector(string attributeName, float defaultValue = 0) =>
        GetAttr(attributeName).ReadVector(defaultValue);

    // ---- Temporary values

    public bool HasTemp(string? key) => key.Exist() && tempProperties?.ContainsKey(key) == true;

    public object? GetTemp(string? key) => HasTemp(key) ? tempProperties![key!] : null;

    public object? SetTemp(string? key, object? obj = null)
    {
        if (!key.Exist())
            return null;
        tempProperties ??= [];
        return tempProperties[key] = obj;
    }

    public void RemoveTemp(string? key)
    {
        if (HasTemp(key))
            tempProperties!.Remove(key!);
    }

    public void ClearTemp() => tempProperties?.Clear();

    // ---- Sub nodes

    public EventList<KML> SubNodes => subNodes;

    public bool HasSub(string? type) => GetSub(type, null) != null;

    /// <summary>The first sub node of that type and name; null for either means any.</summary>
    public KML? GetSub(string? type, string? name) => subNodes.FirstMatch(Match(type, name), null);

    /// <summary>The first sub node of that type and name, or without a name the one whose token is the type.</summary>
    public KML? TryGetSubNode(string? type = "", string? name = "") => subNodes.FirstMatch(
        node => name.Exist() ? node.type == type && node.name == name : node.TypeAndNameToken == type, null);

    /// <summary>The creation events come before the new node reads the text.</summary>
    public KML CreateSubNode(string? text = null, AssignMode assignMode = AssignMode.Add)
    {
        var node = new KML();
        OnCreateSubNodeBegin?.Invoke(this, node);
        subNodes.Add(node);
        OnCreateSubNodeEnd?.Invoke(this, node);
        return text.Exist() ? node.Parse(text, assignMode) : node;
    }

    public KML RemoveSub(KML subNode, bool canTriggerCallBack = true) =>
        Change(canTriggerCallBack && !inParse, () => subNodes.Remove(subNode));

    /// <summary>Puts a node in the place of another, or at the end when that one isn't here. Never reported.</summary>
    public KML ReplaceExistSub(KML? subNode, KML newSubNode) =>
        subNode == null ? this : Change(false, () => subNodes.Replace(subNode, newSubNode));

    /// <summary>Drops sub nodes and attributes.</summary>
    public KML Clear()
    {
        subNodes.Clear();
        attributes.Clear();
        return this;
    }

    // ---- Assist nodes

    public EventList<KML> AssistNodes => assistNodes;

    /// <summary>The first assist node of that type and name, or without a name of that type.</summary>
    public KML? TryGetAssistNode(string? type = "", string? name = "") =>
        assistNodes.FirstMatch(node => node.type == type && (!name.Exist() || node.name == name), null);

    public KML? TryGetAssistNodeByTypeAndName(string? token) =>
        assistNodes.FirstMatch(node => node.TypeAndNameToken == token, null);

    public KML CreateAssistNode(string? text = null, AssignMode assignMode = AssignMode.Add)
    {
        var node = new KML { startQuote = '[', endQuote = ']' };
        assistNodes.Add(node);
        return text.Exist() ? node.Parse(text, assignMode, '[', ']') : node;
    }

    private static Predicate<KML> Match(string? type, string? name) =>
        node => (type == null && name != null || node.type == type) && (name == null || node.name == name);
}
