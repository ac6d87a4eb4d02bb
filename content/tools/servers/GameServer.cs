/*
 * Takes framed connections on the loopback, hands each received body to StandInServers.Answer and
 * sends back what comes of it. The acceptor reports through OnAccept and OnClose, which keep the
 * channel list that Push and DropConnections walk. Sending or closing on channels is followed by
 * acceptor.Update().
 */
using System.Net;
using XCommon;
using XService;

namespace Servers;

/// <summary>The login and the game server in one: what clients send over the framed connection.</summary>
internal sealed class GameServer : IAcceptorCallback, IDisposable
{
    private readonly StandInServers servers;
    private readonly TAcceptorService acceptor;
    private readonly List<AChannel> channels = [];

    public GameServer(StandInServers servers, int port)
    {
        this.servers = servers;
        acceptor = new TAcceptorService(new IPEndPoint(IPAddress.Loopback, port), this);
        acceptor.Start();
    }

    public IPEndPoint Address => acceptor.LocalEndPoint;

    public void Push(byte[] body)
    {
        foreach (var channel in channels)
            channel.OnSend(new MemoryStream(body));
        acceptor.Update();
    }

    public void DropConnections()
    {
        // OnClose takes channels out of the list; should Close lead there at once, a foreach over
        // the list itself would throw.
        foreach (var channel in channels.ToArray())
            channel.Close(0);
        acceptor.Update();
    }

    public void OnAccept(AChannel channel)
    {
        channels.Add(channel);
        channel.RecvCallback += stream => Receive(channel, stream.ToArray());
        channel.Start();
    }

    public void OnClose(AChannel channel, int errorCode) => channels.Remove(channel);
    public void OnFail(int errorCode) { }
    public void Dispose() => acceptor.Dispose();

    private async void Receive(AChannel channel, byte[] body)
    {
        try
        {
            // Two bytes of opcode, then the message: on a little-endian machine 2F 23 08 01 is
            // opcode 0x232F, or 9007, with the message 08 01.
            var answer = await servers.Answer(BitConverter.ToUInt16(body), body[sizeof(ushort)..]);
            if (answer is null)
                channel.Close(0);
            else if (answer.Length > 0)
                channel.OnSend(new MemoryStream(answer));
            acceptor.Update();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }
}
