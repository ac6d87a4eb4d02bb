/*
 * Tests three maps that can be searched from both sides: BiMap and DoubleMap pair one key with one
 * value, while OTMMap gives a key several values but each value one key. The tests watch that both
 * directions stay in step when an addition is refused, a pair is replaced or an entry is removed.
 */
using Brenn.Basic;
using XCommon;
using Xunit;

namespace Tests;

public class TwoWayMapTests
{
    [Fact]
    public void BiMap_refuses_a_second_pair_with_the_same_side()
    {
        var map = new BiMap<int, string> { { 1, "a" } };
        Assert.Equal("BiMap Add Error : the value a is already exist. ",
            Assert.Throws<BIMapException>(() => map.Add(2, "a")).Message);
        Assert.Equal("BiMap Add Error : the key 1 is already exist. ",
            Assert.Throws<BIMapException>(() => map.Add(1, "b")).Message);
        // Neither refused pair may leave a trace, in either direction.
        Assert.Single(map);
        Assert.False(map.ContainsValue("b"));
    }

    [Fact]
    public void BiMap_Set_replaces_both_pairs_it_touches()
    {
        var map = new BiMap<int, string> { { 1, "a" }, { 2, "b" } };
        Assert.Throws<ArgumentNullException>(() => map.Set(1, null!));
        // Key 1 held "a" and value "b" belonged to 2, so both old pairs go and one remains.
        // Repeating the call changes nothing.
        map.Set(1, "b").Set(1, "b");
        Assert.Equal([new(1, "b")], map);
        Assert.False(map.TryGetKey("a", out _));
        Assert.Equal(1, map.GetKey("b"));

        // The pair is removed by its key, although its value is not the stored one.
        Assert.True(map.Remove(new KeyValuePair<int, string>(1, "z")));
        Assert.False(map.ContainsValue("b"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OTMMap_drops_a_key_with_its_last_value(bool cached)
    {
        var map = new OTMMap<string, int>(cached);
        map.Add("k", 1);
        map.Add("k", 2);
        map.Add("j", 3);
        Assert.Throws<OTMMapException>(() => map.Add("j", 1));

        // Setting a value that the key already has moves it to the end: 1, 2 becomes 2, 1.
        map.Set("k", 1);
        Assert.Equal([2, 1], map.GetValue("k"));
        // The value 3 moves from j to k; j has no values left and disappears.
        map.Set("k", 3);
        Assert.False(map.ContainsKey("j"));
        Assert.Equal([1, 2, 3], map.ValueSeq);

        map.RemoveByValue(value => value != 2);
        Assert.Equal([2], map.GetValue("k"));
        Assert.Equal([2], map.ValueSeq);
        map.Add("j", 4);
        map.Add("j", 5);
        // The numbers in brackets are the keys and the values: two keys, three values.
        Assert.Equal("OTMMap(2,3):k:Seq<Int32>(1): 2j:Seq<Int32>(2): 4 5", map.ToString());
        Assert.True(map.RemoveByKey("j"));
        Assert.True(map.RemoveByValue(2));
        Assert.Equal((0, 0), (map.KeyCount, map.ValueCount));
    }

    [Fact]
    public void DoubleMap_answers_for_null_and_refuses_to_store_it()
    {
        var map = new DoubleMap<string, string>();
        map.Add("k", "v");
        Assert.Throws<ArgumentException>(() => map.Add("k", "w"));
        Assert.Throws<ArgumentException>(() => map.Add("j", "v"));
        Assert.Throws<ArgumentException>(() => map.Add(null, "w"));
        // A lookup with null answers null, while Add throws for it.
        Assert.Null(map.GetValueByKey(null));
        Assert.Equal("k", map.GetKeyByValue("v"));

        map.RemoveByValue("v");
        Assert.False(map.ContainsKey("k"));
    }
}
