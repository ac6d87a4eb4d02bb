using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using XCommon;

namespace XService;

/// <summary>
/// Frames over one connected socket. Everything runs on the main thread; worker threads only pass it the finished
/// socket operations. At most one send and one receive are in flight, straight from and into the buffers' chunks.
/// </summary>
public sealed class TChannel : AChannel
{
    private const int StreamCapacity = 65535;

    private readonly SocketAsyncEventArgs InnerAsyncArgs = new(unsafeSuppressExecutionContextFlow: true);
    private readonly SocketAsyncEventArgs OuterAsyncArgs;
    private readonly CircularBuffer RecvBuffer = new();
    private readonly CircularBuffer SendBuffer = new();
    private readonly byte[] PacketSizeCache = new byte[TCPPacket.MaxPacketHead];
    private readonly SendOrPostCallback recvComplete, sendComplete, disconnectComplete;

    private TService? TService;
    private Socket? Socket;
    private int LengthDescriptor;
    private int BodyLength;
    private ParserState ParseState;

    /// <param name="outerAsyncArgs">The operation record for sends, if one is at hand.</param>
    public TChannel(TService service, Socket socket, SocketAsyncEventArgs? outerAsyncArgs) : base(service)
    {
        TService = service;
        Stream = AService.MemoryStreamManager.GetStream(StreamCapacity);
        OuterAsyncArgs = outerAsyncArgs ?? new(unsafeSuppressExecutionContextFlow: true);
        recvComplete = args => OnRecvComplete((SocketAsyncEventArgs)args!);
        sendComplete = args => OnSendComplete((SocketAsyncEventArgs)args!);
        disconnectComplete = args => OnDisconnectComplete((SocketAsyncEventArgs)args!);
        try
        {
            ArgumentNullException.ThrowIfNull(socket);
            Socket = socket;
            socket.NoDelay = true;
            if (OperatingSystem.IsWindows())
            {
                socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
                socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 5);
                socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 5);
            }
            InnerAsyncArgs.Completed += OnCompleteAsync;
            OuterAsyncArgs.Completed += OnCompleteAsync;
            RemoteAddress = (IPEndPoint)socket.RemoteEndPoint!;
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public IPEndPoint? RemoteAddress { get; private set; }
    public override string Address => $"{RemoteAddress}";
    public override MemoryStream Stream { get; set; }

    private bool IsOpen => !IsClose && !IsDisposed;

    /// <summary>How many bytes the frame format takes for a body length.</summary>
    public static int DescriptorLength(long length) => length < 16 ? 1 : length < 4096 ? 2 : length < 1048576 ? 3 : 4;

    public static bool CheckLength(int length, int lengthDescriptor) => DescriptorLength(length) == lengthDescriptor;

    public override void Start() => StartRecv();

    /// <summary>Queues one frame with the stream's bytes as its body.</summary>
    public override void OnSend(MemoryStream stream)
    {
        if (!IsOpen)
            return;
        if (Socket is null)
        {
            Log.Error($"TChannel[{ID}] Socket null");
            return;
        }
        var length = stream.Length;
        if (length > TCPPacket.MaxBodyLength)
        {
            Log.Error($"stream too large : {length}");
            return;
        }
        var n = DescriptorLength(length);
        PacketSizeCache[0] = (byte)n;
        for (var i = 1; i <= n; i++, length >>= 8)
            PacketSizeCache[i] = (byte)length;
        SendBuffer.Write(PacketSizeCache, 0, 1 + n);
        SendBuffer.Write(stream);
        TService?.MarkNeedSend(ID);
    }

    /// <summary>Sends piece after piece, as long as the operations end at once; otherwise the completion goes on.</summary>
    public void StartSend()
    {
        while (IsOpen)
        {
            if (Socket is null)
            {
                Log.Error($"TChannel[{ID}] Socket null");
                return;
            }
            var waiting = (int)SendBuffer.Length;
            if (waiting == 0)
            {
                IsSending = false;
                return;
            }
            if (IsSending)
            {
                Log.Warning($"TChannel[{ID}] Is Sending");
                return;
            }
            SetBuffer(OuterAsyncArgs, SendBuffer.First, SendBuffer.FirstIndex,
                Math.Min(SendBuffer.ChunkSize - SendBuffer.FirstIndex, waiting));
            IsSending = true;
            try
            {
                if (Socket.SendAsync(OuterAsyncArgs))
                    return;
            }
            catch (Exception e)
            {
                IsSending = false;
                throw new IOException("Socket SendAsync Error", e);
            }
            if (!Sent(OuterAsyncArgs))
                return;
        }
    }

    public override void Close(int e)
    {
        Log.Info($"TChannel[{ID}] Close[{e}]");
        TService?.CleanSendMark(ID);
        if (!IsSending)
            StartSend();
        OnClose(e);
    }

    public override void OnClose(int e)
    {
        base.OnClose(e);
        Shutdown(SocketShutdown.Receive);
    }

    public override void Dispose()
    {
        if (IsDisposed)
            return;
        base.Dispose();
        Shutdown(SocketShutdown.Both);
        Socket?.Dispose();
        Socket = null;
        InnerAsyncArgs.Dispose();
        OuterAsyncArgs.Dispose();
        AService.MemoryStreamManager.GiveBack(Stream);
        Stream = null!;
        TService = null;
        RemoteAddress = null;
    }

