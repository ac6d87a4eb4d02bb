using XCommon;

namespace XService;

/// <summary>One connection of a socket service, used on the main thread only.</summary>
public abstract class AChannel : ADisposable
{
    public static readonly IDPoolGenerater IDPoolGenerater = new(1000);

    protected AChannel(AService service)
    {
        ID = IDPoolGenerater.IDGenerator();
        Service = service;
    }

    public uint ID { get; }
    public AService? Service { get; private set; }
    public bool IsSending { get; protected set; }
    public bool IsClose { get; private set; }

    /// <summary>Raised once, with the socket error, or 0 for an orderly end or broken framing.</summary>
    public event Action<AChannel, int>? CloseCallback;

    /// <summary>Raised per frame with its body; the stream's content is valid during the call only.</summary>
    public event Action<MemoryStream>? RecvCallback;

    public abstract MemoryStream Stream { get; set; }
    public abstract string Address { get; }

    public abstract void Start();
    public abstract void OnSend(MemoryStream stream);
    public abstract void Close(int e);

    public virtual void OnClose(int e)
    {
        if (IsClose)
            return;
        IsClose = true;
        CloseCallback?.Invoke(this, e);
    }

    protected void OnRecv(MemoryStream stream)
    {
        if (!IsClose)
            RecvCallback?.Invoke(stream);
    }

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        base.Dispose();
        Service = null;
        CloseCallback = null;
        RecvCallback = null;
        IDPoolGenerater.IDBack(ID);
    }
}
