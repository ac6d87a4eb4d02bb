/*
 * Compares two Lua bindings in calls from Lua into C#, in calls from C# into Lua, and then a
 * Protobuf decoder that fills Lua tables with the generated C# parser. Each class prepares its Lua
 * functions in Setup and keeps them as delegates or function objects, so compiling and looking up
 * Lua code stays out of the figures.
 */
using BenchmarkDotNet.Attributes;
using Google.Protobuf;
using LuaBinding;
using Orlith;

namespace Bench;

/// <summary>Our binding beside NLua. Each Lua loop runs a thousand times, so a figure in microseconds is one in nanoseconds a call.</summary>
[MemoryDiagnoser]
public class LuaBench
{
    public class Elf
    {
        public float Health { get; set; } = 5;
        public string Name { get; set; } = "Lia";
        public Elf Self => this;
        public Vector Place { get; set; }
        public int Add(int a, int b) => a + b;
    }

    public struct Vector(float x, float y, float z)
    {
        public float x = x, y = y, z = z;
    }

    private readonly LuaEnv ours = new(new LuaExports(typeof(Elf), typeof(Vector)));
    private readonly NLua.Lua theirs = new();

    /// <summary>
    /// Both compiled loops by member name. The keys must match the values in Params on Member, or
    /// the lookup in the benchmark throws.
    /// </summary>
    private readonly Dictionary<string, (Action Ours, NLua.LuaFunction Theirs)> loops = [];

    [GlobalSetup]
    public void Setup()
    {
        // Each side gets an Elf of its own, so what one loop writes doesn't reach the other.
        ours.Globals.Set("elf", new Elf());
        theirs["elf"] = new Elf();
        foreach (var (name, body) in new[]
        {
            ("call", "elf:Add(i, 2)"),
            ("read", "local h = elf.Health"),
            ("write", "elf.Health = i"),
            ("text", "local n = elf.Name"),
            ("object", "local e = elf.Self"),
            ("vector", "elf.Place = elf.Place"),
        })
        {
            // The outer local turns the global into an upvalue, so the loop doesn't look up a
            // global at each pass. Running the code returns the inner function, which is kept and
            // called later.
            var code = $"local elf = elf return function() for i = 1, 1000 do {body} end end";
            loops[name] = (((LuaFunction)ours.Run(code)[0]!).As<Action>(), (NLua.LuaFunction)theirs.DoString(code)[0]);
        }
    }

    [Params("call", "read", "write", "text", "object", "vector")]
    public string Member { get; set; } = "call";

    /// <summary>
    /// The dictionary is searched once for a thousand passes, and on both sides, so it hardly shows
    /// in the comparison.
    /// </summary>
    [Benchmark(Baseline = true)]
    public void Ours() => loops[Member].Ours();

    [Benchmark]
    public object NLuaLibrary() => loops[Member].Theirs.Call();
}

/// <summary>From C# into Lua, as the host does each frame.</summary>
[MemoryDiagnoser]
public class LuaCallbackBench
{
    private const string Update = "function update(dt, ms) end";

    private readonly LuaEnv ours = new();
    private readonly NLua.Lua theirs = new();
    private Action<float, long> ourCallback = null!;
    private NLua.LuaFunction theirCallback = null!;

    [GlobalSetup]
    public void Setup()
    {
        // The script has to run first, since it defines the global function that is fetched below
        // by its name.
        ours.Run(Update);
        theirs.DoString(Update);
        ourCallback = ours.Globals.Get<Action<float, long>>("update")!;
        theirCallback = theirs.GetFunction("update");
    }

    [Benchmark(Baseline = true)]
    public void Ours() => ourCallback(0.016f, 1_700_000_000_000);

    /// <summary>
    /// Call takes its arguments as an object array, so both numbers are boxed at each call. The
    /// typed delegate above takes them as float and long.
    /// </summary>
    [Benchmark]
    public object NLuaLibrary() => theirCallback.Call(0.016f, 1_700_000_000_000);
}

/// <summary>A player's whole state, from bytes to a Lua table, beside the generated parser's objects.</summary>
[MemoryDiagnoser]
public class ProtobufBench
{
    private readonly LuaEnv lua = new();
    private readonly byte[] bytes = Tests.MessageFiller.Fill<EnterData>(5).ToByteArray();
    private Action decode = null!;

    [GlobalSetup]
    public void Setup()
    {
        // The module and the global bytes must be in place before the script runs, because it
        // requires the one and copies the other into a local. The function it returns decodes the
        // same bytes at each call and drops the table.
        lua.Preload("pb", Protobuf.Open(CommonReflection.Descriptor));
        lua.Globals.Set("bytes", bytes);
        decode = ((LuaFunction)lua.Run("local decode, bytes = require('pb').decode, bytes return function() decode('EnterData', bytes) end")[0]!).As<Action>();
        Console.WriteLine($"EnterData of {bytes.Length} bytes");
    }

    [Benchmark(Baseline = true)]
    public EnterData GeneratedParser() => EnterData.Parser.ParseFrom(bytes);

    [Benchmark]
    public void ToTables() => decode();
}