    private void OnSendComplete(SocketAsyncEventArgs args)
    {
        if (Sent(args))
            StartSend();
    }

    private bool Sent(SocketAsyncEventArgs args)
    {
        IsSending = false;
        if (!IsOpen)
            return false;
        if (args.SocketError != SocketError.Success || args.BytesTransferred == 0)
        {
            OnClose((int)args.SocketError);
            return false;
        }
        SendBuffer.Emptied(args.BytesTransferred);
        return true;
    }

    private void StartRecv()
    {
        while (IsOpen)
        {
            if (Socket is null)
            {
                Log.Error($"TChannel[{ID}] Socket null");
                return;
            }
            SetBuffer(InnerAsyncArgs, RecvBuffer.Last, RecvBuffer.LastIndex, RecvBuffer.ChunkSize - RecvBuffer.LastIndex);
            if (Socket.ReceiveAsync(InnerAsyncArgs))
                return;
            Received(InnerAsyncArgs);
        }
    }

    private void OnRecvComplete(SocketAsyncEventArgs args)
    {
        Received(args);
        StartRecv();
    }

    private void Received(SocketAsyncEventArgs args)
    {
        if (!IsOpen)
            return;
        if (args.SocketError != SocketError.Success || args.BytesTransferred == 0)
        {
            OnClose((int)args.SocketError);
            return;
        }
        RecvBuffer.Filled(args.BytesTransferred);
        try
        {
            DeliverWhole();
            while (IsOpen && Parse())
            {
                OnRecv(Stream);
                DeliverWhole();
            }
        }
        catch (Exception e)
        {
            Log.Error(e);
            OnClose(0);
        }
    }

    /// <summary>The short way for most frames, those that lie whole in one chunk. What is wrong or cut is left to <see cref="Parse"/>.</summary>
    private void DeliverWhole()
    {
        if (ParseState != ParserState.PacketSize)
            return;
        for (var head = RecvBuffer.Head; IsOpen && head.Length >= TCPPacket.MaxPacketHead && head[0] is >= 1 and <= 3;)
        {
            var n = head[0];
            var length = BinaryPrimitives.ReadInt32LittleEndian(head[1..]) & ((1 << (8 * n)) - 1);
            var size = 1 + n + length;
            if (size > head.Length || !CheckLength(length, n))
                return;
            Stream.SetLength(length);
            Stream.Position = 0;
            head[(1 + n)..size].CopyTo(Stream.GetBuffer());
            RecvBuffer.Emptied(size);
            head = head[size..];
            OnRecv(Stream);
        }
    }

    /// <summary>Cuts the next body out of the received bytes into <see cref="Stream"/>; false when it isn't whole yet.</summary>
    private bool Parse()
    {
        if (ParseState == ParserState.PacketSize)
        {
            if (RecvBuffer.Length < TCPPacket.MinPacketLength)
                return false;
            LengthDescriptor = RecvBuffer.ReadByte();
            if (LengthDescriptor is < TCPPacket.MinPacketLengthSize or > TCPPacket.MaxPacketLengthSize)
                return Refuse($"LengthDescriptor Error : {LengthDescriptor}");
            ParseState = ParserState.PacketDescriptor;
        }
        if (ParseState == ParserState.PacketDescriptor)
        {
            if (RecvBuffer.Length < LengthDescriptor)
                return false;
            BodyLength = 0;
            for (var i = 0; i < LengthDescriptor; i++)
                BodyLength |= RecvBuffer.ReadByte() << (8 * i);
            if (!CheckLength(BodyLength, LengthDescriptor) || BodyLength > TCPPacket.MaxBodyLength)
                return Refuse($"CheckLength Error : BodyLength[{BodyLength}] LengthDescriptor[{LengthDescriptor}]");
            ParseState = ParserState.PacketBody;
        }
        if (RecvBuffer.Length < BodyLength)
            return false;
        Stream.SetLength(0);
        RecvBuffer.Read(Stream, BodyLength);
        Stream.Position = 0;
        ParseState = ParserState.PacketSize;
        return true;
    }

    private bool Refuse(string reason)
    {
        Log.Error($"ip[{RemoteAddress}]{reason}");
        OnClose(0);
        return false;
    }

    private void OnCompleteAsync(object? sender, SocketAsyncEventArgs args)
    {
        var complete = args.LastOperation switch
        {
            SocketAsyncOperation.Receive => recvComplete,
            SocketAsyncOperation.Send => sendComplete,
            SocketAsyncOperation.Disconnect => disconnectComplete,
            _ => null,
        };
        if (complete is null)
            Log.Error($"socket error: {args.LastOperation}");
        else
            OneThreadSynchronizationContext.Instance.Post(complete, args);
    }

    private void OnDisconnectComplete(SocketAsyncEventArgs args)
    {
        if (IsOpen)
            OnClose((int)args.SocketError);
    }

    private static void SetBuffer(SocketAsyncEventArgs args, byte[] chunk, int index, int count)
    {
        try
        {
            args.SetBuffer(chunk, index, count);
        }
        catch (Exception e)
        {
            throw new IOException($"socket set buffer error: {chunk.Length}, {index}, {count}", e);
        }
    }

    private void Shutdown(SocketShutdown how)
    {
        try
        {
            Socket?.Shutdown(how);
        }
        catch (SocketException e)
        {
            Log.Warning($"{e}");
        }
    }
}
