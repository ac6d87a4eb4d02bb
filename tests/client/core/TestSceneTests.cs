/*
 * Runs a scene view together with the Lua table that scripts it, from the first frame to the click
 * that closes the scene. The script notes its callbacks, and TakeCalls hands them over for
 * comparison.
 */
using Vexa;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class TestSceneTests(RunningClient client)
{
    [Fact]
    public void The_script_lives_with_the_scene_until_the_button_leaves_it()
    {
        using var game = new ScriptedGame(client, """
            Below, Trial, TestCube = {}, {}, {}
            function TestCube:Start() note('start', self.this.Name) end
            function TestCube:Update() if not self.updated then self.updated = true note('update') end end
            function TestCube:OnDestory() note('destroy') end
            """);
        // Two scenes are stacked so that leaving "Trial" has "Below" to return to.
        foreach (var name in new[] { "Below", "Trial" })
        {
            SceneUtil.PushScene(name, false);
            client.StepUntil(() => !SceneUtil.IsInLoading());
        }
        var button = new SceneObject("btnExit", typeof(RectTransform));
        button.Transform.SetParent(new SceneObject("Canvas").Transform);
        // Added after the button exists, because the view itself puts the listener on it that the
        // click below goes through.
        new SceneObject("cube").AddComponent<TestSceneView>();
        client.Host.Step();
        Assert.Equal("start cube, update", TakeCalls());
        button.GetComponent<UIEventListener>()!.OnPointerClick(new());
        client.StepUntil(() => !SceneUtil.IsInLoading());
        Assert.Equal(("destroy", "Below"), (TakeCalls(), SceneUtil.GetCurrentSceneName()));
    }
}
