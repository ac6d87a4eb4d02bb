using System.Net;
using System.Net.Sockets;
using XCommon;

namespace XService;

/// <summary>Makes one outgoing connection and owns the channel over it.</summary>
public sealed class TConnectorService(IPEndPoint endPoint, IConnectorCallback callback) : TService(endPoint)
{
    private IConnectorCallback? Callback = callback;
    private bool NeedSend;

    public TChannel? Channel { get; private set; }
    public bool IsConnected => Channel is not null;
    public bool IsConnecting { get; private set; }

    /// <summary>Milliseconds from a failure or a close to the next connect; 0 leaves that to the owner.</summary>
    public int ReconnectInterval { get; set; }

    /// <summary>When the next connect is due, in milliseconds since the Unix epoch; 0 for never.</summary>
    public long NextReconnectTime { get; private set; }

    public override void Start()
    {
        if (IsDisposed)
            return;
        Log.Trace($"连接[{IPEndPoint}]开始");
        IsConnecting = true;
        NextReconnectTime = 0;
        Socket ??= new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        if (AsyncArgs is null)
        {
            AsyncArgs = new(unsafeSuppressExecutionContextFlow: true) { RemoteEndPoint = IPEndPoint };
            AsyncArgs.Completed += OnCompleteAsync;
        }
        if (!Socket.ConnectAsync(AsyncArgs))
            OnComplete(AsyncArgs);
    }

    public override void OnCompleteAsync(object? sender, SocketAsyncEventArgs operation)
    {
        // The record goes on to serve the channel's sends, which are not ours.
        if (operation.LastOperation == SocketAsyncOperation.Connect)
            OneThreadSynchronizationContext.Instance.Post(args => OnComplete((SocketAsyncEventArgs)args!), operation);
    }

    public override void OnComplete(SocketAsyncEventArgs operation)
    {
        IsConnecting = false;
        if (IsDisposed)
        {
            operation.ConnectSocket?.Dispose();
            return;
        }
        if (operation.SocketError != SocketError.Success)
        {
            Fail(operation.SocketError);
            return;
        }
        TChannel channel;
        try
        {
            Log.Trace($"连接[{Socket!.RemoteEndPoint}]成功");
            channel = new TChannel(this, Socket, operation);
        }
        catch (Exception e)
        {
            Log.Error(e);
            AsyncArgs?.Dispose();
            AsyncArgs = null;
            Fail((e as SocketException)?.SocketErrorCode ?? SocketError.SocketError);
            return;
        }
        channel.CloseCallback += OnClose;
        Channel = channel;
        Socket = null;
        AsyncArgs = null;
        try
        {
            Callback?.OnConnect(channel);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    public override void OnFail(int errorCode)
    {
        Log.Error($"连接[{IPEndPoint}]失败[{errorCode}]");
        Callback?.OnFail(errorCode);
        ResetReconnect();
    }

    public override void OnClose(AChannel? channel, int errorCode)
    {
        Log.Trace($"连接[{IPEndPoint}]断开[{errorCode}]");
        Callback?.OnClose(channel!, errorCode);
        if (Channel is not null)
        {
            CloseChannels.AddLast(Channel);
            Channel = null;
        }
        ResetReconnect();
    }

    public override void Update()
    {
        if (NeedSend)
        {
            NeedSend = false;
            if (Channel is { IsSending: false })
                Channel.StartSend();
        }
        base.Update();
        CheckReconnect();
    }

    public override void MarkNeedSend(uint id) => NeedSend = true;
    public override void CleanSendMark(uint id) => NeedSend = false;

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        base.Dispose();
        Channel?.Dispose();
        Channel = null;
        Callback = null;
    }

    private void Fail(SocketError error)
    {
        // A socket whose connect has failed is not fit for another try.
        Socket?.Dispose();
        Socket = null;
        OnFail((int)error);
    }

    private void ResetReconnect()
    {
        if (ReconnectInterval <= 0 || IsDisposed)
            return;
        Log.Trace($"[{ReconnectInterval}]毫秒后重新连接");
        NextReconnectTime = TimeHelper.NowMilliseconds() + ReconnectInterval;
    }

    private void CheckReconnect()
    {
        if (ReconnectInterval <= 0 || IsConnecting || IsConnected)
            return;
        if (NextReconnectTime != 0 && TimeHelper.NowMilliseconds() >= NextReconnectTime)
            Start();
    }
}
