using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Orlith;
using XCommon;

namespace Servers;

/// <summary>
/// Account, content, login and game server on the loopback, in the real protocols. They live on the main thread, as the
/// client does, and so can run beside it in one process.
/// </summary>
public sealed class StandInServers : IDisposable
{
    private const ushort AnyOpcode = 0;

    private readonly Dictionary<ushort, Behaviour> behaviours = [];
    private readonly Answers answers;
    private readonly WebServer web;
    private readonly int gamePort;
    private GameServer? game;

    /// <param name="webPort">0 takes any free one, as for the game.</param>
    /// <param name="content">The tree that the content server serves.</param>
    public StandInServers(int webPort = 0, int gamePort = 0, string? content = null)
    {
        this.gamePort = gamePort == 0 ? FreePort() : gamePort;
        EntryPoint = $"127.0.0.1:{this.gamePort}";
        WebAddress = $"127.0.0.1:{(webPort == 0 ? FreePort() : webPort)}";
        Content = content is null ? null : new ContentFolder(content);
        answers = new Answers(this);
        web = new WebServer(this, WebAddress);
        StartGame();
    }

    public string WebAddress { get; }

    /// <summary>Where the account login sends players.</summary>
    public string EntryPoint { get; set; }
    public TimeSpan Delay { get; set; } = TimeSpan.FromSeconds(2);

    /// <summary>The opcodes of all requests in the order of their arrival.</summary>
    public List<ushort> Requests { get; } = [];

    internal ContentFolder? Content { get; }

    /// <summary>Holds for one kind of request, or for all that have no rule of their own.</summary>
    public void Behave(Behaviour behaviour, ushort opcode = AnyOpcode) => behaviours[opcode] = behaviour;

    public void StartGame() => game ??= new GameServer(this, gamePort);

    public void StopGame()
    {
        game?.Dispose();
        game = null;
    }

    public void DropConnections() => game?.DropConnections();

    /// <summary>Sends every player in the game a message that nobody asked for.</summary>
    public void Push(IMessage message) => game?.Push(Body(OpcodeOf(message), message.ToByteArray()));

    public void Dispose()
    {
        web.Dispose();
        StopGame();
    }

    /// <summary>The answer's opcode and message; nothing when there is none to give, null when the connection is to be cut.</summary>
    internal async Task<byte[]?> Answer(ushort opcode, byte[] request)
    {
        Requests.Add(opcode);
        var behaviour = behaviours.GetValueOrDefault(opcode, behaviours.GetValueOrDefault(AnyOpcode));
        if (behaviour == Behaviour.Drop)
            return null;
        if (behaviour == Behaviour.Silent)
            await new TaskCompletionSource().Task;
        if (behaviour == Behaviour.Late)
            await Task.Delay(Delay);
        if ((behaviour == Behaviour.Error ? Answers.Bare(opcode, ErrorSign.error) : answers.To(opcode, request)) is not { } answer)
            return [];
        // A field cut off in its middle.
        return Body(OpcodeOf(answer), behaviour == Behaviour.Rubbish ? [0x0A, 0x7F] : answer.ToByteArray());
    }

    private static ushort OpcodeOf(IMessage message) => (ushort)typeof(Opcode).GetField(message.Descriptor.Name)!.GetRawConstantValue()!;

    private static byte[] Body(ushort opcode, byte[] message) => [(byte)opcode, (byte)(opcode >> 8), .. message];

    public static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
