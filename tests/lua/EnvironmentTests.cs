/*
 * Checks how scripts and C# share errors, modules, tables and lifetimes across the boundary
 * between them. xUnit builds the class anew for each test case, so each starts with its own
 * environment from LuaFixture and may leave globals behind. Most scripts go through Run, which
 * names the chunk "test"; those that need another chunk name or an environment table call Lua.Run
 * directly. The later tests end environments early, attack them from finalizers, and measure what
 * is left after garbage collection on both sides.
 */
using System.Runtime.CompilerServices;
using System.Text;
using LuaBinding;
using Xunit;
using Zoo;

namespace Tests;

public class EnvironmentTests : LuaFixture
{
    [Fact]
    public void Errors_keep_their_text_in_every_direction()
    {
        var animal = new Animal();
        // C# evaluates the arguments first, so the inner Run stores the animal in the global a
        // before the outer script uses it. Replace turns "(...):Fail" into "a:Fail", because the
        // inner function takes no varargs. The global also serves the next call.
        Assert.Equal("oh no", Run("return select(2, pcall(function() (...):Fail('oh no') end))".Replace("(...)", "a"), Run("a = ...", animal)));

        var raised = Assert.Throws<LuaException>(() => Run("a:Fail('deep')"));
        Assert.Equal("deep", raised.Message);
        Assert.IsType<InvalidOperationException>(raised.InnerException);

        // Through a callback and back: Lua, C#, Lua, C#.
        var script = Assert.Throws<LuaException>(() => Run("Zoo.Runner.Apply(function(n) error('number ' .. n) end, 4)"));
        // Lua shows a chunk name without a leading @ or = as [string "test"], and error() puts
        // that position before the text.
        Assert.Equal("[string \"test\"]:1: number 4", script.Message);
        Assert.Contains("stack traceback", script.Trace);

        Assert.Throws<LuaException>(() => Run("this is no Lua"));
        Assert.Throws<LuaException>(() => Run("error({})"));
        // f hands itself to Apply, so each level nests another C# call in a Lua call without end.
        // It has to stop as a LuaException rather than overflow the process's stack.
        Assert.Throws<LuaException>(() => Run("local function f() return Zoo.Runner.Apply(f, 1) end return f()"));
        // The same environment must still run scripts after all the failures above.
        Assert.Equal(5L, Run("return 5"));
    }

    [Theory]
    [InlineData("fail()")]
    [InlineData("Zoo.Runner.Apply(fail, 1)")]
    [InlineData("Zoo.Runner.Waits(fail)")]
    [InlineData("coroutine.wrap(fail)()")]
    [InlineData("coroutine.wrap(function() coroutine.wrap(fail)() end)()")]
    [InlineData("coroutine.wrap(function() Zoo.Runner.Apply(fail, 1) end)()")]
    public void An_error_tells_the_line_that_it_began_in(string road)
    {
        Lua.Run("function fail()\n Zoo.Animal().Nmae = 'x'\n end", "@pets");
        var error = Assert.Throws<LuaException>(() => Run(road));
        Assert.Contains("pets:2:", error.StackTrace);
        Assert.Contains("pets:2:", error.ToString());
        // The same mistake made directly in the "test" chunk must not show a position left over
        // from the earlier error.
        Assert.DoesNotContain("pets:2:", Assert.Throws<LuaException>(() => Run("Zoo.Animal().Nmae = 'x'")).StackTrace);
    }

    [Theory]
    [InlineData("Zoo.Runner.Waits(fail)", "return 'no hay'")]
    [InlineData("Zoo.Runner.Waits(fail)", "error('no hay', 0)")]
    [InlineData("coroutine.wrap(fail)()", "return 'no hay'")]
    public void An_error_object_keeps_its_text_and_its_line(string road, string toText)
    {
        // Doubled braces are literal ones in the interpolated string; only toText is filled in.
        // The error value is a table, so its text exists only through __tostring, which in one
        // case raises its text instead of returning it.
        Lua.Run($"function fail()\n error(setmetatable({{}}, {{ __tostring = function() {toText} end }}))\n end", "@pets");
        var error = Assert.Throws<LuaException>(() => Run(road));
        Assert.Equal("no hay", error.Message);
        Assert.Contains("pets:2:", error.Trace);
    }

