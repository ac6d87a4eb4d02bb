/*
 * Measures encoding one big message, and decoding it and an empty one, both by the generated
 * parser and by OpcodesHelper, which picks the type by opcode. Player fills the big message when
 * the class is constructed, and Encoded turns it into bytes once, before the decoding benchmarks
 * read them again and again.
 */
using BenchmarkDotNet.Attributes;
using Google.Protobuf;
using Orlith;

namespace Bench;

/// <summary>The largest message of the game, the player's whole state on entering, through the registry and without it.</summary>
[MemoryDiagnoser]
public class WireBench
{
    private readonly L2C_Enter enter = new() { Error = new ErrorCode { Code = ErrorSign.success }, Data = Player() };
    /// <summary>
    /// No bytes at all are a valid Protobuf message with its fields at their defaults, so the
    /// heartbeat pair shows the cost of a call with next to nothing to parse.
    /// </summary>
    private readonly byte[] heartbeat = [];
    private byte[] bytes = [];

    [GlobalSetup]
    public void Encoded() => bytes = enter.ToByteArray();

    [Benchmark(Baseline = true)]
    public IMessage ParseEnter() => L2C_Enter.Parser.ParseFrom(bytes, 0, bytes.Length);

    [Benchmark]
    public IMessage DecodeEnter() => OpcodesHelper.Decode(Opcode.L2C_Enter, bytes, 0, bytes.Length);

    [Benchmark]
    public byte[] EncodeEnter() => enter.ToByteArray();

    [Benchmark]
    public IMessage ParseHeartbeat() => L2C_Heartbeat.Parser.ParseFrom(heartbeat, 0, 0);

    [Benchmark]
    public IMessage DecodeHeartbeat() => OpcodesHelper.Decode(Opcode.L2C_Heartbeat, heartbeat, 0, 0);

    private static EnterData Player()
    {
        var player = new EnterData { Items = new ItemsData(), Elfs = new ElfsData(), Tasks = new TasksData(), Formulas = new FormulasData() };
        // Both maps get the ids 1 to 5000: id 2 gives an item with CfgId 10002 and Num 74, and a
        // task with CfgId 20002 and Value 2.
        for (uint id = 1; id <= 5000; id++)
        {
            player.Items.ItemsMap[id] = new ItemData { CfgId = 10000 + id, Num = id * 37 };
            player.Tasks.TasksMap[id] = new TaskData { CfgId = 20000 + id, State = TaskState.TsOngoing, Value = id, Begin = true };
        }
        for (uint key = 1; key <= 1000; key++)
        {
            player.Elfs.ElfsMap[key] = new ElfData
            {
                CfgID = 3000 + key,
                Exp = 123456 + key,
                Level = 60,
                SkillGrooves = { new SkillGrooveData { CfgID = 1, Level = 5, SkillID = 700 }, new SkillGrooveData { CfgID = 2, Level = 3, SkillID = 701 } },
                ElfCompanionTaskMap = { [1] = new TaskData { CfgId = 1, State = TaskState.TsCompleted } },
            };
        }
        return player;
    }
}
