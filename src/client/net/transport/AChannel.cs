using XCommon;

namespace XService;

/// <summary>One connection of a socket service, used on the main thread only.</summary>
public abstract class AChannel : ADisposable
{
    public static readonly IDPoolGenerater IDPoolGenerater = new(1000);

    private readonly List<Action<AChannel, int>> closeCallback = [];
    private readonly List<Action<MemoryStream>> recvCallback = [];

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
    public event Action<AChannel, int> CloseCallback
    {
        add => closeCallback.Add(value);
        remove => closeCallback.Remove(value);
    }

    /// <summary>Raised per frame with its body; the stream's content is valid during the call only.</summary>
    public event Action<MemoryStream> RecvCallback
    {
        add => recvCallback.Add(value);
        remove => recvCallback.Remove(value);
    }

    public abstract MemoryStream Stream { get; set; }
    public abstract string Address { get; }

    public abstract void Start();
    public abstract void OnSend(MemoryStream stream);
    public abstract void Close(int e);

    public virtual void OnClose(int e)
    {
        if (IsClose) return;
        IsClose = true;
        for (var i = 0; i < closeCallback.Count; i++) closeCallback[i](this, e);
    }

    protected void OnRecv(MemoryStream stream)
    {
        for (var i = 0; i < recvCallback.Count && !IsClose; i++) recvCallback[i](stream);
    }

    public override void Dispose()
    {
        if (IsDisposed) return;
        base.Dispose();
        Service = null;
        closeCallback.Clear();
        recvCallback.Clear();
        IDPoolGenerater.IDBack(ID);
    }
}
