/*
 * Tests the client's life from boot through entering the game to logging out, together with single
 * frames: the clock, idle allocation and the back key. Recorder modules take the place of the
 * client's own and write their calls into a shared list, which the tests compare in order. The
 * running client is shared, so modules, triggers and schedules are put back after use. Scene
 * changes take several frames and are waited for with StepUntil.
 */
using System.Collections;
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class BootTests(RunningClient client)
{
    /// <summary>Stands in for the client's modules: gives the bar a share and writes down what is asked of it.</summary>
    private sealed class Recorder(string name, List<string> steps, IEnumerable<(PreGameLoader.LoadType, float)> progress) : IAppModule
    {
        public void OnAppStart() => steps.Add(name + " start");

        public IEnumerator OnEnterGame()
        {
            steps.Add(name + " enters");
            // Waits for the inner routine, so this module has not finished entering before "inner"
            // is written. The progress is added only after that.
            yield return GameInitObject.Ins.StartRoutine(Inner());
            foreach (var (part, value) in progress)
                GameInitObject.Ins.PreLoader!.AddProgress(part, value, true);
        }

        private IEnumerator Inner()
        {
            yield return null;
            steps.Add(name + " inner");
            yield return null;
        }

        public void OnExitGame() => steps.Add(name + " exits");
    }

    /// <summary>
    /// The modules are shared by the whole client, so its own are put back even when the test
    /// fails.
    /// </summary>
    private static void WithModules(IAppModule[] modules, Action test)
    {
        RunningClient.UseModules(modules);
        try
        {
            test();
        }
        finally
        {
            RunningClient.UseOwnModules();
        }
    }

    /// <summary>
    /// Returns only when loading is over, so the caller can compare or start from a settled scene.
    /// </summary>
    private void GoToUpdateScene()
    {
        SceneUtil.PushScene(E_SceneName.UpdateScene, true);
        client.StepUntil(() => !SceneUtil.IsInLoading());
    }

    [Fact]
    public void A_warning_of_low_memory_is_logged()
    {
        client.Host.WarnOfLowMemory();
        Assert.Matches("^Error: .*内存不足", client.Log[^1]);
    }

    [Fact]
    public void Boot_comes_in_its_order()
    {
        string[] expected =
        [
            "Application.platform = Linux", $"Application.dataPath = {Application.DataPath} , WritePermission: True", "Application.streamingAssetsPath",
            "Application.persistentDataPath", "Application.temporaryCachePath", "Application.vexaVersion", "pushScene:  UpdateScene False",
        ];
        var found = expected.Select(text => Array.FindIndex(client.BootLog, line => line.Contains(text))).ToArray();
        // A missing line has the index -1. This must be ruled out first, since a -1 in front would
        // still pass as sorted.
        Assert.DoesNotContain(-1, found);
        Assert.Equal(found.Order(), found);
        Assert.DoesNotContain(client.BootLog, line => line.StartsWith("Exception"));
        Assert.Equal(60, Application.TargetFrameRate);
        Assert.False(Application.ScreenMaySleep);
        Assert.NotNull(OtherModule.Ins.Text);
    }

    [Fact]
    public void A_frame_of_three_seconds_counts_as_one_and_a_turned_back_clock_as_none()
    {
        var ticks = new List<float>();
        ScheduleUtil.Default.AddSchedule(ticks.Add, this, 0, 0, 0);
        ScheduleUtil.LateUpate.AddSchedule(ticks.Add, this, 0, 0, 0);
        // The last frame seems three seconds old, so the delta is cut to 1. Then it seems an hour
        // ahead, and the negative delta causes no tick at all. The two schedules thus give one
        // tick each.
        TimeUtil.lastTime = DateTime.Now.AddSeconds(-3);
        client.Host.Step();
        TimeUtil.lastTime = DateTime.Now.AddHours(1);
        client.Host.Step();
        ScheduleUtil.Default.RemoveScheduleByTargetDelay(this);
        ScheduleUtil.LateUpate.RemoveScheduleByTargetDelay(this);
        Assert.Equal([1, 1], ticks);
    }

    [Fact]
    public void Modules_enter_one_after_another_then_the_login_scene_comes_and_all_leave_on_the_update_scene()
    {
        var steps = new List<string>();
        IAppModule[] modules = [new Recorder("a", steps, [(PreGameLoader.LoadType.LuaModule, 66)]), new Recorder("b", steps, [(PreGameLoader.LoadType.OtherModule, 6)])];
        GoToUpdateScene();
        WithModules(modules, () =>
        {
            GameInitObject.Ins.DoOnEnterGame();
            client.StepUntil(() => SceneUtil.IsInGame() && !SceneUtil.IsInLoading());
            Assert.Equal(["a enters", "a inner", "b enters", "b inner"], steps);
            Assert.Equal("LoginController", SceneUtil.GetCurrentSceneName());
            // The loader's object is gone one frame after the scene has come.
            client.Host.Step();
            Assert.False(GameInitObject.Ins.PreLoader!.obj);
            // Emptied so that the last comparison sees the exits alone.
            steps.Clear();
            GoToUpdateScene();
            Assert.Equal(["a exits", "b exits"], steps);
        });
    }

    [Fact]
    public void A_logout_while_entering_stops_the_modules()
    {
        var steps = new List<string>();
        WithModules([new Recorder("a", steps, []), new Recorder("b", steps, [])], () =>
        {
            GameInitObject.Ins.DoOnEnterGame();
            // No frame has passed since entering began, so a is still waiting for its inner
            // routine. Five frames would let it go on if it had not been stopped. Module b is told
            // to exit although it never entered.
            GameInitObject.Ins.DoModuleOnExitGame();
            client.Host.Step(5);
            Assert.Equal(["a enters", "a exits", "b exits"], steps);
            Assert.False(GameInitObject.Ins.PreLoader!.obj);
        });
    }

    [Fact]
    public void A_logout_on_the_update_scene_is_quiet()
    {
        client.Log.Clear();
        GoToUpdateScene();
        client.Host.Step(3);
        Assert.DoesNotContain(client.Log, line => line.StartsWith("Exception"));
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        // The first hundred frames let one-time work such as compiling and growing buffers happen
        // before the measurement. The counter covers this thread alone.
        client.Host.Step(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        client.Host.Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void The_back_key_raises_its_trigger_once()
    {
        var raised = 0;
        // Kept in a variable because the same delegate is needed to remove the trigger again.
        TriggerManager.TriggerCallback count = _ => raised++;
        TriggerManager.AddTrigger(E_TriggerType.on_phoneBack, count);
        client.Host.PressKey(KeyCode.Escape);
        // The key stays down for three frames, yet the trigger must come once.
        client.Host.Step(3);
        client.Host.ReleaseKey(KeyCode.Escape);
        TriggerManager.RemoveTrigger(E_TriggerType.on_phoneBack, count);
        Assert.Equal(1, raised);
    }

    [Fact]
    public void The_way_into_the_game_ends_with_its_twenty_greatest_costs()
    {
        ProfilerMgr.Ins.items.Clear();
        // The costs run from 10000 to 240000, so the twenty greatest belong to part5 up to part24.
        // Their sum is 2900000, while all 24 would make 3000000.
        for (var cost = 1; cost <= 24; cost++)
            ProfilerMgr.Ins.GetOrCreateProfilerItem($"part{cost}").costMilliSec = cost * 10_000;
        client.Log.Clear();
        GameInitObject.Ins.OnAfterModuleEnterGame();
        // Cuts away what stands before the message and whatever follows its first line break.
        string[] lines = [.. client.Log.Where(line => line.StartsWith("Warning")).Select(line => line.Split("] ")[1].Split('\n')[0])];
        // The call above also starts a scene change, which has to end before the client can go
        // back to the update scene.
        client.StepUntil(() => !SceneUtil.IsInLoading());
        GoToUpdateScene();

        // One line gives the count, twenty give the costs and one the total. The count is 25
        // because an item is added beside the 24 made here.
        Assert.Equal(22, lines.Length);
        Assert.Equal(["Profiler Count 25", "load cost part24 cost:240000ms", "Profiler Total Cost 2900000"], [lines[0], lines[1], lines[^1]]);
    }
}
