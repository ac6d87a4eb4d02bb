/*
 * Tests the life of the script host: loading modules, passing events to scripts, leaving,
 * reloading, memory use and error reports. A test starts a ScriptedGame with Lua text and module
 * files, runs more Lua through Run, and advances frames with client.Host.Step. Scripts report
 * through note, and TakeCalls returns the notes joined by commas and empties them, so a check sees
 * what came since the previous one. LuaMgr.Inst, the log and the Application settings outlive a
 * single game, which is why tests clear or restore what they change.
 */
using System.Runtime.InteropServices;
using LuaBinding;
using Vexa;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class ScriptHostTests(RunningClient client)
{
    [Fact]
    public void Modules_are_required_once_each_ten_in_a_frame_and_then_the_game_starts()
    {
        // Inside a required module the first value of ... is the module's name, so a note reads
        // like "ui.view3 1": the name, then the frames since the start.
        const string record = "note((...), XKit.TimeUtil.currentFrame - start)";
        // Besides the 25 views there are a module that requires a view a second time, two from
        // folders that must not be loaded by themselves, and one whose name would break carelessly
        // quoted Lua text.
        var scripts = Enumerable.Range(0, 25).Select(i => ($"ui/view{i}.lua", record))
            .Append(("user.lua", "require('ui.view3')"))
            .Append(("prepare_require/other.lua", record))
            .Append(("luaIde/api.lua", record))
            .Append(("it's\"].lua", "note('odd name')"));
        using var game = new ScriptedGame(client, """
            start = XKit.TimeUtil.currentFrame
            function main() note('main') end
            function OnEnterGame() note('OnEnterGame') end
            function update() note('update') update = nil end
            """, [.. scripts]);

        var calls = TakeCalls().Split(", ");
        Assert.Equal(["main", "OnEnterGame"], calls[^2..]);
        var views = calls[..^2].Where(call => call.StartsWith("ui.view")).Select(call => call.Split(' ')).ToArray();
        // Distinct names and the plain count must both be 25: the first shows that no view is
        // missing, the second that user.lua's require did not run view3 again.
        Assert.Equal(25, views.DistinctBy(view => view[0]).Count());
        Assert.Equal(25, views.Length);
        Assert.Contains("odd name", calls);
        // 25 views, the odd name, main and OnEnterGame make 28, so prepare_require/other and
        // luaIde/api have not run.
        Assert.Equal(28, calls.Length);
        // 27 modules are listed: one in the first frame, then ten, ten and six.
        Assert.Equal("3", views[^1][1]);
        Assert.InRange(GameInitObject.Ins.PreLoader!.curProgressVa[PreGameLoader.LoadType.LuaModule], 65.9f, 66.1f);
        // OnEnterGame was the last note so far, so update has to wait for the frame after it. The
        // script then sets update to nil, which leaves a single note.
        client.Host.Step();
        Assert.Equal("update", TakeCalls());
    }

    [Fact]
    public void The_scripts_hear_of_frames_messages_and_clicks_as_soon_as_they_listen()
    {
        using var game = new ScriptedGame(client);
        // No script function exists yet for these two calls. They must neither fail nor be kept
        // for later, as the notes checked below begin with 9006.
        LuaMgr.Inst.ReceiveMessage(1, [1]);
        LuaMgr.Inst.WaitBlock(true);
        // The functions are defined as globals after the game has started, so the host has to
        // notice them at its next call and not just at the start.
        Run("""
            function update(dt, ms) if not frame then frame = math.type(dt) .. ' ' .. math.type(ms) end end
            function receive_message(opcode, bytes) note(opcode, #bytes, bytes:byte(2)) end
            function wait_block(show) note(tostring(show)) end
            function message_error(sign) note(sign) end
            function input_click(object) note(object.Name) end
            function add(a, b) return a + b, 'x' end
            """);
        client.Host.Step();
        Assert.Equal("float integer", Run("return frame"));
        // The zero bytes show that the message arrives as a binary string of full length. Lua
        // counts from 1, so byte(2) is 0xff, or 255.
        LuaMgr.Inst.ReceiveMessage(9006, [0, 0xff, 0]);
        LuaMgr.Inst.WaitBlock(false);
        LuaMgr.Inst.MessageError(25);
        LuaMgr.Inst.InputClick(GameInitObject.Ins.SceneObject);
        Assert.Equal("9006 3 255, false, 25, GameInit", TakeCalls());
        // Lua integers come back as long, and several results as one array; a function that
        // doesn't exist gives null instead of an exception.
        Assert.Equal([5L, "x"], LuaMgr.Inst.ExcuteLuaFunction("add", 2, 3));
        Assert.Null(LuaMgr.Inst.ExcuteLuaFunction("nothing"));
        Assert.True(LuaMgr.Inst.TryCallLuaFunction(GameInitObject.Ins.Transform, "add", 1));
        // Without arguments the script adds nil to nil, and Lua's own "attempt to perform
        // arithmetic" message must reach the caller.
        Assert.Contains("attempt", Assert.Throws<LuaException>(() => LuaMgr.Inst.ExcuteLuaFunction("add")).Message);
    }

    [Fact]
    public void Leaving_ends_the_scripts_even_when_they_fail_and_a_new_game_has_new_ones()
    {
        // Level 0 keeps Lua from putting the file and line in front of the message, so it can be
        // compared as a whole.
        using var game = new ScriptedGame(client, """
            function OnExitGame() error('not yet', 0) end
            function message_error(sign) note(sign) end
            """);
        var triggers = new List<ModeStep>();
        // One delegate serves both triggers and records the step at the moment of the call. It is
        // kept in a variable because removing the triggers needs it again.
        TriggerManager.TriggerCallback record = _ => triggers.Add(LuaMgr.Inst.Step);
        TriggerManager.AddTrigger(E_TriggerType.on_lua_mgr_clear_begin, record);
        TriggerManager.AddTrigger(E_TriggerType.on_lua_mgr_clear_end, record);
        LuaMgr.Inst.MessageError(1);
        // This function reference is held across the exit on purpose, to show below that calling
        // it afterwards gives an empty result.
        using var old = LuaMgr.Inst.GetFunction("message_error")!;

        // The script's error reaches the caller, yet the clearing runs to its end: the second
        // trigger already sees OutGame.
        Assert.Equal("not yet", Assert.Throws<LuaException>(LuaMgr.Inst.OnExitGame).Message);
        Assert.Equal([ModeStep.EnterEnd, ModeStep.OutGame], triggers);
        // From here to the check of the log, calls into the ended scripts must give null or
        // nothing and log nothing.
        client.Log.Clear();
        Assert.Null(LuaMgr.Inst.ExcuteLuaFunction("message_error", 2));
        Assert.Null(LuaMgr.Inst.New("Any"));
        Assert.Empty(old.Call(2));
        LuaMgr.Inst.MessageError(2);
        client.Host.Step();
        Assert.Empty(client.Log);

        // The expected "3" also shows that the 1 noted in the first game has not been carried
        // over.
        game.Enter();
        LuaMgr.Inst.MessageError(3);
        Assert.Equal("3", TakeCalls());
        // Leaving this way logs the script's error, where the direct call to OnExitGame above
        // threw it.
        Leave();
        Assert.Contains(client.Log, line => line.StartsWith("Exception") && line.Contains("not yet"));
        // The triggers belong to no single game, so left in place they would go on recording
        // during other tests.
        TriggerManager.RemoveTrigger(E_TriggerType.on_lua_mgr_clear_begin, record);
        TriggerManager.RemoveTrigger(E_TriggerType.on_lua_mgr_clear_end, record);
    }

    [Fact]
    public void Reloading_runs_the_text_again_and_leaves_what_was_required()
    {
        using var game = new ScriptedGame(client, "", ("ui/main_view.lua", "count = (count or 0) + 1 return { count = count }"));
        // The module already ran while the game loaded and made count 1; requiring it now runs
        // nothing and gives an empty result.
        Assert.Empty(LuaMgr.Inst.RequireModule("ui/main_view")!);
        // Slashes and dots name the same module. This reload makes count 2 and the next one 3,
        // while require still returns the first table with 1.
        using var again = (LuaTable)LuaMgr.Inst.ReloadModule("ui.main_view")![0]!;
        LuaMgr.Inst.ReloadModule("ui/main_view");
        Assert.Equal(2, again.Get<int>("count"));
        Assert.Equal("3 1", Run("return count .. ' ' .. require('ui.main_view').count"));
        Assert.Null(LuaMgr.Inst.Excute("", "test", null));
        Assert.Contains("none", Assert.Throws<LuaException>(() => LuaMgr.Inst.RequireModule("ui.none")).Message);
    }

    [Fact]
    public void A_plain_path_is_read_as_it_stands_and_an_address_unescaped()
    {
        // %41 is the escaped form of A, so the two files show which reading of the name was used.
        client.Write("a%41.txt", "plain");
        client.Write("aA.txt", "unescaped");
        var path = Application.StreamingAssetsPath + "/a%41.txt";
        Assert.Equal("plain"u8, LuaMgr.LoadFile(path));
        Assert.Equal("unescaped"u8, LuaMgr.LoadFile("file://" + path));
    }

    [Fact]
    public void In_the_editor_the_scripts_are_taken_from_the_project()
    {
        using var game = new ScriptedGame(client);
        // The game is left first, because the files and the editor flag must be in place before
        // scripts are loaded again.
        Leave();
        var folder = Application.DataPath + "/Doc";
        // Of the four files just two may run: init from prepare_require, and the ordinary module.
        // The names collected in seen show which did, and in what order.
        foreach (var name in (string[])["prepare_require/init", "prepare_require/other", "luaIde/api", "ui/shop"])
            Orlith.Writer.WriteCover($"{folder}/LuaScript/{name}.lua", "seen = (seen or '') .. ' ' .. ...");
        Application.IsEditor = true;
        try
        {
            game.Enter();
            Assert.Equal(" prepare_require.init ui.shop", Run("return seen"));
        }
        finally
        {
            // The flag and the folder would otherwise change how later games find their scripts.
            Application.IsEditor = false;
            Directory.Delete(folder, true);
        }
    }

    [Fact]
    public void Many_games_leave_nothing_behind()
    {
        using var game = new ScriptedGame(client, "function OnEnterGame() object = Vexa.SceneObject('x') object:SetActive(false) Vexa.EngineObject.Destroy(object) end");
        // The first 50 rounds fill caches and other one-time memory, so that the next 100 show
        // just what grows with the number of games.
        Rounds(50);
        var (managed, native) = (LiveBytes(), mallinfo2().InUse);
        Rounds(100);
        // Shrinking is fine, hence the open lower bound. 100,000 bytes over 100 rounds allow about
        // 1,000 bytes for a game.
        Assert.InRange(LiveBytes() - managed, long.MinValue, 100_000);
        // The compiler that makes much-used code faster takes from here as well.
        Assert.InRange(mallinfo2().InUse - native, long.MinValue, 8_000_000);

        // What has a finalizer takes several rounds to go, and unless the heap is compacted its gaps count too.
        static long LiveBytes()
        {
            for (var i = 0; i < 5; i++)
            {
                GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
                GC.WaitForPendingFinalizers();
            }
            return GC.GetTotalMemory(forceFullCollection: false);
        }

        void Rounds(int count)
        {
            for (var i = 0; i < count; i++)
            {
                LuaMgr.Inst.OnExitGame();
                GameInitObject.Ins.PreLoader!.EndLoad();
                game.Enter();
                // The log is held by the client, so lines left in it would count as memory that
                // the games leave behind.
                client.Log.Clear();
            }
        }
    }

    /// <summary>What the C library has lent out; the scripts' memory is part of it.</summary>
    [DllImport("libc")]
    private static extern NativeMemory mallinfo2();

    /// <summary>
    /// The C structure has ten fields of 8 bytes on a 64-bit system and is returned by value, so
    /// the full 80 bytes must be declared. The bytes in use are the eighth field, at 7 * 8 = 56.
    /// </summary>
    [StructLayout(LayoutKind.Explicit, Size = 80)]
    private struct NativeMemory
    {
        [FieldOffset(56)]
        public nint InUse;
    }

    /// <summary>
    /// The cases are the ways by which the host, not the test, comes to call a script function: a
    /// click, a resumed routine, a timer, a component's Start, and a finalizer run by the
    /// collector.
    /// </summary>
    [Theory]
    [InlineData("button.OnClick = fail")]
    [InlineData("button:StartRoutine(function() coroutine.yield() fail() end)")]
    [InlineData("XKit.ScheduleUtil.Default:AddScheduleOnce(fail, nil, 0)")]
    [InlineData("View = { Start = fail } XKit.LuaController.Create(button.SceneObject, 'View')")]
    [InlineData("setmetatable({}, { __gc = fail }) collectgarbage()")]
    public void A_script_error_is_logged_with_its_file_and_line(string road)
    {
        // The misspelled member stands on the second line of the module, which is where
        // screens.shop:2: in the log comes from.
        using var game = new ScriptedGame(client, "", ("screens/shop.lua", "function fail()\n Vexa.Vector2().Contnet = 'x'\n end"));
        Run("""
            button = Vexa.SceneObject('button', Vexa.RectTransform, Vexa.UI.Image):AddComponent(XKit.UIEventListener)
            button.Transform:SetParent(DefaultSceneObjectInfo.LayoutDialogTrans, false)
            """);
        // No exception may leave this call or the steps after it; the error has to end in the log.
        Run(road);
        client.Host.Step();
        // The pointer is for the OnClick case and needs a frame for the press and one for the
        // release. The other cases go through the same steps without using them.
        client.Host.MovePointer(new(540, 960));
        client.Host.Press();
        client.Host.Step();
        client.Host.Release();
        client.Host.Step();
        Run("Vexa.EngineObject.DestroyImmediate(button.SceneObject)");
        Assert.Contains(client.Log, line => line.Contains("Contnet") && line.Contains("screens.shop:2:"));
    }
}
