namespace XCommon;

/// <summary>
/// Texts ordered by score, then by the text itself, that know their ranks. Every node is linked on a random number of
/// levels, each link counting the members it passes, so a search skips most of them.
/// </summary>
public class SkipList
{
    public const double P = 0.5;
    public const int MaxLevel = 32;

    /// <summary>Stands before the first member and isn't one.</summary>
    public SkipListNode Header { get; } = new("", 0, MaxLevel);

    public SkipListNode? Tail { get; private set; }
    public ulong Length { get; private set; }

    /// <summary>The levels in use.</summary>
    public int Level { get; private set; } = 1;

    /// <summary>What the last search passed: on every level the last node before the place it looked for.</summary>
    public SkipListNode[] Update { get; } = new SkipListNode[MaxLevel];

    public int RandomLevel()
    {
        var level = 1;
        while (level < MaxLevel && RandomHelper.RandomDouble(0, 1) < P)
            level++;
        return level;
    }

    /// <summary>Members may be equal; the newest of them comes first.</summary>
    public void Add(string key, double value)
    {
        Span<ulong> ranks = stackalloc ulong[MaxLevel];
        Search(key, value, ranks);

        var level = RandomLevel();
        for (; Level < level; Level++)
        {
            Update[Level] = Header;
            Header.Level[Level].Span = Length;
        }

        var node = new SkipListNode(key, value, level);
        for (var i = 0; i < level; i++)
        {
            ref var before = ref Update[i].Level[i];
            var passed = ranks[0] - ranks[i];
            node.Level[i] = new SkipListLevel { Forward = before.Forward, Span = before.Span - passed };
            before = new SkipListLevel { Forward = node, Span = passed + 1 };
        }
        for (var i = level; i < Level; i++)
            Update[i].Level[i].Span++;

        node.Backward = Update[0] == Header ? null : Update[0];
        if (node.Level[0].Forward is { } next)
            next.Backward = node;
        else
            Tail = node;
        Length++;
    }

    public bool Remove(string key, double value)
    {
        if (Find(key, value) is not { } node)
            return false;
        Remove(node, Update);
        return true;
    }

    /// <summary>Takes a node out, given the last node before it on every level.</summary>
    public void Remove(SkipListNode x, SkipListNode[] update)
    {
        for (var i = 0; i < Level; i++)
        {
            ref var before = ref update[i].Level[i];
            if (before.Forward == x)
                before = new SkipListLevel { Forward = x.Level[i].Forward, Span = before.Span + x.Level[i].Span - 1 };
            else
                before.Span--;
        }

        if (x.Level[0].Forward is { } next)
            next.Backward = x.Backward;
        else
            Tail = x.Backward;
        while (Level > 1 && Header.Level[Level - 1].Forward == null)
            Level--;
        Length--;
    }

    public void UpdateValue(string key, double curValue, double newValue)
    {
        var node = Find(key, curValue) ?? throw new Exception("");
        var next = node.Level[0].Forward;
        if ((node.Backward == null || newValue > node.Backward.Value) && (next == null || newValue < next.Value))
        {
            node.Value = newValue;
            return;
        }
        Remove(node, Update);
        Add(key, newValue);
    }

    /// <summary>The member's place, counted from 1; 0 when it isn't here.</summary>
    public ulong GetRank(string key, double value)
    {
        var rank = 0ul;
        var x = Header;
        for (var i = Level - 1; i >= 0; i--)
        {
            while (Compare(x, i, key, value, 1))
            {
                rank += x.Level[i].Span;
                x = x.Level[i].Forward!;
            }
        }
        return key != "" && x.Key == key ? rank : 0;
    }

    /// <summary>The key at a place counted from 1; "" when there is none.</summary>
    public string GetKeyByRank(ulong rank)
    {
        var traversed = 0ul;
        var x = Header;
        for (var i = Level - 1; i >= 0; i--)
        {
            while (x.Level[i].Forward is { } next && traversed + x.Level[i].Span <= rank)
            {
                traversed += x.Level[i].Span;
                x = next;
            }
        }
        return traversed == rank ? x.Key : "";
    }

    /// <summary>Whether the node after x on level i comes before a member, with 1 for <paramref name="keyCompare"/> also whether it equals it.</summary>
    public bool Compare(SkipListNode x, int i, string key, double value, int keyCompare) =>
        x.Level[i].Forward is { } next
        && (next.Value < value || next.Value == value && string.CompareOrdinal(next.Key, key) < keyCompare);

    private SkipListNode? Find(string key, double value)
    {
        Search(key, value, stackalloc ulong[MaxLevel]);
        return Update[0].Level[0].Forward is { } node && node.Value == value && node.Key == key ? node : null;
    }

    /// <summary>Fills <see cref="Update"/>, and the ranks of the nodes in it.</summary>
    private void Search(string key, double value, Span<ulong> ranks)
    {
        Array.Clear(Update);
        var x = Header;
        var rank = 0ul;
        for (var i = Level - 1; i >= 0; i--)
        {
            while (Compare(x, i, key, value, 0))
            {
                rank += x.Level[i].Span;
                x = x.Level[i].Forward!;
            }
            Update[i] = x;
            ranks[i] = rank;
        }
    }
}
