namespace XCommon;

/// <summary>Base of objects with an explicit end of life.</summary>
public class ADisposable : IDisposable
{
    public bool IsDisposed { get; protected set; }

    public virtual void Dispose()
    {
        IsDisposed = true;
        GC.SuppressFinalize(this);
    }
}
