/*
 * Pins down how the integer-keyed Hash and Set overwrite, remove and print entries. Both tests use
 * 1012 and 5 as keys that land in one bucket, so an entry must be found by its key and not by its
 * bucket alone. The text lists 1012 before 5 because it was inserted first, and overwriting 5 does
 * not move it.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class HashTests
{
    [Fact]
    public void Keys_share_buckets()
    {
        var hash = new Hash<string> { [1012] = "late", [5] = "x", [3] = "c" };
        hash[5] = "early";
        Assert.Equal(3, hash.Count);
        Assert.Equal("Brenn.Basic.Hash`1[System.String] c,late,early,", hash.ToString());

        hash.Remove(3);
        hash.Remove(3);
        Assert.Equal(2, hash.Count);
        Assert.False(hash.TryGetValue(3, out _));
        Assert.Equal([3, 5], hash.GetKeys());
        Assert.Throws<IndexOutOfRangeException>(() => hash[-5] = "");

        hash.RemoveAll();
        Assert.Equal("none", hash.GetVal(5, "none"));
    }

    [Fact]
    public void A_set_holds_each_key_once()
    {
        var set = new Set();
        foreach (var key in new[] { 1012, 5, 3, 5, 4 })
            set.Add(key);
        set.Remove(4);
        Assert.Equal((3, "Brenn.Basic.Set 3,1012,5,"), (set.Count, set.ToString()));
    }
}
