namespace XNetwork;

/// <summary>Knows its own concrete type.</summary>
public abstract class BaseAttribute : Attribute
{
    public Type AttributeType => GetType();
}

/// <summary>Names the opcode that a type has to do with.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class MessageAttribute(ushort opcode) : BaseAttribute
{
    public ushort Opcode { get; } = opcode;
}
