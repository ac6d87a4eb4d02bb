namespace Brenn.Basic;

// An assist node works as a rule: its attributes and value go to the nodes below of the same type and name.
public partial class KML
{
    /// <summary>Applies this node's assist nodes to all nodes below it, and to those nodes' own assist nodes.</summary>
    public KML SetPosterityAttributesByAssist(bool canTriggerCallBack = true)
    {
        for (var i = 0; i < assistNodes.Count; i++)
        {
            var rule = assistNodes[i];
            if (rule.attributes.Count == 0 && !rule.Value.Exist())
                continue;

            var targets = new Seq<KML>();
            Traversal((_, child) =>
            {
                if (rule.HasSameLabel(child))
                    targets.Add(child);
                foreach (var assist in child.assistNodes)
                {
                    if (rule.HasSameLabel(assist))
                        targets.Add(assist);
                }
            });

            foreach (var (key, attribute) in rule.attributes)
                targets.DoSeq(target => target.SetAttr(key, attribute, canTriggerCallBack));
            if (rule.Value.Exist())
                targets.DoSeq(target => target.SetValue(rule.Value, canTriggerCallBack));
        }
        return this;
    }

    /// <summary>Adds the attributes and assist nodes of a template that are missing here; a missing assist node then stands in both trees.</summary>
    public KML AppendBy(KML template)
    {
        AddMissingAttributes(template);
        for (var i = 0; i < template.assistNodes.Count; i++)
        {
            var assist = template.assistNodes[i];
            if (assistNodes.FirstMatch(assist.HasSameLabel, null) is { } same)
                same.Change(false, () => same.AddMissingAttributes(assist));
            else
                assistNodes.Add(assist);
        }
        return this;
    }

    /// <summary>Has no effect.</summary>
    public KML ApplyStyles(Func<string, KML?> style) => this;

    /// <summary>A copy of the template filled with this node's content, its assist nodes applied.</summary>
    public KML TranslateKML(KML template)
    {
        var filled = template.Clone().PasteBasic(this);
        filled.inParse = true;
        filled.SyncAttributes(this)
            .PasteAssistNodes(this)
            .PasteEvents(this)
            .SetPosterityAttributesByAssist(false)
            .ExcuteGenerateEvents()
            .PasteSubNodes(this)
            .SyncTemps(this);
        filled.inParse = false;
        return filled;
    }

    /// <summary>Raises the events again that came while the tree was created.</summary>
    public KML ExcuteGenerateEvents()
    {
        Traversal((parent, child) =>
        {
            parent.OnCreateSubNodeBegin?.Invoke(parent, child);
            parent.OnCreateSubNodeEnd?.Invoke(parent, child);
            child.OnParseDone?.Invoke(child);
        });
        OnParseDone?.Invoke(this);
        return this;
    }

    /// <summary>
    /// A node that holds only what differs from the template. What differs in a sub node that the template has becomes an
    /// assist node; an attribute that only the template has is there without text.
    /// </summary>
    public KML ExtractTemplate(KML? template)
    {
        if (template == null)
            return this;

        inParse = true;
        try
        {
            return DifferencesFrom(template);
        }
        finally
        {
            inParse = false;
        }
    }

    private KML DifferencesFrom(KML template)
    {
        var rest = Clone();
        for (var i = 0; i < template.subNodes.Count; i++)
        {
            var node = template.subNodes[i];
            if (rest.TryGetSubNode(node.type, node.name) is { } same)
                rest.TurnIntoAssists(same, node);
        }
        for (var i = 0; i < rest.assistNodes.Count; i++)
        {
            var assist = rest.assistNodes[i];
            if (template.TryGetAssistNode(assist.type, assist.name) is not { } same)
                continue;
            var sameValue = assist.Value == same.Value;
            assist.attributes.RemoveAll(same.HasSameAttribute);
            if (sameValue)
                assist.attributes.SafeRemove(ValueKey);
        }
        foreach (var key in template.attributes.Keys)
        {
            if (!rest.HasAttr(key))
                rest.attributes.Add(key, "");
        }
        rest.attributes.RemoveAll(template.HasSameAttribute);
        rest.assistNodes.Remove(assist => assist.IsEmpty);
        return rest;
    }

    private void TurnIntoAssists(KML node, KML template)
    {
        var rest = node.ExtractTemplate(template);
        assistNodes.Add(rest.assistNodes);
        rest.assistNodes.Clear();
        if (rest.attributes.Count > 0)
        {
            (rest.startQuote, rest.endQuote) = ('[', ']');
            assistNodes.Add(rest);
        }
        subNodes.Remove(node);
    }

    private void AddMissingAttributes(KML origin)
    {
        foreach (var (key, attribute) in origin.attributes)
        {
            if (!HasAttr(key))
                attributes.Add(key, attribute);
        }
    }
}
