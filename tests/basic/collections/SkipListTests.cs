/*
 * Checks SkipList, which orders members by score and then by key and answers their ranks. The main
 * test applies random changes to the list and to a sorted dictionary, then compares ranks, lookups
 * by rank and the backward links with that model. The others cover a key held under two scores and
 * members that are absent.
 */
using XCommon;
using Xunit;

namespace Tests;

public class SkipListTests
{
    [Fact]
    public void Ranks_follow_score_and_key_through_all_changes()
    {
        var random = new System.Random(1);
        var list = new SkipList();
        // Ordinal key order combined with the stable OrderBy below gives the order that the list
        // must keep: by score, with ties by key.
        var scores = new SortedDictionary<string, double>(StringComparer.Ordinal);
        for (var round = 0; round < 3000; round++)
        {
            // At most 60 * 3 = 180 keys exist, so 3000 rounds often meet a key that is present and
            // reach the update and removal branches.
            var key = $"{(char)('A' + random.Next(60))}{random.Next(3)}";
            var score = random.Next(20);
            if (!scores.TryGetValue(key, out var old))
                list.Add(key, scores[key] = score);
            else if (random.Next(3) > 0)
                list.UpdateValue(key, old, scores[key] = score);
            else
                Assert.True(list.Remove(key, old) && scores.Remove(key));
        }

        var order = scores.OrderBy(member => member.Value).ToArray();
        Assert.Equal((ulong)order.Length, list.Length);
        for (var i = 0; i < order.Length; i++)
        {
            // Ranks start at 1, and GetRank answers 0 for an absent member.
            Assert.Equal((ulong)i + 1, list.GetRank(order[i].Key, order[i].Value));
            Assert.Equal(order[i].Key, list.GetKeyByRank((ulong)i + 1));
        }

        var backwards = new List<string>();
        for (var node = list.Tail; node != null; node = node.Backward)
            backwards.Add(node.Key);
        Assert.Equal(order.Select(member => member.Key).Reverse(), backwards);

        foreach (var (key, score) in order)
            list.Remove(key, score);
        // Removing everything must also bring the level back to 1 and drop the tail.
        Assert.Equal((0ul, 1, null), (list.Length, list.Level, list.Tail));
    }

    /// <summary>Levels are random, so this repeats until a wrong search would have shown.</summary>
    [Fact]
    public void One_key_under_two_scores_has_two_ranks()
    {
        for (var round = 0; round < 50; round++)
        {
            var list = new SkipList();
            list.Add("a", 1);
            list.Add("b", 2);
            list.Add("a", 3);
            Assert.Equal((1ul, 3ul), (list.GetRank("a", 1), list.GetRank("a", 3)));
        }
    }

    [Fact]
    public void What_is_not_there_has_no_rank()
    {
        var list = new SkipList();
        list.Add("a", 1);
        // Score and key together identify a member, so the right key with another score removes
        // nothing.
        Assert.False(list.Remove("a", 2));
        Assert.Equal(0ul, list.GetRank("b", 1));
        Assert.Equal(("", ""), (list.GetKeyByRank(0), list.GetKeyByRank(2)));
        Assert.Equal("", Assert.Throws<Exception>(() => list.UpdateValue("a", 2, 3)).Message);
    }
}
