namespace XNetwork;

/// <summary>A serialized message on its way.</summary>
public readonly record struct MessagePackage(ushort Opcode, byte[] Msg);
