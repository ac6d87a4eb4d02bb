namespace Brenn.Basic;

// "Paste" copies nodes, and merges those of the same type and name; "Sync" takes sub nodes over as they are,
// so that they then stand in both trees.
public partial class KML
{
    /// <summary>A copy of the tree, in which siblings of the same type and name have become one.</summary>
    public KML Clone() => new KML().PasteAll(this);

    public KML PasteAll(KML origin) => PasteBasic(origin)
        .SyncAttributes(origin)
        .PasteSubNodes(origin)
        .PasteAssistNodes(origin)
        .PasteEvents(origin)
        .SyncTemps(origin);

    /// <summary>As <see cref="PasteAll"/>, but with the origin's callbacks in place before the attributes come.</summary>
    public KML PasteInfoFromKML(KML origin) => PasteBasic(origin)
        .PasteSubNodes(origin)
        .SyncTemps(origin)
        .PasteEvents(origin)
        .SyncAttributes(origin)
        .PasteAssistNodes(origin);

    public KML SyncInfoFromKML(KML origin) => PasteBasic(origin)
        .SyncAttributes(origin)
        .SyncSubNodes(origin)
        .SyncAssistNodes(origin)
        .SyncTemps(origin);

    /// <summary>Type, name, read content and quotes.</summary>
    public KML PasteBasic(KML origin)
    {
        (type, name, value) = (origin.type, origin.name, origin.value);
        (startQuote, endQuote) = (origin.startQuote, origin.endQuote);
        return this;
    }

    public KML PasteSubNodes(KML origin) => Merge(subNodes, origin.subNodes);

    public KML PasteAssistNodes(KML origin) => Merge(assistNodes, origin.assistNodes);

    private KML Merge(EventList<KML> nodes, EventList<KML> others)
    {
        for (var i = 0; i < others.Count; i++)
        {
            var other = others[i];
            if (nodes.FirstMatch(other.HasSameLabel, null) is { } same)
                same.PasteAll(other);
            else
                nodes.Add(other.Clone());
        }
        return this;
    }

    /// <summary>Takes over the callbacks of every event that has some at the origin, but for <see cref="OnParseDone"/>.</summary>
    public KML PasteEvents(KML origin)
    {
        OnTypeChange = origin.OnTypeChange ?? OnTypeChange;
        OnNameChange = origin.OnNameChange ?? OnNameChange;
        OnAttrChange = origin.OnAttrChange ?? OnAttrChange;
        OnAssistNodesChange = origin.OnAssistNodesChange ?? OnAssistNodesChange;
        OnSubNodesChange = origin.OnSubNodesChange ?? OnSubNodesChange;
        OnCreateSubNodeBegin = origin.OnCreateSubNodeBegin ?? OnCreateSubNodeBegin;
        OnCreateSubNodeEnd = origin.OnCreateSubNodeEnd ?? OnCreateSubNodeEnd;
        OnToRemoveSubAfterParse = origin.OnToRemoveSubAfterParse ?? OnToRemoveSubAfterParse;
        return this;
    }

    public KML SyncAttributes(KML origin)
    {
        foreach (var (key, attribute) in origin.attributes)
            attributes[key] = attribute;
        return this;
    }

    public KML SyncTemps(KML origin)
    {
        if (origin.tempProperties == null)
            return this;
        tempProperties ??= new(origin.tempProperties.Count, false);
        foreach (var (key, obj) in origin.tempProperties)
            tempProperties[key] = obj;
        return this;
    }

    public KML SyncSubNodes(KML origin)
    {
        for (var i = 0; i < origin.subNodes.Count; i++)
            subNodes.Append(origin.subNodes[i]);
        return this;
    }

    /// <summary>Assist nodes are copied here too.</summary>
    public KML SyncAssistNodes(KML origin)
    {
        for (var i = 0; i < origin.assistNodes.Count; i++)
        {
            if (!assistNodes.Contains(origin.assistNodes[i]))
                assistNodes.Add(origin.assistNodes[i].Clone());
        }
        return this;
    }

    // ---- Comparison

    public bool InfoEqual(KML other) =>
        BasicEqual(other) && AttributesEqual(other) && SubnodesEqual(other) && AssistsEqual(other);

    public bool BasicEqual(KML other) => type == other.type && name == other.name && Value == other.Value;

    public bool AttributesEqual(KML other) => attributes.Count == other.attributes.Count && attributes.HasEvery(other.HasSameAttribute);

    public bool SubnodesEqual(KML other) => NodesEqual(subNodes, other.subNodes);

    public bool AssistsEqual(KML other) => NodesEqual(assistNodes, other.assistNodes);

    /// <summary>Whether each sub node, and so on down, has a counterpart of its type and name; what else the other holds doesn't matter.</summary>
    public bool HasSameStructuresWith(KML other) => subNodes.HasEvery(node =>
        other.TryGetSubNode(node.type, node.name) is { } counterpart && node.HasSameStructuresWith(counterpart));

    private bool HasSameLabel(KML other) => type == other.type && name == other.name;

    private bool HasSameAttribute(string key, string? attribute) =>
        attributes.TryGetValue(key, out var own) && own == attribute;

    /// <summary>Several nodes may have the same counterpart.</summary>
    private static bool NodesEqual(EventList<KML> nodes, EventList<KML> others) =>
        nodes.Count == others.Count && nodes.HasEvery(node => others.HasAny(node.InfoEqual));
}
