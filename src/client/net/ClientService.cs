using System.Net;
using Google.Protobuf;
using Orlith;
using XCommon;
using XKit;
using XService;

namespace XNetwork;

/// <summary>
/// A session over one connection. One request at a time awaits its answer, behind the scripts' wait block; the others queue.
/// Every received message submits the head of the queue again, which goes to the back while an answer is still awaited.
/// </summary>
public abstract class ClientService<T> : ASingleton<T>, IConnectorCallback where T : class, new()
{
    private readonly Queue<MessagePackage> MessagePackageCache = new();
    private readonly Queue<MessagePackage> WaittingBackMessage = new();
    private Action<bool>? Callback;

    protected TConnectorService? Service { get; private set; }

    /// <summary>Whether this session holds the wait block up.</summary>
    public bool IsWaitBlock { get; private set; }

    public bool IsService() => Service is not null;
    public bool IsWaitting() => WaittingBackMessage.Count > 0;

    /// <param name="callback">Hears whether the connection stands.</param>
    public void ConnectTo(IPEndPoint? iPEndPoint, Action<bool> callback)
    {
        if (iPEndPoint is null)
        {
            Log.Error("null == iPEndPoint");
            return;
        }
        if (Service is not null)
        {
            Log.Error("null != this.Service");
            return;
        }
        Service = new TConnectorService(iPEndPoint, this);
        Callback = callback;
        WaitBlock(true);
        Service.Start();
    }

    /// <summary>Whether a request could be written now. A connection that is neither standing nor under way is started again.</summary>
    public bool IsValid()
    {
        if (Service is null)
        {
            Log.Error("null == Service");
            return false;
        }
        if (Service.IsConnected)
            return true;
        if (Service.IsConnecting)
            return false;
        Log.Error("Service Not Connecting");
        Service.Start();
        return false;
    }

    public void SendTo(ushort opcode, IMessage message) => SendTo(opcode, message.ToByteArray());

    public void SendTo(ushort opcode, byte[] msg)
    {
        if (Service is null)
        {
            Log.Error("null == Service");
            return;
        }
        var package = new MessagePackage(opcode, msg);
        if (!IsValid() || IsWaitting())
        {
            MessagePackageCache.Enqueue(package);
            return;
        }
        Write(package);
        if (IsAwaited(opcode))
        {
            WaittingBackMessage.Enqueue(package);
            WaitBlock(true);
        }
        // Last, since a connection found broken ends the session here, and the wait with it.
        Service?.Update();
    }

    /// <summary>Drops the connection and all requests, and tells nobody.</summary>
    public void Close()
    {
        WaittingBackMessage.Clear();
        MessagePackageCache.Clear();
        Service?.Dispose();
        Service = null;
        WaitBlock(false);
        Callback = null;
    }

    public void OnConnect(AChannel channel)
    {
        channel.RecvCallback += OnMessage;
        channel.Start();
        WaitBlock(false);
        Callback?.Invoke(true);
    }

    public void OnFail(int errorCode)
    {
        var failed = Service;
        Log.Error($"连接服务[{failed?.IPEndPoint}]失败");
        Callback?.Invoke(false);
        CloseIfStill(failed);
    }

    public abstract void OnClose(AChannel channel, int errorCode);

    /// <summary>A message has come that can't be decoded; it is logged already.</summary>
    protected virtual void OnUnreadable(ushort opcode)
    {
    }

    /// <summary>Whoever has heard of the end may have made a new connection, which stays.</summary>
    protected void CloseIfStill(TConnectorService? ended)
    {
        if (Service == ended)
            Close();
    }

    /// <summary>Shows the scripts' wait block or takes it away.</summary>
    public void WaitBlock(bool open)
    {
        if (IsWaitBlock == open)
            return;
        IsWaitBlock = open;
        Log.Info($"WaitBlock {open}");
        LuaMgr.Inst.WaitBlock(open);
    }

    private static bool IsAwaited(ushort opcode) =>
        opcode is not (Opcode.C2L_Heartbeat or Opcode.C2G_ManualCultureAddProduction or Opcode.C2G_ManualCultureOver)
        // Retired requests get no answer.
        && OpcodesHelper.IsBindOpcode(opcode);

    private void Write(MessagePackage package)
    {
        var channel = Service!.Channel!;
        var stream = channel.Stream;
        stream.SetLength(sizeof(ushort) + package.Msg.Length);
        stream.GetBuffer().WriteTo(0, package.Opcode);
        package.Msg.CopyTo(stream.GetBuffer(), sizeof(ushort));
        stream.Position = 0;
        channel.OnSend(stream);
    }

    /// <summary>Takes one frame: the opcode and the message behind it.</summary>
    public void OnMessage(MemoryStream stream)
    {
        if (stream.Length >= sizeof(ushort))
            Deliver(stream.GetBuffer(), (int)stream.Length);
        else
            Log.Error($"A message of {stream.Length} bytes has no opcode.");
        DigestCache();
    }

    private void Deliver(byte[] body, int length)
    {
        var opcode = BitConverter.ToUInt16(body);
        if (WaittingBackMessage.TryPeek(out var awaited) && OpcodesHelper.IsBindOpcode(awaited.Opcode, opcode))
        {
            var answered = Service;
            WaitBlock(false);
            // The scripts may have closed the connection when they heard of that.
            if (Service != answered)
                return;
            WaittingBackMessage.Dequeue();
        }
        try
        {
            MessageDispatcher.Ins.ReceiveMessage(opcode, body, sizeof(ushort), length - sizeof(ushort));
        }
        catch (Exception e)
        {
            Log.Error(e);
            if (e is InvalidProtocolBufferException)
                OnUnreadable(opcode);
        }
    }

    /// <summary>Submits the head of the queue again.</summary>
    public void DigestCache()
    {
        if (MessagePackageCache.Count == 0 || !IsValid())
            return;
        var package = MessagePackageCache.Dequeue();
        SendTo(package.Opcode, package.Msg);
    }
}
