/*
 * Measures named stretches of time: Start stamps an item, End turns the stamp into a cost, and
 * both find the item by name or add it. Callers share one list through Ins, and timing a name
 * again replaces its cost.
 */
using Brenn.Basic;

namespace XKit;

/// <summary>Named times of the way into the game.</summary>
public class ProfilerMgr
{
    public static ProfilerMgr Ins { get; } = new();

    public Seq<ProfilerItem> items = [];

    public ProfilerItem GetOrCreateProfilerItem(string name)
    {
        foreach (var item in items)
        {
            if (item.name == name)
                return item;
        }
        var added = new ProfilerItem(name);
        items.Add(added);
        return added;
    }

    public ProfilerItem Start(string name)
    {
        var item = GetOrCreateProfilerItem(name);
        item.startAtMilliSec = TimeUtil.NowMilliSecond;
        return item;
    }

    public ProfilerItem End(string name)
    {
        var item = GetOrCreateProfilerItem(name);
        item.costMilliSec = TimeUtil.NowMilliSecond - item.startAtMilliSec;
        // Each End needs its own Start: with the stamp at 0, the cost would be the whole clock
        // value.
        item.startAtMilliSec = 0;
        return item;
    }

    /// <summary>The costliest first.</summary>
    public void Sort() => items.SortByX(static (a, b) => (int)b.costMilliSec - (int)a.costMilliSec);
}
