/*
 * Checks when the two kinds of singleton come into being and how long they last. A plain one
 * exists from its first use, whereas a component sits on an object under "Managers" and goes with
 * a scene load.
 */
using Orlith;
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class SingletonTests(RunningClient client)
{
    private sealed class Plain : Single<Plain>;

    private sealed class InScene : SingleMono<InScene>;

    [Fact]
    public void A_plain_one_is_made_when_first_asked_for()
    {
        Assert.False(Plain.IsHasInstance());
        Assert.Same(Plain.Instance, Plain.CreateInstance());
    }

    [Fact]
    public void A_component_is_made_once_and_anew_after_a_scene_load()
    {
        var first = InScene.Instance;
        // An existing instance wins, and the name given here is ignored.
        Assert.Same(first, InScene.CreateInstance("Elsewhere"));
        Assert.Equal("Managers", first.Transform.Parent!.Name);

        SceneUtil.PushScene(E_SceneName.UpdateScene, true);
        client.StepUntil(() => !SceneUtil.IsInLoading());
        Assert.False(InScene.IsHasInstance());
        // Asking again makes a new object, named after the full type name.
        Assert.Same(InScene.Instance, SceneObject.Find("Managers/" + typeof(InScene).FullName)!.GetComponent<InScene>());
    }
}
