namespace XCommon;

/// <summary>
/// A byte queue over equal-sized chunks: written at the tail, read at the head. It grows without moving bytes, so the
/// socket can fill the tail chunk and send from the head chunk in place; emptied chunks are kept for reuse.
/// </summary>
public sealed class CircularBuffer : Stream
{
    public readonly int ChunkSize = 0x7FFF;

    public readonly Queue<byte[]> BufferQueue = new();
    public readonly Queue<byte[]> BufferCache = new();

    public CircularBuffer() => AddLast();

    /// <summary>Where the next byte goes in the tail chunk; <see cref="ChunkSize"/> when that chunk is full.</summary>
    public int LastIndex { get; set; }

    /// <summary>Where the next byte is read in the head chunk.</summary>
    public int FirstIndex { get; set; }

    public byte[] LastBuffer { get; set; } = [];

    public byte[] First
    {
        get
        {
            if (BufferQueue.Count == 0)
                AddLast();
            return BufferQueue.Peek();
        }
    }

    public byte[] Last
    {
        get
        {
            if (BufferQueue.Count == 0)
                AddLast();
            return LastBuffer;
        }
    }

    /// <summary>The unread bytes that lie in the head chunk.</summary>
    public ReadOnlySpan<byte> Head => BufferQueue.Count switch
    {
        0 => default,
        1 => LastBuffer.AsSpan(FirstIndex, LastIndex - FirstIndex),
        _ => BufferQueue.Peek().AsSpan(FirstIndex),
    };

    public override bool CanRead => true;
    public override bool CanSeek => false;
    public override bool CanWrite => true;

    public override long Length
    {
        get
        {
            if (BufferQueue.Count == 0)
                return 0;
            var count = (BufferQueue.Count - 1) * ChunkSize + LastIndex - FirstIndex;
            if (count < 0)
                throw new InvalidOperationException($"CircularBuffer count < 0: {BufferQueue.Count}, {LastIndex}, {FirstIndex}");
            return count;
        }
    }

    /// <summary>A stored value; nothing here reads or moves it.</summary>
    public override long Position { get; set; }

    public void AddLast()
    {
        if (BufferCache.TryDequeue(out var chunk))
            Array.Clear(chunk);
        else
            chunk = new byte[ChunkSize];
        BufferQueue.Enqueue(chunk);
        LastBuffer = chunk;
    }

    public void RemoveFirst() => BufferCache.Enqueue(BufferQueue.Dequeue());

    /// <summary>Takes over <paramref name="count"/> bytes that a socket has put into the tail chunk and leaves room for more.</summary>
    public void Filled(int count)
    {
        LastIndex += count;
        if (LastIndex != ChunkSize)
            return;
        AddLast();
        LastIndex = 0;
    }

    /// <summary>Drops <paramref name="count"/> bytes that have been taken from the head chunk.</summary>
    public void Emptied(int count)
    {
        FirstIndex += count;
        if (FirstIndex != ChunkSize)
            return;
        FirstIndex = 0;
        RemoveFirst();
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        for (int n; count > 0; offset += n, count -= n)
        {
            n = TailRoom(count);
            Buffer.BlockCopy(buffer, offset, LastBuffer, LastIndex, n);
            LastIndex += n;
        }
    }

    /// <summary>Appends the rest of a stream that delivers every byte asked of it, as a memory stream does.</summary>
    public void Write(Stream stream)
    {
        var count = (int)(stream.Length - stream.Position);
        for (int n; count > 0; count -= n)
        {
            n = TailRoom(count);
            stream.ReadExactly(LastBuffer, LastIndex, n);
            LastIndex += n;
        }
    }

    public override int Read(byte[] buffer, int offset, int count)
    {
        if (buffer is null || offset < 0 || count < 0)
            throw new ArgumentException(null);
        if (count > buffer.Length - offset)
            throw new ArgumentException($"bufferList length < coutn, buffer length: {buffer.Length} {offset} {count}");
        count = Math.Min(count, (int)Length);
        var left = count;
        for (int n; left > 0; offset += n, left -= n)
        {
            n = Math.Min(left, ChunkSize - FirstIndex);
            Buffer.BlockCopy(First, FirstIndex, buffer, offset, n);
            Emptied(n);
        }
        return count;
    }

    public void Read(Stream stream, int count)
    {
        if (Length < count)
            throw new ArgumentException($"bufferList length < count, {Length} {count}");
        for (int n; count > 0; count -= n)
        {
            n = Math.Min(count, ChunkSize - FirstIndex);
            stream.Write(First, FirstIndex, n);
            Emptied(n);
        }
    }

    public override int ReadByte()
    {
        if (Length < 1)
            throw new InvalidOperationException("Length < 1");
        var value = First[FirstIndex];
        Emptied(1);
        return value;
    }

    public override void Flush() => throw new NotImplementedException();
    public override long Seek(long offset, SeekOrigin origin) => throw new NotImplementedException();
    public override void SetLength(long value) => throw new NotImplementedException();

    private int TailRoom(int wanted)
    {
        if (LastIndex == ChunkSize)
        {
            AddLast();
            LastIndex = 0;
        }
        return Math.Min(wanted, ChunkSize - LastIndex);
    }
}
