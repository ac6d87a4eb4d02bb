namespace Brenn.Basic;

/// <summary>A list that <see cref="Enqueue"/> never fills above its limit: once it is full, new items are dropped.</summary>
public class FixedSizedQueue<T>(int _maxCount) : List<T>(_maxCount)
{
    private readonly int maxCount = _maxCount;

    public void Enqueue(T item)
    {
        Add(item);
        while (Count > maxCount)
            RemoveAt(Count - 1);
    }
}
