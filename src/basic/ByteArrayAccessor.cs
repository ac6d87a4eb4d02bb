namespace Brenn.Basic;

/// <summary>Reads and writes bits of a byte list in place, from the lowest bit of the first byte upwards.</summary>
public class ByteArrayAccessor
{
    private Seq<byte> _val = [];
    private int arrayIndex;
    private int bitIndex;

    /// <summary>The bytes. Writing past their end makes the list grow.</summary>
    public Seq<byte> Val
    {
        get => _val;
        set
        {
            _val = value;
            SetReadPositionToHead();
        }
    }

    public bool AtTheEnd => arrayIndex * 8 + bitIndex >= _val.Count * 8;

    public ByteArrayAccessor SetReadPositionToHead()
    {
        arrayIndex = 0;
        bitIndex = 0;
        return this;
    }

    public byte this[int index]
    {
        get => _val[index];
        set => _val[index] = value;
    }

    public int GetBit(int index) => _val[index / 8] >> (index % 8) & 1;

    public ByteArrayAccessor SetBit0(int index)
    {
        _val[index / 8] &= (byte)~(1 << index % 8);
        return this;
    }

    public ByteArrayAccessor SetBit1(int index)
    {
        _val[index / 8] |= (byte)(1 << index % 8);
        return this;
    }

    /// <summary>The next 1 to 32 bits; with 32 the result can be negative.</summary>
    public int ReadNext(int length)
    {
        var result = 0;
        for (var done = 0; done < length;)
        {
            var bits = System.Math.Min(8 - bitIndex, length - done);
            var part = _val[arrayIndex] >> bitIndex & (1 << bits) - 1;
            result |= part << done;
            done += bits;
            Advance(bits);
        }
        return result;
    }

    public int ReadNextInt() => ReadNext(32);
    public int ReadNextShort() => ReadNext(16);
    public int ReadNextByte() => ReadNext(8);

    /// <summary>
    /// Writes the lowest 1 to 32 bits of the value. What lies above them in the last byte is
    /// undefined until the next write.
    /// </summary>
    public ByteArrayAccessor Write(int v, int length)
    {
        for (var done = 0; done < length;)
        {
            var bits = System.Math.Min(8 - bitIndex, length - done);
            if (arrayIndex == _val.Count)
                _val.Add(0);
            var kept = _val[arrayIndex] & (1 << bitIndex) - 1;
            _val[arrayIndex] = (byte)(kept | v >> done << bitIndex);
            done += bits;
            Advance(bits);
        }
        return this;
    }

    public ByteArrayAccessor WriteInt(int v) => Write(v, 32);
    public ByteArrayAccessor WriteShort(int v) => Write(v, 16);
    public ByteArrayAccessor WriteByte(int v) => Write(v, 8);

    private void Advance(int bits)
    {
        bitIndex += bits;
        if (bitIndex == 8)
        {
            arrayIndex++;
            bitIndex = 0;
        }
    }
}
