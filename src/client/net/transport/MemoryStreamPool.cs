using System.Collections.Concurrent;

namespace XService;

/// <summary>Lends memory streams, so that a new connection finds the storage of an old one.</summary>
public sealed class MemoryStreamPool
{
    private const int LargestKept = 1 << 20;
    private readonly ConcurrentBag<MemoryStream> spare = [];

    public MemoryStream GetStream(int capacity)
    {
        if (!spare.TryTake(out var stream))
            return new MemoryStream(capacity);
        if (stream.Capacity < capacity)
            stream.Capacity = capacity;
        return stream;
    }

    public void GiveBack(MemoryStream stream)
    {
        if (stream.Capacity > LargestKept)
            return;
        stream.SetLength(0);
        spare.Add(stream);
    }
}
