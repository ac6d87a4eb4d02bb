/*
 * Drives SceneUtil through pushes, pops and replacements and watches the stack, the events and the
 * log. Loading goes on over several steps, so a test must wait until IsInLoading is false before
 * it navigates again. Calls made earlier are refused.
 */
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class SceneStackTests(RunningClient client)
{
    private static string Stack => string.Join(' ', SceneUtil.list.Select(item => item.name));

    /// <summary>
    /// Starts a navigation and steps the client until loading is over.
    /// </summary>
    private void Go(Action navigate)
    {
        navigate();
        client.StepUntil(() => !SceneUtil.IsInLoading());
    }

    [Fact]
    public void Screens_stack_up_and_unwind()
    {
        var events = new List<string>();
        // Kept in a variable so that the same delegate can be removed at the end.
        TriggerManager.TriggerCallback record = names => events.Add(string.Join(">", (string[])names!));
        TriggerManager.AddTrigger(E_TriggerType.on_scene_replace_end, record);

        Go(() => SceneUtil.PushScene("UpdateScene", true));
        var bottom = Stack;
        Go(() => SceneUtil.PushScene("A", false));
        Assert.True(SceneUtil.IsInGame());
        Assert.Equal("A", SceneObject.Find("[Controller]/[LuaController]")!.GetComponent<LuaController>()!.LuaClassName);
        SceneUtil.PushScene("B", false);
        // B is still loading, so this pop and the two calls after it change nothing: the stack
        // reads A B.
        SceneUtil.PopScene();
        SceneUtil.ReplaceScene("refused", false);
        SceneUtil.PushScene("refused", false);
        Assert.Equal(bottom + " A B", Stack);
        Assert.EndsWith("PushScene[refused] in loading", client.Log.Last(line => line.Contains("refused")).Split("\n")[0]);
        client.StepUntil(() => !SceneUtil.IsInLoading());
        // With true, a scene already on the stack is returned to and what lay above it is dropped,
        // here B.
        Go(() => SceneUtil.PushScene("A", true));
        Assert.Equal(bottom + " A", Stack);
        Go(() => SceneUtil.ReplaceScene("C", false));
        Assert.Equal(bottom + " C", Stack);
        Go(SceneUtil.PopScene);
        Assert.Equal(bottom, Stack);
        Assert.Null(SceneUtil.GetCurrentLuaControllerObj());

        TriggerManager.RemoveTrigger(E_TriggerType.on_scene_replace_end, record);
        // Only the last five count, as the first push reports whichever scene was open before.
        Assert.Equal(["UpdateScene>A", "A>B", "B>A", "A>C", "C>UpdateScene"], events.TakeLast(5));
    }

    [Fact]
    public void A_scene_that_can_not_be_loaded_blocks_nothing()
    {
        var before = SceneUtil.GetCurrentSceneName();
        var folder = Application.DataPath;
        Application.DataPath = "/nowhere";
        Assert.Throws<FileNotFoundException>(() => SceneUtil.PushScene("A", false));
        // Restored before the checks, since the later push has to find its scene.
        Application.DataPath = folder;
        Assert.Equal((false, before), (SceneUtil.IsInLoading(), SceneUtil.GetCurrentSceneName()));
        SceneUtil.PopSceneWithNoReplace();
        Go(() => SceneUtil.PushScene("A", true));
        Assert.Equal("A", SceneUtil.GetCurrentSceneName());
    }
}
