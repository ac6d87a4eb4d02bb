/*
 * Keeps list items for reuse, in one stack per template name. Take hands out a spare or a new
 * copy, and Return puts one back still active. SwitchOffSpares has to follow a round of both, to
 * deactivate what was not taken again.
 */
namespace Vexa.UI;

/// <summary>The spare items of a long list, by template.</summary>
internal sealed class ItemPool<TItem>(Action<TItem> resized) where TItem : RecycledItem
{
    private readonly Dictionary<string, Stack<TItem>> spare = [];
    private readonly List<TItem> justReturned = [];

    public TItem Take(SceneObject template, Transform parent)
    {
        if (!spare.TryGetValue(template.Name, out var items))
            spare[template.Name] = items = [];
        TItem? item = null;
        // Scripts may have destroyed some.
        while (!item && items.Count > 0)
            item = items.Pop();
        if (!item)
            item = Make(template, parent);
        item.SceneObject.SetActive(true);
        return item;
    }

    /// <summary>The item stays switched on for now, since it is mostly taken again at once.</summary>
    public void Return(TItem? item)
    {
        if (!item)
            return;
        (item.Index, item.IsNew) = (-1, false);
        // Take has made this stack, so only items that came from this pool may be returned.
        spare[item.Template].Push(item);
        justReturned.Add(item);
    }

    public void SwitchOffSpares()
    {
        foreach (var item in justReturned)
        {
            // Return set the index to -1; an item taken again must have its new index by now, or
            // it is switched off while in use.
            if (item && item.Index < 0)
                item.SceneObject.SetActive(false);
        }
        justReturned.Clear();
    }

    private TItem Make(SceneObject template, Transform parent)
    {
        var copy = EngineObject.Instantiate(template, parent);
        var item = copy.GetComponent<TItem>() ?? copy.AddComponent<TItem>();
        item.Template = template.Name;
        item.Resized = () => resized(item);
        return item;
    }
}
