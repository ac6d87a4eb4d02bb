namespace Brenn.Basic;

/// <summary>Gives the smallest item first.</summary>
public class PriorityQueue<T> where T : IComparable<T>
{
    public delegate bool removeCondition(T item);

    // A binary heap: the parent of slot n is slot n / 2, so slot 0 has one child. Equal items leave in an order that follows
    // from this. Slots from Count on are free and kept for reuse.
    private readonly Seq<T> heap = [];

    public int Count { get; private set; }

    /// <summary>With <paramref name="force"/> the old items are let go at once, else when they are overwritten.</summary>
    public void Clear(bool force)
    {
        Count = 0;
        if (force)
            heap.Clear();
    }

    public void Push(T v)
    {
        if (Count == heap.Count)
            heap.Add(v);
        else
            heap[Count] = v;
        Count++;
        SiftUp(Count - 1);
    }

    public T Top() => Count > 0 ? heap[0] : throw new InvalidOperationException("优先队列为空");

    public T Pop()
    {
        Top();
        return RemoveSlot(0);
    }

    /// <summary>Removes the first item in the heap that meets the condition, which need not be the smallest of those.</summary>
    public T? Remove(removeCondition? condition)
    {
        for (var i = 0; i < Count && condition != null; i++)
        {
            if (condition(heap[i]))
                return RemoveSlot(i);
        }
        return default;
    }

    private T RemoveSlot(int n)
    {
        var removed = heap[n];
        Count--;
        heap[n] = heap[Count];
        heap[Count] = default!;
        if (n < Count)
        {
            if (removed.CompareTo(heap[n]) <= 0)
                SiftDown(n);
            else
                SiftUp(n);
        }
        return removed;
    }

    /// <summary>Moves the item of slot n towards the top until its parent isn't greater.</summary>
    public void SiftUp(int n)
    {
        var x = heap[n];
        for (var parent = n >> 1; n > 0 && x.CompareTo(heap[parent]) < 0; parent = n >> 1)
        {
            heap[n] = heap[parent];
            n = parent;
        }
        heap[n] = x;
    }

    /// <summary>Moves the item of slot n away from the top until no child is smaller.</summary>
    public void SiftDown(int n)
    {
        var x = heap[n];
        for (var child = 2 * n; child < Count; child = 2 * n)
        {
            var aboveLeft = x.CompareTo(heap[child]) > 0;
            var aboveRight = child + 1 < Count && x.CompareTo(heap[child + 1]) > 0;
            if (!aboveLeft && !aboveRight)
                break;
            if (aboveRight && (!aboveLeft || heap[child + 1].CompareTo(heap[child]) <= 0))
                child++;
            heap[n] = heap[child];
            n = child;
        }
        heap[n] = x;
    }
}
