/*
 * Covers Seq, the general list type: a table of operations with their expected lists, then tests
 * for missing elements, queue and stack use, random picks, comparison, text, folding, sorting,
 * grouping and removal during a walk. Several expectations fix details that callers could come to
 * depend on, such as which of several equal elements is taken and what an empty list answers.
 * Changing such a detail in Seq shows here first.
 */
using System.Collections;
using Brenn.Basic;
using Xunit;

namespace Tests;

public class SeqTests
{
    /// <summary>
    /// Relies on the conversion from an array to Seq; without arguments it gives an empty list.
    /// </summary>
    private static Seq<int> Of(params int[] items) => items;

    /// <summary>
    /// Xor toggles membership: 1, 2, 1 in turn adds 1, adds 2 and takes 1 out, leaving 2.
    /// Subtracting a list drops all equal elements, subtracting one element just its first
    /// occurrence, and Replace likewise changes the first match. Scroll(4) on three elements moves
    /// by 4 % 3 = 1. MergeWith stops at the shorter list, while MergeWithX keeps the remaining 3.
    /// MergeBy sums per class: 1 + 3 and 2 + 4. Partition(-2) of five elements gives rows ending in
    /// 2 and 4, without the leftover 5.
    /// </summary>
    public static TheoryData<Seq<int>, int[]> Results => new()
    {
        { Of(1, 2, 3).Left(2), [1, 2] },
        { Of(1, 2, 3).Right(2), [2, 3] },
        { Of(1, 2, 3).Right(9), [1, 2, 3] },
        { Of(1, 2, 3).Sub(1, int.MaxValue), [2, 3] },
        { Of(1, 2, 3).Sub(5, 1), [] },
        { Of().Xor([1, 2, 1]), [2] },
        { Of(1, 2, 1).Xor(1), [2, 1] },
        { Of().Append([1, 2, 1]), [1, 2] },
        { Of(1, 2, 1, 3) - [1], [2, 3] },
        { Of(1, 2, 1, 3) - 1, [2, 1, 3] },
        { Of(1, 2) + [1], [1, 2, 1] },
        { Of(1, 2, 3).Scroll(4), [2, 3, 1] },
        { Of(1, 2, 1, 3, 2).Unique, [1, 2, 3] },
        { Of(1, 2, 3).Distinct(x => x % 2), [1, 0] },
        { Of(1, 2, 3, 2).Replace(2, 9), [1, 9, 3, 2] },
        { Of(1, 2, 3).Replace(4, 3), [1, 2, 3] },
        { Of(1, 2, 3).MergeWith((x, y) => x + y, Of(10, 20)), [11, 22] },
        { Of(1, 2).MergeWith<int>((x, y) => x - y, Of(10, 20, 30)), [-9, -18] },
        { Of(1, 2).MergeWith((x, y) => x + y.Length, new Seq<string>(["ab"])), [3] },
        { Of(1, 2, 3).MergeWithX((x, y) => x + y, Of(10, 20)), [11, 22, 3] },
        { Of(1, 2, 3, 4).MergeBy(x => x % 2, (x, y) => x + y), [4, 6] },
        { Of(1, 2, 3, 4, 5).Partition(-2).Map(row => row.Last), [2, 4] },
        { Of(1, 2, 3, 2).RemoveX([2]), [1, 3] },
        { Of(3, 1, 2).SortBy((x, y) => y - x), [3, 2, 1] },
        { Of(3, 1, 2).SortBy(x => x), [1, 2, 3] },
    };

    /// <summary>
    /// With discovery enumeration off, the rows are built when the test runs and need not be
    /// serializable.
    /// </summary>
    [Theory, MemberData(nameof(Results), DisableDiscoveryEnumeration = true)]
    public void Verbs_give_these_lists(Seq<int> result, int[] expected) => Assert.Equal(expected, result);

    [Fact]
    public void Missing_elements_answer_the_default_or_fail()
    {
        var one = Of(7);
        Assert.Equal([7, 0, 7, 0], [one.FirstOrDefault, one.SecondOrDefault, one.LastOrDefault, one.GetIfExist(-1, 0)]);
        Assert.Throws<ArgumentOutOfRangeException>(() => one.Second);
        Assert.False(one.TryGet(1, out _));
        var error = Assert.Throws<ArgumentOutOfRangeException>(() => Of().Rand);
        // The text arrives as ParamName because the one-string constructor of this exception takes
        // a parameter name.
        Assert.Equal("Rand Method Cannot Apply To Seq(0) .", error.ParamName);
        Assert.Equal(5, Of().RandItem(5));
        Assert.True(double.IsNaN(Of().Frequency(x => true)));
    }

    [Fact]
    public void Queue_leaves_in_order_and_stack_in_reverse()
    {
        var queue = new Seq<string>();
        var stack = new Seq<string>();
        foreach (var item in new[] { "a", "b", "c" })
        {
            queue.QueuePush(item);
            stack.StackPush(item);
        }
        // The fourth pop meets an empty queue and answers null.
        Assert.Equal(["a", "b", "c", null], [queue.QueuePop(), queue.QueuePop(), queue.QueuePop(), queue.QueuePop()]);
        Assert.Equal("c", stack.StackPop());
    }