    [Fact]
    public void A_caught_error_is_no_part_of_a_later_one_that_ends_alike()
    {
        // pcall catches this failure, whose text "timeout" is also the end of the next message,
        // "login timeout". Pairing errors with their exceptions by the end of the text would
        // wrongly give the second one an InnerException.
        Lua.Run("pcall(coroutine.wrap(function() Zoo.Animal():Fail('timeout') end))", "@pets");
        var error = Assert.Throws<LuaException>(() => Run("error('login timeout')"));
        Assert.DoesNotContain("pets", error.Trace);
        Assert.Null(error.InnerException);
    }

    [Fact]
    public void Require_finds_built_ins_then_loaders_and_nothing_on_disk()
    {
        var asked = new List<string>();
        Lua.Preload("numbers", env => env.Run("return { one = 1 }")[0]);
        // This loader notes each name and declines with null, so require goes on to the next
        // loader. The list thus shows which names got past the built-ins.
        Lua.AddLoader(name => { asked.Add(name); return null; });
        Lua.AddLoader(name => name == "ui.main" ? [.. Encoding.UTF8.Preamble, .. "count = (count or 0) + 1 return { name = ... }"u8] : null);
        // The chunk begins with a UTF-8 byte order mark, which must not upset the parser, and gets
        // the module name as its argument. The second require comes from the cache, so count stays
        // 1: "ui.main", then 1 from numbers, then 1.
        Assert.Equal("ui.main11", Run("return require('ui.main').name .. require('numbers').one .. (require('ui.main') and count)"));
        // "numbers" is missing here because its preloaded opener was found before any loader was
        // asked.
        Assert.Equal(["ui.main"], asked);
        Assert.Contains("no module 'socket'", Assert.Throws<LuaException>(() => Run("require('socket')")).Message);
        Assert.Equal(true, Run("return not (os.execute or os.exit or io.popen or package.loadlib or dofile or loadfile) and load(string.dump(function() end)) == nil"));
    }

    [Fact]
    public void Chunks_take_arguments_and_an_environment()
    {
        // Reads that miss in this table fall through to _G, but writes stay in it.
        using var globals = (LuaTable)Run("return setmetatable({ x = 2 }, { __index = _G })")!;
        // x is 2 and the argument is 3, so y becomes 5. The nil in the middle keeps its place
        // among the results.
        Assert.Equal([5L, null, "end"], Lua.Run("y = x + ... return y, nil, 'end'", "chunk", globals, 3));
        Assert.Equal(5, globals.Get<int>("y"));
        Assert.Null(Lua.Globals.Get<object>("y"));
        Assert.Empty(Lua.Run("local a = 1"));
    }

    [Fact]
    public void Tables_are_read_and_written_through_their_classes()
    {
        using var instance = (LuaTable)Run("""
            local class = { Awake = function(self, by) self.count = (self.count or 0) + by return self.count end }
            return setmetatable({}, { __index = class })
            """)!;
        // Awake is found through __index, and Invoke passes the instance as self, so count lands
        // in the instance: 2 here, then 6 after the delegate adds 4.
        Assert.Equal([2L], instance.Invoke("Awake", 2));
        Assert.Null(instance.Invoke("Start"));
        Assert.Equal(6, instance.Get<Func<LuaTable, int, int>>("Awake")!(instance, 4));
        // Setting null removes the key, after which reading it as int gives 0.
        instance.Set<object?>("count", null);
        Assert.Equal(0, instance.Get<int>("count"));
    }

    [Fact]
    public void An_ended_environment_does_nothing()
    {
        // These handles are taken while the environment lives, so that each can be tried again
        // after its end.
        var function = Lua.Globals.Get<LuaFunction>("tostring")!;
        var count = Lua.Globals.Get<Func<string, int>>("rawlen")!;
        var table = (LuaTable)Run("return { 1 }")!;
        var animal = new Animal();
        Run("local a = ... a.OnFeed = function() error('called') end", animal);
        Assert.Equal(2, count("ab"));

        // Dispose called by a running script is refused with an InvalidOperationException; only
        // the call from outside, two lines on, ends the environment.
        var inside = Assert.Throws<LuaException>(() => Run("(...)()", (Action)Lua.Dispose));
        Assert.IsType<InvalidOperationException>(inside.InnerException);
        Lua.Dispose();

        // The animal still holds its Lua callback. Had it run, error('called') would surface here.
        animal.Feed(1);
        // The same delegate gave 2 for "ab" before; now it returns the default of its result type.
        Assert.Equal(0, count("ab"));
        Assert.Empty(function.Call(1));
        Assert.Null(table.Get<object>("x"));
        Assert.Equal(0, table.Length);
        Assert.Empty(Lua.Run("return 1"));
        table.Set("x", 1);
        table.Dispose();
        Lua.Collect();
        Lua.Dispose();
    }

