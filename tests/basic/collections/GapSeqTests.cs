/*
 * Checks GapSeq, a list whose integer keys stay fixed while freed slots are used again, by
 * comparing its keys, contents and a log of its callbacks. xUnit builds a new instance for each
 * test, so both the list and the log start empty.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class GapSeqTests
{
    private readonly GapSeq<string> slots = [];
    private readonly List<string> events = [];

    public GapSeqTests()
    {
        slots.OnAdd += (key, item) => events.Add($"+{key}{item}");
        slots.OnDel += (key, item) => events.Add($"-{key}{item}");
        slots.OnClear += () => events.Add("clear");
    }

    [Fact]
    public void A_gap_is_filled_again()
    {
        Assert.Equal([0, 1, 2], new[] { slots.Add("a"), slots.Add("b"), slots.Add("c") });
        Assert.True(slots.RemoveByInd(1));
        Assert.False(slots.RemoveByInd(1));
        Assert.Equal(1, slots.Add("d"));

        // "d" took key 1 after key 2 was in use, so UsedKeys and ToString end with it, while
        // enumeration goes by slot.
        Assert.Equal([0, 2, 1], slots.UsedKeys);
        Assert.Equal(["a", "d", "c"], slots);
        Assert.Equal("GapSeq<String>(3): a c d", slots.ToString());
        Assert.Equal("+0a +1b +2c -1b +1d", string.Join(' ', events));
    }

    [Fact]
    public void A_far_key_leaves_free_slots_before_it()
    {
        slots[5] = "x";
        slots[5] = "y";
        Assert.Equal((1, 6, 0), (slots.Count, slots.Raw.Count, slots.FreeRow));

        slots[5] = null;
        // Writing null past the end does not grow Raw.
        slots[9] = null;
        Assert.Equal((0, 6), (slots.Count, slots.Raw.Count));
        slots.Clear();
        Assert.Equal("+5x -5x +5y -5y clear", string.Join(' ', events));
        Assert.Throws<ArgumentOutOfRangeException>(() => slots[-1] = "z");
    }
}
