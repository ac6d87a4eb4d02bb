namespace Vexa;

/// <summary>Something was done with an object that has been destroyed.</summary>
public sealed class MissingObjectException : Exception
{
    public MissingObjectException()
        : base("missing object: it was never set or has been destroyed")
    {
    }

    public MissingObjectException(Type type)
        : base($"missing object: this {type.Name} has been destroyed")
    {
    }
}