    [Fact]
    public void Random_picks_take_every_place_once()
    {
        var source = Of(1, 2, 3, 4, 5);
        // Asking for ten of five gives all five, in random order, hence the sort before comparing.
        Assert.Equal(source, source.RandItems(10).SortBy(x => x));
        Assert.Equal(2, source.RandItems(2).Unique.Count);
        Assert.Equal([1, 2, 3, 4, 5], source);
    }

    [Fact]
    public void Ordering_and_equality_are_two_things()
    {
        Assert.True(Of(1, 5).ContainsInt(5));
        Assert.False(new Seq<byte>().ContainsInt(5));
        // Comparing a byte with a boxed int throws; the empty list above has nothing to compare
        // and answers false.
        Assert.Throws<ArgumentException>(() => new Seq<byte>([5]).ContainsInt(5));
        Assert.Throws<NullReferenceException>(() => new Seq<object>([new()]).Has(new()));
        // CompareTo treats NaN as equal to itself, though the == operator does not.
        Assert.True(new Seq<float>([float.NaN]).Has(float.NaN));

        // Lists of different length compare by count, here 5 - 2 = 3; with equal counts the
        // elements decide, 2 against 5 in the next line.
        Assert.Equal(3, Of(1, 2, 3, 4, 5).CompareTo(new List<int> { 1, 2 }));
        Assert.True(Of(1, 2, 3).CompareTo(Of(1, 5, 3)) < 0);
        Assert.Equal(0, Of(1, 2).CompareTo(Of(1, 2)));
        Assert.Equal(-1, Of(1).CompareTo("1"));
    }

    [Fact]
    public void Text_names_type_count_and_elements()
    {
        Assert.Equal("Seq<Int32>(2): 3 7", Of(3, 7).ToString());
        Assert.Equal("Seq<String>(2): a null", new Seq<string?>(["a", null]).ToString());
        Assert.Equal("Seq<Single>(2): 0.1234568 1E+07", new Seq<float>([0.12345678f, 1e7f]).ToString());
    }

    [Fact]
    public void Folds_and_searches()
    {
        Assert.Equal("0123", Of(1, 2, 3).Reduce((text, x) => text + x, "0"));
        // A single element without a start value is returned as it is, without calling the
        // function.
        Assert.Equal(7, Of(7).Reduce((x, y) => 0));
        Assert.Equal("Seq: Cannot apply reduce to a empty array without initValue",
            Assert.Throws<Exception>(() => Of().Reduce((x, y) => 0)).Message);
        Assert.Equal(1, Of(1, 2, 4).LastMatch(x => x % 2 == 1, 9));
        Assert.Equal("none", Of(2).FirstMatch(x => x > 2, x => "found", "none"));

        var words = new Seq<string>(["a", "bb", "cc"]);
        // "bb" and "cc" tie at length 2, and the later one wins.
        Assert.Equal("cc", words.GetMaxBy((x, y) => x.Length - y.Length));
    }

    // The order of equal elements is the one that this very quicksort leaves.
    [Fact]
    public void Sort_leaves_equal_elements_in_its_own_order()
    {
        var words = new Seq<string>(["b1", "a1", "b2", "a2", "b3", "a3"]);
        // Sorting looks at the letter alone; the digits make visible where equal elements end up.
        // A stable sort would give a1, a2, a3.
        Assert.Equal(["a2", "a1", "a3", "b3", "b1", "b2"], words.SortBy(word => word[0]));
    }

    [Fact]
    public void Classes_come_in_order_of_their_first_elements()
    {
        var classes = Of(1, 2, 3, 4).Classify(x => x % 2, hashCodeKey: false);
        Assert.Equal(["1", "0"], classes.KeySeq);
        Assert.Equal([1, 3], classes["1"]);

        // These two have one hash code, and are still two classes.
        Seq<long> longs = new([1, 4294967296, 1]);
        // The hash code of a long is the XOR of its two halves, so 4294967296, which is 2^32,
        // hashes to 1 just like 1. The two ones add up to 2 and the large number stays separate.
        Assert.Equal([2, 4294967296], longs.MergeBy(x => x, (x, y) => x + y));
    }

    [Fact]
    public void Marked_elements_go_after_the_walk()
    {
        var list = Of(5, 6, 5, 7);
        var index = 0;
        var seen = new List<int>();
        list.DoSeq(item =>
        {
            seen.Add(item);
            if (index++ == 0)
            {
                // Marking position 0 takes effect after the walk, so the 5 at position 2 is still
                // seen, as is the 8 added meanwhile. Afterwards both 5s are gone.
                list.DoSeqRemover_Reg(0);
                list.Add(8);
            }
        });
        Assert.Equal([5, 6, 5, 7, 8], seen);
        Assert.Equal([6, 7, 8], list);

        // Marks made through the overload with an index wait until DoSeqRemover_Excute is called.
        list.DoSeq((item, i) => list.DoSeqRemover_Reg(i));
        Assert.Equal(3, list.Count);
        list.DoSeqRemover_Excute();
        Assert.Empty((IEnumerable)list);
    }
}
