/*
 * Compares a channel of the connector service with a hand-written socket loop, for receiving and
 * for sending. Connect opens two loopback connections to one listener and keeps the far end of
 * each. In a benchmark a task works that far end while the measured thread handles 200,000 frames.
 * The channel's progress depends on the synchronization context, so this thread has to keep
 * calling its Update; the bare loop blocks on the socket instead.
 */
using System.Net;
using System.Net.Sockets;
using BenchmarkDotNet.Attributes;
using XCommon;
using XService;

namespace Bench;

/// <summary>
/// Small frames over the loopback, through our channel and through a bare socket loop with the same framing. The other
/// end is the same for both: a thread that sends prepared frames, or drains what comes.
/// </summary>
[MemoryDiagnoser]
public class TransportBench : IConnectorCallback
{
    /// <summary>
    /// A frame is one byte with the number of length bytes, then the length with its low byte
    /// first, then the body. Here that is 2, 100, 0 and 100 bytes, 103 in all.
    /// </summary>
    private const int Count = 200_000, BodyLength = 100, FrameLength = 3 + BodyLength;

    private readonly byte[] frames = new byte[Count * FrameLength];
    private readonly byte[] sink = new byte[1 << 16], buffer = new byte[0x7FFF];
    /// <summary>
    /// The last argument makes the array open to GetBuffer, which would throw without it.
    /// </summary>
    private readonly MemoryStream message = new(new byte[BodyLength], 0, BodyLength, true, true);
    private Socket bare = null!, barePeer = null!, channelPeer = null!;
    private TConnectorService connector = null!;
    private Action<byte[], int> handler = null!;
    private int received;

    [GlobalSetup]
    public void Connect()
    {
        handler = (_, _) => received++;
        // The third byte of the header stays 0, as the array was created.
        for (var i = 0; i < frames.Length; i += FrameLength)
            (frames[i], frames[i + 1]) = (2, BodyLength);
        // Port 0 lets the system pick a free one.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var address = (IPEndPoint)listener.LocalEndpoint;
        bare = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        bare.Connect(address);
        // Accepted before the connector starts, so each accepted socket is surely the far end of
        // the right connection.
        barePeer = listener.AcceptSocket();
        connector = new TConnectorService(address, this);
        connector.Start();
        channelPeer = listener.AcceptSocket();
        while (!connector.IsConnected)
            OneThreadSynchronizationContext.Instance.Update();
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public int ReceiveChannel()
    {
        // Sent from another thread, because a blocking send of 20.6 million bytes would wait for a
        // reader. Its result is the number of bytes sent.
        var peer = Task.Run(() => channelPeer.Send(frames));
        for (received = 0; received < Count;)
            OneThreadSynchronizationContext.Instance.Update();
        return peer.Result;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public int ReceiveBare()
    {
        var peer = Task.Run(() => barePeer.Send(frames));
        received = 0;
        // Bytes in the buffer that aren't handled yet, carried over from one receive to the next.
        for (var held = 0; received < Count;)
        {
            held += bare.Receive(buffer, held, buffer.Length - held, SocketFlags.None);
            var at = 0;
            // Goes on only when the whole header is there: with 2 as the first byte at least three
            // bytes are needed.
            while (held - at > 1 && held - at > buffer[at])
            {
                var n = buffer[at];
                var length = 0;
                for (var i = 1; i <= n; i++)
                    length |= buffer[at + i] << (8 * (i - 1));
                // The frame isn't complete, so it waits for the next receive.
                if (held - at < 1 + n + length)
                    break;
                Buffer.BlockCopy(buffer, at + 1 + n, message.GetBuffer(), 0, length);
                handler(message.GetBuffer(), length);
                at += 1 + n + length;
            }
            // Moves the unfinished frame to the front. The subtraction happens within the
            // argument, so held is both the number of bytes copied and the new fill. A full buffer
            // holds 318 frames and leaves 13 bytes.
            Buffer.BlockCopy(buffer, at, buffer, 0, held -= at);
        }
        return peer.Result;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public void SendChannel()
    {
        var peer = Task.Run(() => Drain(channelPeer));
        for (var i = 0; i < Count; i++)
        {
            // The same stream is sent each time, so it is set back to its start.
            message.Position = 0;
            connector.Channel!.OnSend(message);
            connector.Update();
            if (connector.Channel.IsSending)
                OneThreadSynchronizationContext.Instance.Update();
        }
        // Keeps the context running until the far end has everything; merely waiting for the task
        // would stop the channel's callbacks.
        while (!peer.IsCompleted)
            OneThreadSynchronizationContext.Instance.Update();
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public void SendBare()
    {
        var peer = Task.Run(() => Drain(barePeer));
        for (var i = 0; i < Count; i++)
        {
            (buffer[0], buffer[1], buffer[2]) = (2, BodyLength, 0);
            Buffer.BlockCopy(message.GetBuffer(), 0, buffer, 3, BodyLength);
            bare.Send(buffer, 0, FrameLength, SocketFlags.None);
        }
        peer.Wait();
    }

    /// <summary>
    /// Reads exactly as many bytes as one benchmark call sends, so nothing is left over for the
    /// next call.
    /// </summary>
    private void Drain(Socket peer)
    {
        for (var left = frames.Length; left > 0;)
            left -= peer.Receive(sink);
    }

    void IConnectorCallback.OnConnect(AChannel channel)
    {
        // Attached before Start, so the first frame is counted too.
        channel.RecvCallback += _ => received++;
        channel.Start();
    }

    void IServiceCallback.OnFail(int errorCode) { }
    void IServiceCallback.OnClose(AChannel channel, int errorCode) { }
}
