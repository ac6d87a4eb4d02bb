/*
 * Checks Map through its callbacks, its optional record of key order and its bulk operations.
 * Observed wires each event to the shared reports list, so a test performs changes and then
 * compares the whole log, order included. Tests that care about one step clear the log after the
 * setup.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class MapTests
{
    private readonly List<string> reports = [];

    private Map<string, int> Observed(bool cacheKeySeq = false)
    {
        var map = new Map<string, int>(cacheKeySeq);
        map.OnChange += key => reports.Add($"change {key}");
        map.OnAdd += (key, value) => reports.Add($"add {key} {value}");
        map.OnSet += (key, value) => reports.Add($"set {key} {value}");
        map.OnDel += key => reports.Add($"del {key}");
        map.OnClear += () => reports.Add("clear");
        return map;
    }

    [Fact]
    public void Every_change_is_reported_after_it_was_made()
    {
        var map = Observed();
        // Handlers run in the order of subscription, so "now" follows "change"; its count of 1
        // shows that the entry is already stored when OnChange runs.
        map.OnChange += key => reports.Add($"now {map.Count}");
        map["a"] = 1;
        map["a"] = 2;
        map.SafeRemove("b");
        map.Remove("b");
        // The stored 2 and the added 3 give 5, and this one call raises OnChange both before and
        // after OnSet.
        map.AppendValue("a", 3, (current, added) => current + added);
        map.Clear();
        Assert.Equal(
        [
            "change a", "now 1", "add a 1",
            "change a", "now 1", "set a 2",
            "change b", "now 1", "del b",
            "change a", "now 1", "set a 5", "change a", "now 1",
            "clear",
        ], reports);
    }

    [Fact]
    public void Failed_add_changes_and_reports_nothing()
    {
        var map = Observed(cacheKeySeq: true);
        map.Add("a", 1);
        reports.Clear();
        Assert.Throws<ArgumentException>(() => map.Add("a", 2));
        Assert.Equal(1, map["a"]);
        // A refused key must not be appended to the kept order a second time.
        Assert.Equal(["a"], map.KeySeq);
        Assert.Empty(reports);
    }

    [Fact]
    public void Kept_key_order_is_that_of_arrival()
    {
        var map = new Map<string, int>(new Dictionary<string, int> { ["c"] = 1, ["a"] = 2 }, cacheKeySeq: true);
        map.Add("b", 3);
        map.Remove("a");
        map.Add("a", 4);
        Assert.Equal(["c", "b", "a"], map.KeySeq);
        Assert.Equal("[[\"Map\"], {\"c\" : \"1\"}, {\"b\" : \"3\"}, {\"a\" : \"4\"}]", map.ToString());

        var walked = new List<string>();
        // The walk goes by index over the live key order. Removing c at index 0 turns c, b, a into
        // b, a, and d joins the end, so index 1 is a, index 2 is d, and b is passed over.
        map.ForEachPairs((key, value) =>
        {
            walked.Add(key);
            if (key == "c")
            {
                map.Remove("c");
                map.Add("d", 5);
            }
        });
        Assert.Equal(["c", "a", "d"], walked);
    }

    [Fact]
    public void RemoveAll_takes_matching_pairs_one_by_one()
    {
        var map = Observed(cacheKeySeq: true);
        map.Add("a", 1);
        map.Add("b", 2);
        map.Add("c", 3);
        reports.Clear();
        // Only a and c match; the null predicate then removes nothing and b stays.
        map.RemoveAll((key, value) => value != 2).RemoveAll(null);
        Assert.Equal(["change a", "del a", "change c", "del c"], reports);
        Assert.Equal(["b"], map.KeySeq);
    }

    [Fact]
    public void Defaults_and_appended_values()
    {
        var map = new Map<string, Seq<int>?>();
        Assert.Null(map.GetIfExist("a", null));
        Assert.Null(map.Ensure("a"));
        for (var i = 0; i < 3; i++)
            map.AppendValue("b", i, [], (list, item) => list!.Add(item));
        Assert.Equal([0, 1, 2], map["b"]!);

        // The clone has entries of its own: removing a from it leaves the null value of a in the
        // map.
        var clone = map.Clone;
        clone.Remove("a");
        Assert.True(map.HasAny((key, value) => value == null));
        Assert.True(clone.HasNone((key, value) => value == null));
    }
}
