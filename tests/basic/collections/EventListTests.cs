/*
 * Checks that EventList reports its changes through OnChange, with the right type, index and
 * object, and only after the list has changed. The constructor subscribes a handler that turns
 * each event into a line of text. Each test case starts from a, x, b and compares the lines with
 * those expected.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class EventListTests
{
    private readonly List<string> reports = [];
    private readonly EventList<string> list = new(["a", "x", "b"]);

    public EventListTests()
    {
        list.OnChange += (type, index, obj) =>
        {
            // The list is read while the event is being raised, so the part after "in" proves that
            // the change was already made.
            var text = obj is IEnumerable<string> items ? string.Join("", items) : $"{obj}";
            reports.Add($"{type} {index} {text} in {string.Join("", list)}");
        };
    }

    /// <summary>
    /// An index of -1 means that no single place is reported. Exclude gives the number of removed
    /// items as its index: 1 for b, as y isn't there, and 2 when all but b go. Replace adds the new
    /// item if the old one is missing, but not if the new one is already there. Xor takes its items
    /// one by one, so "a" is removed and then added again at the end. Append adds only what is
    /// absent, yet reports all it was given.
    /// </summary>
    public static TheoryData<Action<EventList<string>>, string[]> Changes => new()
    {
        { l => l[1] = "y", ["Alter 1 y in ayb"] },
        { l => l.Insert(0, "y"), ["Add 0 y in yaxb"] },
        { l => l.Add("y"), ["Add 3 y in axby"] },
        { l => l.Add(["y", "y"]), ["AddRange 3 yy in axbyy"] },
        { l => l.Add([]), ["AddRange 3  in axb"] },
        { l => l.ReplaceWhole(["y", "z"]), ["ReplaceWhole 2 yz in yz"] },
        { l => l.Clear(), ["Remove -1  in "] },
        { l => l.Remove("b"), ["Remove 2 b in ax"] },
        { l => l.Remove("y"), [] },
        { l => l.Remove(item => item == "y"), ["Remove -1 0 in axb"] },
        { l => l.RemoveAt(0), ["Remove 0 a in xb"] },
        { l => l.Exclude(["b", "y"], true), ["Exclude 1 by in ax"] },
        { l => l.Exclude(["b", "y"], false), ["Exclude 2 ax in b"] },
        { l => l.Replace("x", "y"), ["Replace -1 y in ayb"] },
        { l => l.Replace("y", "z"), ["Add 3 z in axbz", "Add -1 z in axbz"] },
        { l => l.Replace("y", "a"), ["Add -1 a in axb"] },
        { l => l.Xor("a"), ["Xor -1 a in xb"] },
        { l => l.Xor(["a", "y", "a"]), ["Xor -1 aya in xbya"] },
        { l => l.Append("a"), [] },
        { l => l.Append(["y", "y", "a"]), ["Add -1 yya in axby"] },
        { l => l.Append(["a", "b"]), [] },
        { l => l.Sort(string.CompareOrdinal), ["Sort -1  in abx"] },
        { l => l.Sort(item => item), ["Sort -1  in abx", "Sort -1  in abx"] },
        {
            l => l.MergeWith((item, other) => item + other, new Seq<string>(["1", "2"])),
            ["Alter 0 a1 in a1xb", "Alter 1 x2 in a1x2b", "Alter -1 a1x2b in a1x2b"]
        },
    };

    /// <summary>
    /// Delegates can't be serialized for test discovery, so the cases are enumerated only when the
    /// test runs.
    /// </summary>
    [Theory, MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void Reports_each_change_once_it_is_made(Action<EventList<string>> change, string[] expected)
    {
        change(list);
        Assert.Equal(expected, reports);
    }

    [Fact]
    public void Replaces_itself_by_a_part_of_itself()
    {
        // Where is lazy and reads the list itself, so the new items must be collected before the
        // old ones are cleared.
        list.ReplaceWhole(list.Where(item => item != "x"));
        Assert.Equal(["a", "b"], list);
    }

    [Fact]
    public void Failed_change_reports_nothing()
    {
        Assert.Equal("RemoveAt : Index 3is out of range .", Assert.Throws<Exception>(() => list.RemoveAt(3)).Message);
        Assert.Throws<ArgumentOutOfRangeException>(() => list.Insert(5, "y"));
        // Both calls throw before the event is raised, so listeners hear of no change that didn't
        // happen.
        Assert.Empty(reports);
        Assert.Equal("Seq(3):\na\nx\nb", list.ToString());
    }
}
