namespace XCommon;

public class SkipListNode(string key, double value, int level)
{
    public string Key { get; } = key;
    public double Value { get; internal set; } = value;

    /// <summary>The member before this one.</summary>
    public SkipListNode? Backward { get; internal set; }

    /// <summary>The node's links forward, the one to its neighbour first.</summary>
    public SkipListLevel[] Level { get; } = new SkipListLevel[level];
}

public struct SkipListLevel
{
    public SkipListNode? Forward { get; internal set; }

    /// <summary>How many members the link goes forward.</summary>
    public ulong Span { get; internal set; }
}
