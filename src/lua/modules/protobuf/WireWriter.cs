using System.Buffers.Binary;
using System.Numerics;

namespace LuaBinding;

/// <summary>Writes the protobuf wire form into a buffer that is used again.</summary>
internal sealed class WireWriter
{
    private byte[] buffer = new byte[1024];
    private int length;

    public ReadOnlySpan<byte> Written => buffer.AsSpan(0, length);

    public void Clear() => length = 0;

    public void WriteTag(int number, int wireType) => WriteVarint((uint)((number << 3) | wireType));

    public void WriteVarint(ulong value)
    {
        var room = Room(10);
        var i = 0;
        for (; value >= 0x80; value >>= 7)
            room[i++] = (byte)(value | 0x80);
        room[i++] = (byte)value;
        length += i;
    }

    public void WriteFixed32(uint value)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(Room(4), value);
        length += 4;
    }

    public void WriteFixed64(ulong value)
    {
        BinaryPrimitives.WriteUInt64LittleEndian(Room(8), value);
        length += 8;
    }

    public void WriteBytes(ReadOnlySpan<byte> bytes)
    {
        WriteVarint((uint)bytes.Length);
        bytes.CopyTo(Room(bytes.Length));
        length += bytes.Length;
    }

    /// <summary>Begins what stands after its own length, which <see cref="End"/> fills in.</summary>
    public int Begin() => length;

    public void End(int start)
    {
        var size = length - start;
        var prefix = (BitOperations.Log2((uint)size | 1) / 7) + 1;
        Room(prefix);
        buffer.AsSpan(start, size).CopyTo(buffer.AsSpan(start + prefix));
        length = start;
        WriteVarint((uint)size);
        length = start + prefix + size;
    }

    private Span<byte> Room(int count)
    {
        if (length + count > buffer.Length)
            Array.Resize(ref buffer, Math.Max(buffer.Length * 2, length + count));
        return buffer.AsSpan(length);
    }
}
