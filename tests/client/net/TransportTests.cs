/*
 * Tests the TCP acceptor, connector and channel over real loopback sockets. Owner stands in for
 * the user of a service: it hooks and starts each channel it is given and notes bodies, ends and
 * failures. Accept and Connect pair one side of ours with a bare socket or listener, so that a
 * test can send raw bytes or break the connection. Results are awaited with MainThread.Until, and
 * tests of reconnecting hand it connector.Update as well, since that call drives the next attempt.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using XCommon;
using XService;
using Xunit;

namespace Tests;

public class TransportTests
{
    /// <summary>
    /// Port 0 lets the system pick a free port; the real one is read back from the service or
    /// listener once it is bound.
    /// </summary>
    private static readonly IPEndPoint AnyPort = new(IPAddress.Loopback, 0);

    /// <summary>Owner of a service of either kind, which notes what it hears.</summary>
    private sealed class Owner : IConnectorCallback, IAcceptorCallback
    {
        public readonly List<AChannel> Channels = [];
        public readonly List<byte[]> Bodies = [];
        public readonly List<int> Closed = [], Failed = [];
        /// <summary>
        /// OnAccept hooks the value held at that moment, so a test must set this before a channel
        /// exists. OnEnd is looked up at each call and may be changed later.
        /// </summary>
        public Action<MemoryStream> OnBody;
        public Action OnEnd = () => { };

        /// <summary>
        /// ToArray copies the body, so the note stays right if the stream is used again. An object
        /// initializer runs after this constructor and can replace the handler.
        /// </summary>
        public Owner() => OnBody = stream => Bodies.Add(stream.ToArray());

        public void OnConnect(AChannel channel) => OnAccept(channel);

        public void OnAccept(AChannel channel)
        {
            Channels.Add(channel);
            // Hooked before Start, so that no body can arrive unheard.
            channel.RecvCallback += OnBody;
            channel.Start();
        }

        public void OnFail(int errorCode)
        {
            Failed.Add(errorCode);
            OnEnd();
        }

        public void OnClose(AChannel channel, int errorCode)
        {
            Closed.Add(errorCode);
            OnEnd();
        }
    }

    /// <summary>
    /// A frame is one byte n, then the n low bytes of the length in little-endian order, then the
    /// body. With n = 2 a body of 300 bytes gets the head 2, 44, 1. The five-byte buffer has room
    /// for n up to 4.
    /// </summary>
    private static byte[] Frame(params byte[] body)
    {
        var n = TChannel.DescriptorLength(body.Length);
        var head = new byte[5];
        head[0] = (byte)n;
        BinaryPrimitives.WriteInt32LittleEndian(head.AsSpan(1), body.Length);
        return [.. head[..(1 + n)], .. body];
    }

    /// <summary>
    /// The seed makes the bytes repeatable, so a failure can be run again with the same data.
    /// </summary>
    private static byte[] Body(int length, int seed)
    {
        var body = new byte[length];
        new Random(seed).NextBytes(body);
        return body;
    }

    /// <summary>An acceptor of ours with a bare socket connected to it.</summary>
    private static (TAcceptorService, Socket) Accept(Owner owner)
    {
        var acceptor = new TAcceptorService(AnyPort, owner);
        acceptor.Start();
        // NoDelay lets small sends leave without being gathered, so the cuts a test makes have a
        // better chance of reaching the channel.
        var peer = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        peer.Connect(acceptor.LocalEndPoint);
        // Waits for exactly one channel, so the owner passed in must be a new one.
        MainThread.Until(() => owner.Channels.Count == 1);
        return (acceptor, peer);
    }

    /// <summary>A connector of ours towards a bare listener.</summary>
    private static (TConnectorService, TcpListener) Connect(Owner owner)
    {
        var listener = new TcpListener(AnyPort);
        listener.Start();
        var connector = new TConnectorService((IPEndPoint)listener.LocalEndpoint, owner);
        return (connector, listener);
    }

    [Fact]
    public void Frames_arrive_whole_and_in_order_however_they_are_cut() => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (acceptor, peer) = Accept(owner);
        using var _ = acceptor;
        using var __ = peer;
        // The lengths sit on both sides of 16, 4096 and 1048576. Empty bodies come at the start
        // and in the middle, where a missing or doubled frame would shift the rest.
        int[] lengths = [0, 1, 15, 16, 4095, 4096, 40000, 0, 1048575, 1048576, 3, 2];
        // Select passes the index as the second argument, so each body has its own seed.
        var bodies = lengths.Select(Body).ToArray();
        var bytes = bodies.SelectMany(Frame).ToArray();
        // Sent from another thread because Send can block once the socket buffers are full, while
        // the main thread has to keep receiving.
        Task.Run(() =>
        {
            var random = new Random(2);
            for (int at = 0, n; at < bytes.Length; at += n)
            {
                // Byte by byte over the first heads, then in rising portions.
                n = at < 60 ? 1 : Math.Min(random.Next(1, 2 * at), bytes.Length - at);
                // From byte 60 on a portion is below twice the bytes already sent, at first 1 to
                // 119, and Math.Min trims the last one to what is left.
                peer.Send(bytes, at, n, SocketFlags.None);
                if (at < 60)
                    Thread.Sleep(1);
            }
        });
        MainThread.Until(() => owner.Bodies.Count == bodies.Length);
        Assert.Equal(bodies, owner.Bodies);

        peer.Close();
        MainThread.Until(() => owner.Closed.Count == 1);
        Assert.Equal([0], owner.Closed);
    });

    /// <summary>
    /// The cases are no length bytes, five of them, the length 10 spread over two bytes, a length
    /// that reads as int.MinValue, and 0x77777778, about two billion.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 0)]
    [InlineData(2, 10, 0)]
    [InlineData(4, 0, 0, 0, 0x80)]
    [InlineData(4, 0x78, 0x77, 0x77, 0x77)]
    public void A_wrong_head_closes_the_channel(params int[] head) => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (acceptor, peer) = Accept(owner);
        using var _ = acceptor;
        using var __ = peer;
        // A good frame goes first: it must still be delivered, and nothing after it. The close
        // carries code 0, the same as an ordinary end by the peer.
        peer.Send([.. Frame(1), .. head.Select(value => (byte)value)]);
        MainThread.Until(() => owner.Closed.Count == 1);
        Assert.Equal([0], owner.Closed);
        Assert.Single(owner.Bodies);
    });

    [Fact]
    public void A_failing_handler_closes_the_channel_and_gets_nothing_more() => MainThread.Run(() =>
    {
        var calls = 0;
        var owner = new Owner { OnBody = _ => throw new InvalidOperationException($"call {++calls}") };
        var (acceptor, peer) = Accept(owner);
        using var _ = acceptor;
        using var __ = peer;
        // Both frames go out in one send, so the second is probably already received when the
        // handler throws on the first. It must be dropped all the same.
        peer.Send([.. Frame(1), .. Frame(2)]);
        MainThread.Until(() => owner.Closed.Count == 1);
        Assert.Equal(1, calls);
    });

    [Fact]
    public void A_burst_of_64_megabytes_of_small_frames_keeps_its_order() => MainThread.Run(() =>
    {
        // 67108864 / 16 gives 4194304 frames, each counted as a body of 14 bytes and a head of
        // two.
        const int Count = (64 << 20) / 16;
        var server = new Owner();
        using var acceptor = new TAcceptorService(AnyPort, server);
        acceptor.Start();
        int next = 0, wrong = 0;
        // Each body starts with its running number. The comparison with next++ comes first, so
        // next rises for every frame, and wrong gains one for a number out of turn or a wrong
        // length.
        var client = new Owner
        {
            OnBody = stream => wrong += BitConverter.ToInt32(stream.GetBuffer()) == next++ && stream.Length == 14 ? 0 : 1,
        };
        using var connector = new TConnectorService(acceptor.LocalEndPoint, client);
        connector.Start();
        MainThread.Until(() => client.Channels.Count == 1 && server.Channels.Count == 1);

        // The last argument makes GetBuffer usable, which writing the number in place depends on.
        var message = new MemoryStream(new byte[14], 0, 14, true, true);
        for (var i = 0; i < Count; i++)
        {
            // One stream serves all sends and is overwritten in the next round, so the order can
            // only hold if OnSend has taken its bytes before it returns.
            message.Position = 0;
            BitConverter.TryWriteBytes(message.GetBuffer(), i);
            server.Channels[0].OnSend(message);
        }
        acceptor.Update();
        MainThread.Until(() => next == Count, seconds: 60);
        Assert.Equal(0, wrong);
    });

    [Fact]
    public void A_failed_connect_is_told_and_tried_again_only_when_asked() => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (connector, listener) = Connect(owner);
        using var _ = connector;
        // Stopping the listener keeps its port number known but closed, so the connect is refused.
        listener.Stop();
        connector.Start();
        MainThread.Until(() => owner.Failed.Count == 1);
        Assert.Equal([(int)SocketError.ConnectionRefused], owner.Failed);
        // No ReconnectInterval is set yet, so Update must not begin another attempt.
        connector.Update();
        Assert.False(connector.IsConnecting);

        connector.ReconnectInterval = 20;
        connector.Start();
        // This wait leaves out Update, so no retry starts before the late listener is open on the
        // same port.
        MainThread.Until(() => owner.Failed.Count == 2);
        using var late = new TcpListener(connector.IPEndPoint!);
        late.Start();
        MainThread.Until(() => connector.IsConnected, connector.Update);
        Assert.Equal(0, connector.NextReconnectTime);
    });

    [Fact]
    public void A_lost_connection_is_cleared_away_and_made_again_in_time() => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (connector, listener) = Connect(owner);
        using var _ = connector;
        using var __ = listener;
        connector.ReconnectInterval = 20;
        connector.Start();
        MainThread.Until(() => connector.IsConnected);
        // The end is made from the listener's side; the listener itself stays open and can take
        // the second connection.
        listener.AcceptSocket().Close();
        MainThread.Until(() => owner.Channels.Count == 2, connector.Update);
        Assert.Equal((true, false), (owner.Channels[0].IsDisposed, owner.Channels[1].IsDisposed));
    });

    [Fact]
    public void The_owner_may_dispose_the_connector_while_it_hears_of_the_end() => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (connector, listener) = Connect(owner);
        using var _ = listener;
        connector.ReconnectInterval = 1;
        // Dispose now runs inside OnClose, while the connector is still busy with the lost
        // channel.
        owner.OnEnd = connector.Dispose;
        connector.Start();
        MainThread.Until(() => connector.IsConnected);
        listener.AcceptSocket().Close();
        MainThread.Until(() => owner.Closed.Count == 1);
        // If a retry were still planned, the pause would let it fall due and Update would start
        // it.
        Thread.Sleep(5);
        connector.Update();
        Assert.Equal((false, false), (connector.IsConnected, connector.IsConnecting));
    });

    [Fact]
    public void A_connector_disposed_while_it_connects_keeps_silent() => MainThread.Run(() =>
    {
        var owner = new Owner();
        // With its one waiting place taken, the listener leaves the next connect pending.
        using var listener = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(AnyPort);
        listener.Listen(0);
        using var first = new TcpClient();
        first.Connect((IPEndPoint)listener.LocalEndPoint!);
        var connector = new TConnectorService((IPEndPoint)listener.LocalEndPoint!, owner);
        connector.Start();
        Assert.True(connector.IsConnecting);
        connector.Dispose();
        // Gives a late completion time to be posted; Update then runs what is queued, so the empty
        // lists mean silence and not just waiting work.
        Thread.Sleep(50);
        OneThreadSynchronizationContext.Instance.Update();
        Assert.Empty(owner.Channels);
        Assert.Empty(owner.Failed);
    });

    [Fact]
    public void A_channel_that_cannot_be_built_counts_as_a_failed_connect() => MainThread.Run(() =>
    {
        var owner = new Owner();
        var (connector, listener) = Connect(owner);
        using var _ = connector;
        using var __ = listener;
        // With every entry set no id is left for a new channel, so building one fails although the
        // socket has connected.
        Array.Fill(AChannel.IDPoolGenerater.IDPool, true);
        connector.Start();
        MainThread.Until(() => owner.Failed.Count == 1);
        // The pool is static and shared with other tests, so it is freed before the asserts, which
        // could end the test early. The same connector must then work on a second Start.
        Array.Fill(AChannel.IDPoolGenerater.IDPool, false);
        Assert.Equal((false, false), (connector.IsConnected, connector.IsConnecting));

        connector.Start();
        MainThread.Until(() => connector.IsConnected);
    });
}
