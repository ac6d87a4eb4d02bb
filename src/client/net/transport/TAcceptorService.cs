using System.Net;
using System.Net.Sockets;
using XCommon;

namespace XService;

/// <summary>Listens on a local end point and keeps the channels of those who connect.</summary>
public sealed class TAcceptorService : TService
{
    private const int Backlog = 1000;

    private readonly IAcceptorCallback Callback;
    private readonly Dictionary<uint, TChannel> Channels = [];
    private readonly HashSet<uint> NeedSends = [];
    private readonly List<uint> sending = [];
    private bool acceptAgain;

    public TAcceptorService(IPEndPoint endPoint, IAcceptorCallback callback) : base(endPoint)
    {
        Callback = callback;
        Socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        Socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, false);
        Socket.Bind(endPoint);
        Socket.Listen(Backlog);
        AsyncArgs = new(unsafeSuppressExecutionContextFlow: true);
        AsyncArgs.Completed += OnCompleteAsync;
        Log.Trace($"设置监听[{endPoint}]");
    }

    /// <summary>Where it really listens, also when the port was left to the system.</summary>
    public IPEndPoint LocalEndPoint => (IPEndPoint)Socket!.LocalEndPoint!;

    public override void Start()
    {
        while (!IsDisposed)
        {
            AsyncArgs!.AcceptSocket = null;
            if (Socket!.AcceptAsync(AsyncArgs))
                return;
            if (AsyncArgs.SocketError != SocketError.Success)
            {
                // Failing at once, it would fail again at once: the next try waits for the next update.
                acceptAgain = true;
                OnFail((int)AsyncArgs.SocketError);
                return;
            }
            Accepted(AsyncArgs.AcceptSocket!);
        }
    }

    public override void OnCompleteAsync(object? sender, SocketAsyncEventArgs operation)
    {
        if (operation.LastOperation == SocketAsyncOperation.Accept)
            OneThreadSynchronizationContext.Instance.Post(args => OnComplete((SocketAsyncEventArgs)args!), operation);
        else
            Log.Error($"socket accept error: {operation.LastOperation}");
    }

    public override void OnComplete(SocketAsyncEventArgs operation)
    {
        if (IsDisposed)
        {
            operation.AcceptSocket?.Dispose();
            return;
        }
        if (operation.SocketError != SocketError.Success)
            OnFail((int)operation.SocketError);
        else
            Accepted(operation.AcceptSocket!);
        Start();
    }

    public override void OnFail(int errorCode)
    {
        Log.Error($"监听[{IPEndPoint}]失败[{errorCode}]");
        Callback.OnFail(errorCode);
    }

    public override void OnClose(AChannel? channel, int errorCode)
    {
        if (channel is null)
        {
            Log.Error($"连接关闭[{errorCode}]");
            return;
        }
        Log.Trace($"监听[{IPEndPoint}]连接[{channel.Address}][{channel.ID}]断开[{errorCode}]");
        if (!Channels.Remove(channel.ID, out var closed))
            return;
        Callback.OnClose(channel, errorCode);
        CloseChannels.AddLast(closed);
    }

    public override void Update()
    {
        if (NeedSends.Count > 0)
        {
            // A send that ends at once can mark others, so the marks are taken first.
            sending.AddRange(NeedSends);
            NeedSends.Clear();
            foreach (var id in sending)
            {
                if (Channels.TryGetValue(id, out var channel) && !channel.IsSending)
                    channel.StartSend();
            }
            sending.Clear();
        }
        base.Update();
        if (!acceptAgain)
            return;
        acceptAgain = false;
        Start();
    }

    public override void MarkNeedSend(uint id) => NeedSends.Add(id);
    public override void CleanSendMark(uint id) => NeedSends.Remove(id);

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        base.Dispose();
        foreach (var channel in Channels.Values)
            channel.Dispose();
        Channels.Clear();
    }

    private void Accepted(Socket socket)
    {
        TChannel channel;
        try
        {
            channel = new TChannel(this, socket, null);
        }
        catch (Exception e)
        {
            Log.Error(e);
            socket.Dispose();
            return;
        }
        Log.Trace($"监听[{IPEndPoint}]连接[{channel.Address}][{channel.ID}]接收");
        if (!Channels.TryAdd(channel.ID, channel))
        {
            channel.Close(1);
            channel.Dispose();
            Log.Error($"重复的 TChannel[{channel.ID}]");
            return;
        }
        channel.CloseCallback += OnClose;
        try
        {
            Callback.OnAccept(channel);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
