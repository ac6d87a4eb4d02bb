/*
 * Tests PriorityQueue against a plain list that receives the same pushes and removals, then looks
 * at ties and at the empty queue. The smallest item leaves first.
 */
using Brenn.Basic;
using Xunit;

namespace Tests;

public class PriorityQueueTests
{
    [Fact]
    public void Items_leave_in_order_through_pushes_and_removals()
    {
        // The fixed seed repeats the same sequence on each run of one runtime.
        var random = new System.Random(1);
        var queue = new PriorityQueue<int>();
        var expected = new List<int>();
        for (var round = 0; round < 2000; round++)
        {
            // An empty model forces a push, so the other branches have an item to take.
            if (random.Next(3) > 0 || expected.Count == 0)
            {
                var item = random.Next(100);
                queue.Push(item);
                expected.Add(item);
            }
            else if (random.Next(2) == 0)
            {
                Assert.Equal(expected.Min(), queue.Top());
                expected.Remove(queue.Pop());
            }
            else
            {
                var wanted = expected[random.Next(expected.Count)];
                Assert.Equal(wanted, queue.Remove(item => item == wanted));
                expected.Remove(wanted);
            }
            Assert.Equal(expected.Count, queue.Count);
        }
        expected.Sort();
        Assert.Equal(expected, expected.Select(_ => queue.Pop()).ToArray());
    }

    private record Job(int Rank, char Name) : IComparable<Job>
    {
        public int CompareTo(Job? other) => Rank.CompareTo(other!.Rank);
    }

    [Fact]
    public void Equal_items_leave_in_the_order_of_the_heap()
    {
        var queue = new PriorityQueue<Job>();
        foreach (var name in "abcdef")
            queue.Push(new(0, name));
        // Without swaps among equals the heap array stays abcdef. Each pop moves the last item to
        // the root, where it does not sink: after a comes f, then e, down to b.
        Assert.Equal("afedcb", string.Concat("abcdef".Select(_ => queue.Pop().Name)));
    }

    [Fact]
    public void An_empty_queue_has_no_top()
    {
        var queue = new PriorityQueue<int>();
        queue.Push(1);
        queue.Clear(false);
        Assert.Equal("优先队列为空", Assert.Throws<InvalidOperationException>(() => queue.Pop()).Message);
        // Where Pop throws, Remove answers the default of the type.
        Assert.Equal(0, queue.Remove(_ => true));
    }
}
