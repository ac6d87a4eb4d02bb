using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

/// <summary>Reads a block of memory as records of one fixed layout.</summary>
public sealed unsafe class XMemoryParser<T> where T : unmanaged
{
    public readonly byte[]? SourceBytes;
    public readonly GCHandle SourceBytesHandle;
    public readonly nint SourceBytesPtr;
    public readonly int MaxCount;

    /// <summary>Holds the array in its place for as long as the parser lives.</summary>
    public XMemoryParser(byte[] bytes, int maxCount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maxCount);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(maxCount, bytes.Length / sizeof(T));
        SourceBytes = bytes;
        SourceBytesHandle = GCHandle.Alloc(bytes, GCHandleType.Pinned);
        SourceBytesPtr = SourceBytesHandle.AddrOfPinnedObject();
        MaxCount = maxCount;
    }

    /// <summary>Reads memory of the caller, which has to stay valid meanwhile.</summary>
    public XMemoryParser(nint bytesPtr, int maxCount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maxCount);
        SourceBytesPtr = bytesPtr;
        MaxCount = maxCount;
    }

    ~XMemoryParser()
    {
        if (SourceBytesHandle.IsAllocated)
            SourceBytesHandle.Free();
    }

    public T this[int index]
    {
        get
        {
            ArgumentOutOfRangeException.ThrowIfNegative(index);
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, MaxCount);
            var record = Unsafe.ReadUnaligned<T>((T*)SourceBytesPtr + index);
            GC.KeepAlive(this);
            return record;
        }
    }
}
