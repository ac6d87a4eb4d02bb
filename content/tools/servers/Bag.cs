using Orlith;

namespace Servers;

/// <summary>What the player owns.</summary>
internal sealed class Bag(ItemsData owned)
{
    public bool Has(IEnumerable<KeyValuePair<uint, long>> items) =>
        items.All(item => item.Value > 0 && owned.ItemsMap.TryGetValue(item.Key, out var stack) && stack.Num >= item.Value);

    /// <summary>Adds or takes some, and notes the whole stack in <paramref name="changed"/> for the answer.</summary>
    public void Change(uint item, long number, ItemsData changed)
    {
        if (!owned.ItemsMap.TryGetValue(item, out var stack))
            owned.ItemsMap[item] = stack = new() { CfgId = item };
        stack.Num += number;
        changed.ItemsMap[item] = stack;
    }
}
