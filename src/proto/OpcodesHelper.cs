using System.Collections.ObjectModel;
using Google.Protobuf;

namespace Orlith;

/// <summary>What an opcode stands for, where its message travels, and which request and answer belong together.</summary>
public static partial class OpcodesHelper
{
    // A message is named after its sender and receiver ("C2L_Enter": client to login server). Retired messages
    // still decode, but travel nowhere.
    private static readonly Dictionary<string, ushort> live = typeof(Opcode).GetFields()
        .Where(field => field.Name[1] == '2' && field.Name[3] == '_')
        .Where(field => !field.Name.EndsWith('_') && !field.Name.EndsWith("_Disuse"))
        .ToDictionary(field => field.Name, field => (ushort)field.GetRawConstantValue()!);

    public static ReadOnlySet<ushort> ToCOpcodes { get; } = SentTo('C');
    public static ReadOnlySet<ushort> ToAOpcodes { get; } = SentTo('A');
    public static ReadOnlySet<ushort> ToLOpcodes { get; } = SentTo('L');
    public static ReadOnlySet<ushort> ToGOpcodes { get; } = SentTo('G');

    /// <summary>The answer of each request of the client, and the request of each answer.</summary>
    public static ReadOnlyDictionary<ushort, ushort> BindOpcodes { get; } = Bind();

    public static bool Is2Client(ushort opcode) => ToCOpcodes.Contains(opcode);
    public static bool Is2Account(ushort opcode) => ToAOpcodes.Contains(opcode);
    public static bool Is2Login(ushort opcode) => ToLOpcodes.Contains(opcode);
    public static bool Is2Game(ushort opcode) => ToGOpcodes.Contains(opcode);

    public static bool IsBindOpcode(ushort opcode) => BindOpcodes.ContainsKey(opcode);

    public static bool IsBindOpcode(ushort opcodeA, ushort opcodeB) =>
        BindOpcodes.TryGetValue(opcodeA, out var partner) && partner == opcodeB;

    public static IMessage Decode(ushort opcode, byte[] data, int offset, int length)
    {
        var parser = ParserOf(opcode) ?? throw new KeyNotFoundException($"Opcode[{opcode}]");
        return parser.ParseFrom(data, offset, length);
    }

    private static ReadOnlySet<ushort> SentTo(char receiver) =>
        new(live.Where(message => message.Key[2] == receiver).Select(message => message.Value).ToHashSet());

    private static ReadOnlyDictionary<ushort, ushort> Bind()
    {
        var partners = new Dictionary<ushort, ushort>();
        foreach (var (request, opcode) in live.Where(message => message.Key[0] == 'C'))
        {
            var answer = live[$"{request[2]}2C_{request[4..]}"];
            partners.Add(opcode, answer);
            partners.Add(answer, opcode);
        }
        return partners.AsReadOnly();
    }
}
