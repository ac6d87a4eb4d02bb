using System.Net;
using System.Net.Sockets;

namespace XService;

/// <summary>What connector and acceptor share: one end point, one socket of their own, and the closed channels.</summary>
public abstract class TService(IPEndPoint endPoint) : AService
{
    public IPEndPoint? IPEndPoint { get; private set; } = endPoint;
    protected Socket? Socket { get; set; }
    protected SocketAsyncEventArgs? AsyncArgs { get; set; }

    /// <summary>Closed channels whose last send may still be in flight.</summary>
    protected LinkedList<TChannel> CloseChannels { get; } = new();

    /// <summary>Runs on a worker thread and does nothing but pass the operation to the main thread.</summary>
    public abstract void OnCompleteAsync(object? sender, SocketAsyncEventArgs operation);
    public abstract void MarkNeedSend(uint id);
    public abstract void CleanSendMark(uint id);

    public override void Update()
    {
        for (var node = CloseChannels.First; node is not null;)
        {
            var next = node.Next;
            if (!node.Value.IsSending)
            {
                node.Value.Dispose();
                CloseChannels.Remove(node);
            }
            node = next;
        }
    }

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        base.Dispose();
        IPEndPoint = null;
        Socket?.Dispose();
        Socket = null;
        AsyncArgs?.Dispose();
        AsyncArgs = null;
        foreach (var channel in CloseChannels)
            channel.Dispose();
        CloseChannels.Clear();
    }
}
