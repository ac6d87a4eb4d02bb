/*
 * Checks the pool of reusable ids, the bit layout of generated ids, the retry loop and the bounds
 * of the random helpers.
 */
using XCommon;
using Xunit;

namespace Tests;

public class IdTests
{
    [Fact]
    public void A_pool_lends_the_lowest_free_id()
    {
        var pool = new IDPoolGenerater(1000);
        Assert.Equal([1000u, 1001u, 1002u], [pool.IDGenerator(), pool.IDGenerator(), pool.IDGenerator()]);

        // Only 1001 was lent; the other two are ignored. It is lent again before the pool goes on
        // to 1003.
        pool.IDBack(1001);
        pool.IDBack(999);
        pool.IDBack(65535);
        Assert.Equal(1001u, pool.IDGenerator());
        Assert.Equal(1003u, pool.IDGenerator());
    }

    [Fact]
    public void A_pool_never_lends_65535()
    {
        var pool = new IDPoolGenerater(65534);
        Assert.Equal(65534u, pool.IDGenerator());
        Assert.ThrowsAny<Exception>(() => pool.IDGenerator());
    }

    /// <summary>
    /// The region fills the low eight bits: 5 * 256 + 3 = 1283, and 260 is cut to 4.
    /// </summary>
    [Fact]
    public void A_player_uid_holds_number_and_region()
    {
        Assert.Equal(1283ul, IDGenerater.GeneratePlayerUID(5, 3));
        Assert.Equal(5u, IDGenerater.GetValue(1283));
        Assert.Equal(3, IDGenerater.GetRegionID(1283));
        Assert.Equal(4, IDGenerater.GetRegionID(IDGenerater.GeneratePlayerUID(5, 260)));
    }

    /// <summary>
    /// From the top: 8 bits of type, 32 of seconds, 24 of counter.
    /// </summary>
    [Fact]
    public void A_generated_id_holds_type_second_and_counter()
    {
        var first = IDGenerater.GenerateID(200);
        var second = IDGenerater.GenerateID(200);
        Assert.Equal(200ul, first >> 56);
        Assert.InRange((long)(first >> 24 & uint.MaxValue), TimeHelper.NowSeconds() - 5, TimeHelper.NowSeconds());
        Assert.Equal((first & 0xFFFFFF) + 1, second & 0xFFFFFF);
    }

    /// <summary>
    /// The eleventh id is returned although it was refused. The second call goes on from 12 and
    /// stops at 13.
    /// </summary>
    [Fact]
    public void CheckUID_gives_up_after_eleven_tries()
    {
        var tries = 0ul;
        Assert.Equal(11ul, IDGenerater.CheckUID(() => ++tries, _ => false));
        Assert.Equal(13ul, IDGenerater.CheckUID(() => ++tries, uid => uid == 13));
    }

    [Fact]
    public void RandomRange_alone_reaches_its_upper_bound()
    {
        // With 200 draws, a value that can occur is practically certain to turn up.
        static IEnumerable<int> Drawn(Func<int> draw) => Enumerable.Range(0, 200).Select(_ => draw()).Distinct().Order();
        Assert.Equal([3, 4], Drawn(() => RandomHelper.Random(3, 5)));
        Assert.Equal([3, 4, 5], Drawn(() => RandomHelper.RandomRange(3, 5)));
    }
}
