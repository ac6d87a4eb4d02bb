namespace XCommon;

/// <summary>Lends 16-bit ids, the lowest free one first. 65535 is never lent.</summary>
public class IDPoolGenerater(ushort start)
{
    public ushort IDStart { get; } = start;

    /// <summary>True for an id in use.</summary>
    public bool[] IDPool { get; } = new bool[ushort.MaxValue - start];

    public int Count => IDPool.Length;

    public uint IDGenerator()
    {
        var free = Array.IndexOf(IDPool, false);
        if (free < 0)
            throw new Exception();
        IDPool[free] = true;
        return (uint)(IDStart + free);
    }

    public void IDBack(uint id)
    {
        if (id >= IDStart && id < ushort.MaxValue)
            IDPool[id - IDStart] = false;
    }
}