    /// <summary>A failure here ends the test run.</summary>
    [Theory]
    [InlineData("local a = Zoo.Animal() keep = setmetatable({}, { __gc = function() a.Friend = a return a.Numbers, a.Place end })")]
    [InlineData("keep = setmetatable({}, { __gc = function() Zoo.Runner.Waits(print) end })")]
    [InlineData("local function f() Zoo.Runner.Waits(f) end f()")]
    [InlineData("local function f() return coroutine.wrap(function() return Zoo.Runner.Apply(f, 1) end)() end f()")]
    [InlineData("for k in pairs(debug.getregistry()) do debug.getregistry()[k] = 5 end return Zoo.Animal().Place")]
    [InlineData("debug.getmetatable(dispose).__gc(dispose) dispose()")]
    [InlineData("setmetatable({}, { __gc = dispose }) for i = 1, 10 do collectgarbage() end")]
    public void Scripts_cannot_bring_the_process_down(string script)
    {
        // Two of the scripts call this delegate, one of them as a __gc handler, so Dispose can be
        // reached in the middle of a collection.
        Lua.Globals.Set("dispose", (Action)Lua.Dispose);
        // Whether the script raises does not matter; only that the process and the environment
        // survive it.
        _ = Record.Exception(() => Run(script));
        Lua.Globals.Set("later", new string('x', 100_000));
        Assert.Equal(2L, Run("return 1 + 1"));
        // Objects held by the global keep stay reachable until now, so their __gc handlers cannot
        // run before the state is closed.
        Lua.Dispose();
    }

    [Fact]
    public void Dropped_values_are_released_on_both_sides()
    {
        // Weak keys let an entry vanish once nothing else holds its key, so an empty table proves
        // that Lua freed the tables and functions.
        Run("kept = setmetatable({}, { __mode = 'k' })");
        DropHandles();
        // Lua lets go of the objects, C# of their callbacks, Lua of what those held.
        Lua.Collect();
        // Finalizers must have finished before the second Lua.Collect, or the Lua values held by
        // dropped handles and callbacks would still count as in use.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Lua.Collect();
        Assert.Null(Run("return next(kept)"));
        Assert.Equal(0, Lua.HeldObjects);
    }

    /// <summary>
    /// Kept out of line so that no local or temporary in the caller's frame keeps a handle alive.
    /// Each round drops an animal whose callback captures t, together with the handle of the
    /// returned t, while kept records both t and the callback.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void DropHandles()
    {
        for (var i = 0; i < 100; i++)
            Run("local a, t = ..., {} kept[t] = 1 a.OnFeed = function() t.x = 1 end kept[a.OnFeed] = 1 return t", new Animal());
    }

    [Fact]
    public void Thousands_of_environments_leave_nothing_behind()
    {
        // The first rounds bring caches and pools to their usual size before the baseline is read.
        // If the next 3000 environments leaked 60 kB each, memory would grow by about 180 MB, far
        // over the 40 MB allowed. The lower bound is open because memory may also shrink.
        Rounds(300);
        var before = Memory();
        Rounds(3000);
        // Each takes some 60 kB; other tests run meanwhile.
        Assert.InRange(Memory() - before, long.MinValue, 40_000_000);

        static void Rounds(int count)
        {
            // One animal outlives all the rounds, and each round replaces its callback, so a
            // disposed environment must not be held through it.
            var animal = new Animal();
            for (var i = 0; i < count; i++)
            {
                using var lua = NewEnvironment();
                lua.Run("local a = ... a.OnFeed = function(n) a.Age = n end a:Feed(3) a.Place = Zoo.Point(1, 2) + a.Place", "round", null, animal);
            }
        }

        static long Memory()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            // The second collection frees what the finalizers have just let go.
            GC.Collect();
            // A line such as "VmRSS:  12345 kB" splits into three parts, and the second from the
            // end is the number in kB. This needs Linux's /proc.
            var resident = File.ReadLines("/proc/self/status").First(line => line.StartsWith("VmRSS")).Split(' ', StringSplitOptions.RemoveEmptyEntries)[^2];
            return long.Parse(resident) * 1024;
        }
    }
}
