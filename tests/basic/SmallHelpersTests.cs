/*
 * Checks small helpers that share nothing with each other: text replacement and conversion, a bit
 * packer, coroutines and random numbers.
 */
using System.Collections;
using Brenn.Basic;
using Xunit;

namespace Tests;

public class SmallHelpersTests
{
    /// <summary>
    /// At each place the first entry that fits wins, so "a" listed before "ab" turns "ab" into
    /// "1b". An empty search text is skipped, a null replacement deletes, and "b" stays because the
    /// third search text has no replacement.
    /// </summary>
    [Theory]
    [InlineData("aab", new[] { "ab", "a" }, new[] { "1", "2" }, "21")]
    [InlineData("ab", new[] { "a", "ab" }, new[] { "1", "2" }, "1b")]
    [InlineData("aba", new[] { "", "a", "b" }, new[] { "x", null }, "b")]
    public void BatchReplace_goes_once_over_the_text(string text, string[] from, string?[] to, string expected) =>
        Assert.Equal(expected, text.BatchReplace(from, to));

    [Fact]
    public void Texts_convert_or_give_the_default()
    {
        Assert.Equal((42, 7, 7), (" 42 ".TryConvertToInt(7), "4x2".TryConvertToInt(7), "".TryConvertToInt(7)));
        Assert.Equal(DayOfWeek.Friday, "Friday".TryConvertToEnum(DayOfWeek.Monday));
        // Names are compared with their case, and a type that is no enum, as in the next line,
        // gives the default.
        Assert.Equal(DayOfWeek.Monday, "friday".TryConvertToEnum(DayOfWeek.Monday));
        Assert.Equal(7, "5".TryConvertToEnum(7));
    }

    [Fact]
    public void Bits_are_packed_from_the_lowest_up()
    {
        var bits = new ByteArrayAccessor { Val = [] };
        bits.Write(5, 3).Write(6, 3);
        // 5 is 101 and goes into the lowest three bits, 6 is 110 and goes above it: 110101 is
        // 0x35.
        Assert.Equal([0x35], bits.Val);
        bits.WriteShort(-2).WriteInt(int.MinValue);

        bits.SetReadPositionToHead();
        // The short comes back without its sign, so -2 is read as 65536 - 2.
        Assert.Equal((5, 6, 65534, int.MinValue),
            (bits.ReadNext(3), bits.ReadNext(3), bits.ReadNextShort(), bits.ReadNextInt()));
        // 3 + 3 + 16 + 32 = 54 bits take up 7 bytes, or 56 bits, so two are still unread.
        Assert.False(bits.AtTheEnd);
        Assert.Equal((7, 0), (bits.Val.Count, bits.SetBit0(0).GetBit(0)));
    }

    [Fact]
    public void Procedure_waits_for_the_one_it_yields()
    {
        // Stands in for the program's main loop: the coroutine adds its tick here and removes it
        // when it is done, which ends the loop below.
        var host = new List<_D_Void>();
        _D_InnerT<_D_Void> add = host.Add;
        _D_InnerT<_D_Void> remove = tick => host.Remove(tick);
        Coroutine.AddTick += add;
        Coroutine.RemTick += remove;

        Coroutine.Do(Outer());
        var values = new List<object?>();
        while (host.Count > 0)
        {
            host[0]();
            values.Add(Coroutine.latest_ret);
        }
        // The 2 from Inner comes before Outer's 3, and each value is still the latest one after a
        // second tick.
        Assert.Equal([1, 1, 2, 2, 3, 3], values);

        // The events are static, so handlers left here would go on receiving the ticks of later
        // coroutines.
        Coroutine.AddTick -= add;
        Coroutine.RemTick -= remove;

        static IEnumerator Outer()
        {
            yield return 1;
            yield return Inner();
            yield return 3;
        }

        static IEnumerator Inner()
        {
            yield return 2;
        }
    }

    [Fact]
    public void Random_range_leaves_out_its_end()
    {
        Assert.Equal(3, Brenn.Basic.Random.Range(3, 3));
        // With 200 draws both values all but certainly turn up, and a 2 would show that the end is
        // included.
        Assert.Equal([0, 1], Seq<int>.Parse(200, _ => Brenn.Basic.Random.Range(0, 2)).Unique.SortBy(x => x));
        Assert.Equal((0, 10), (Brenn.Basic.Random.Binomial(10, 0), Brenn.Basic.Random.Binomial(10, 1)));
    }
}
