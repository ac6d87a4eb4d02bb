namespace XService;

/// <summary>
/// The frame format: one byte n, the body length in n bytes (little-endian), the body.
/// </summary>
public static class TCPPacket
{
    public const int PacketLengthDescriptorSize = 1;
    public const int MinPacketLengthSize = 1;
    public const int MaxPacketLengthSize = 4;
    public const int MaxBodyLength = 2004318071;
    public const int MaxPacketHead = PacketLengthDescriptorSize + MaxPacketLengthSize;
    public const int MinPacketLength = PacketLengthDescriptorSize + MinPacketLengthSize;
    public const int MaxPacketLength = MaxBodyLength + MaxPacketHead;
}

/// <summary>What a channel's parser waits for.</summary>
public enum ParserState
{
    PacketSize,
    PacketDescriptor,
    PacketBody,
}
