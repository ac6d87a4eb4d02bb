namespace Brenn.Basic;

// Lists are walked by index, so an action may add to them and meets what it added.
// Nodes below the one that a walk starts at always come before their own sub nodes.
public partial class KML
{
    /// <summary>The first node, this one included, for which the predicate holds.</summary>
    public KML? FirstMatch(Predicate<KML>? predicate, int startDepth = 0, bool parentFirst = true)
    {
        if (predicate == null)
            return null;
        if (parentFirst && predicate(this))
            return this;
        for (var i = 0; i < subNodes.Count; i++)
        {
            if (subNodes[i].FirstMatch(predicate, startDepth + 1) is { } found)
                return found;
        }
        return !parentFirst && predicate(this) ? this : null;
    }

    /// <summary>The first node of that type and name, this one included; null for either means any.</summary>
    public KML? GetPosterity(string? type, string? name) => FirstMatch(Match(type, name));

    public KML? GetPosterity(string? token) => FirstMatch(node => node.TypeAndNameToken == token);

    /// <summary>Calls the action on this node and all below it, with their depths.</summary>
    public KML DoKML(Action<KML, int>? action, int startDepth = 0, bool parentFirst = true)
    {
        if (action == null)
            return this;
        if (parentFirst)
            action(this, startDepth);
        for (var i = 0; i < subNodes.Count; i++)
            subNodes[i].DoKML(action, startDepth + 1);
        if (!parentFirst)
            action(this, startDepth);
        return this;
    }

    /// <summary>As <see cref="DoKML"/>, but leaves out a node whose condition fails, with all below it.</summary>
    public KML DoKMLWhenConditionMeetForMeAndAnsistor(Predicate<KML>? condition, Action<KML, int>? action, int startDepth = 0)
    {
        if (condition == null || action == null || !condition(this))
            return this;
        action(this, startDepth);
        for (var i = 0; i < subNodes.Count; i++)
            subNodes[i].DoKMLWhenConditionMeetForMeAndAnsistor(condition, action, startDepth + 1);
        return this;
    }

    /// <summary>Calls the action on every pair of parent and child below this node.</summary>
    public KML Traversal(Action<KML, KML>? action, bool parentFirst = true)
    {
        if (action == null)
            return this;
        for (var i = 0; i < subNodes.Count; i++)
        {
            var child = subNodes[i];
            if (parentFirst)
                action(this, child);
            child.Traversal(action);
            if (!parentFirst)
                action(this, subNodes[i]);
        }
        return this;
    }

    /// <summary>The matching nodes, this one included; a <paramref name="depth"/> above 0 is how many levels are looked at.</summary>
    public Seq<KML> GetAllPosterity(Predicate<KML>? predicate, int depth = 0)
    {
        var found = new Seq<KML>();
        DoKML((node, at) =>
        {
            if ((depth == 0 || at < depth) && predicate?.Invoke(node) == true)
                found.Add(node);
        });
        return found;
    }

    public Seq<KML> GetAllPosterityByType(string? type, int depth = 0) => GetAllPosterity(node => node.type == type, depth);

    public Seq<KML> GetAllPosterityByName(string? name, int depth = 0) => GetAllPosterity(node => node.name == name, depth);

    public Seq<KML> GetAllPosterityByTypeAndName(string? type, string? name, int depth = 0) =>
        GetAllPosterity(node => node.type == type && node.name == name, depth);
}
