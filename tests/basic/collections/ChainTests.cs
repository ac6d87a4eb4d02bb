/*
 * Checks Chain, a doubly linked list with a cursor of its own, and the small collections beside
 * it. Of and Items turn a string into a chain and back, so that contents can be compared as text.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class ChainTests
{
    private static Chain<char> Of(string items)
    {
        var chain = new Chain<char>();
        foreach (var item in items)
            chain.Add(item);
        return chain;
    }

    private static string Items(Chain<char> chain)
    {
        var items = "";
        chain.DoChain(item => items += item);
        return items;
    }

    [Fact]
    public void Items_come_and_go_at_both_ends()
    {
        var chain = Of("abc");
        chain.AddAtFirst('z');
        Assert.Equal(('c', 'z'), (chain.PopBack(), chain.PopFirst()));
        Assert.Equal(("ab", 2), (Items(chain), chain.Count));

        chain.RemoveX(_ => true);
        // Both ends must let go of the last node; a pop from the empty chain then gives the
        // default value and no exception.
        Assert.Equal((null, null, 0), (chain.Head, chain.Tail, chain.Count));
        Assert.Equal('\0', chain.PopBack());
    }

    [Fact]
    public void The_cursor_leaves_a_node_that_goes()
    {
        var chain = Of("abc");
        Assert.True(chain.MoveHead());
        // Removing the node under the cursor moves it on to the next one, b.
        chain.RemoveCurrent();
        Assert.Equal('b', chain.Current);

        // The head is now b, where the cursor stands. Taken away by a pop and not through the
        // cursor, it leaves the cursor on nothing.
        chain.PopFirst();
        Assert.True(chain.IteratorIsNull());
        Assert.True(chain.Contains('c'));
        chain.Clear();
        Assert.False(chain.MoveNext());
    }

    [Fact]
    public void A_node_that_is_not_in_the_chain_is_ignored()
    {
        var chain = Of("abc");
        var other = Of("xy");
        var removed = chain.Head!.next;
        // A node of another chain, and then one removed twice, must change neither the links nor
        // the count.
        chain.RemoveX(other.Head);
        chain.RemoveX(removed);
        chain.RemoveX(removed);
        Assert.Equal(("ac", 2, "xy"), (Items(chain), chain.Count, Items(other)));
    }

    [Fact]
    public void A_full_queue_drops_the_newest()
    {
        var queue = new FixedSizedQueue<char>(2);
        foreach (var item in "abc")
            queue.Enqueue(item);
        // At its capacity of 2 the queue refuses the c and does not push out the a.
        Assert.Equal("ab".ToList(), queue);
    }

    [Fact]
    public void A_walk_that_removes_its_items_stays_in_the_chain()
    {
        var chain = Of("abcd");
        // The node c must lose its link to d here, or the walk below would run on into a removed
        // node.
        chain.PopBack();
        var walked = "";
        chain.DoChain(item =>
        {
            walked += item;
            // Removes the very node being visited, so the walk must still find its way to the next
            // one.
            chain.PopFirst();
        });
        Assert.Equal(("abc", 0), (walked, chain.Count));
    }

    [Fact]
    public void Tuples_name_their_members() =>
        Assert.Equal("1,2|a:x b:1 c: d:True", $"{new Pair<int, int>(1, 2)}|{new Pair4<char, int, string?, bool>('x', 1, null, true)}");
}
