using System.Buffers.Binary;

namespace LuaBinding;

/// <summary>Reads the protobuf wire form in place; the library's own stream would copy every text first.</summary>
internal ref struct WireReader(ReadOnlySpan<byte> bytes)
{
    public const int Varint = 0, Fixed64 = 1, Length = 2, Fixed32 = 5;

    private ReadOnlySpan<byte> rest = bytes;

    public readonly bool AtEnd => rest.IsEmpty;

    public ulong ReadVarint()
    {
        var value = 0UL;
        for (var i = 0; i < rest.Length && i < 10; i++)
        {
            var part = rest[i];
            value |= (ulong)(part & 0x7F) << (7 * i);
            if (part >= 0x80)
                continue;
            rest = rest[(i + 1)..];
            return value;
        }
        throw Broken();
    }

    public uint ReadFixed32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));

    public ulong ReadFixed64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(8));

    public ReadOnlySpan<byte> ReadBytes()
    {
        var length = ReadVarint();
        return length <= (ulong)rest.Length ? Take((int)length) : throw Broken();
    }

    /// <summary>How many fields of this tag follow one another, the one just begun included.</summary>
    public readonly int CountSame(ulong tag)
    {
        var ahead = this;
        var count = 0;
        do
        {
            ahead.Skip((int)(tag & 7));
            count++;
        }
        while (!ahead.AtEnd && ahead.ReadVarint() == tag);
        return count;
    }

    public void Skip(int wireType)
    {
        switch (wireType)
        {
            case Varint: ReadVarint(); break;
            case Fixed64: Take(8); break;
            case Length: ReadBytes(); break;
            case Fixed32: Take(4); break;
            default: throw Broken();
        }
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if (count > rest.Length)
            throw Broken();
        var taken = rest[..count];
        rest = rest[count..];
        return taken;
    }

    public static InvalidDataException Broken() => new("the bytes are not a message of this type");
}
