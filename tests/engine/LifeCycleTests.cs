/*
 * Checks when components are woken, enabled, started, updated and destroyed, and what becomes of
 * their objects when they are moved, replaced or copied. Recorder components note each call as a
 * step, and TakeSteps returns the steps noted since it was last called, so each assertion covers
 * only what happened in between. Small components that act inside their own callbacks provoke the
 * awkward orders.
 */
using Vexa;
using Xunit;

namespace Tests;

public class LifeCycleTests : TestWorld
{
    [Fact]
    public void Steps_come_in_order()
    {
        var o = new SceneObject("o");
        var c = o.AddComponent<Recorder>();
        Assert.Equal("awake enable", TakeSteps());
        Host.Step(2);
        Assert.Equal("start update late update late", TakeSteps());
        c.Enabled = false;
        Host.Step();
        c.Enabled = true;
        Host.Step();
        Assert.Equal("disable enable update late", TakeSteps());
        EngineObject.Destroy(o);
        // Destroy only takes note of the object: it still counts as alive and gets one more
        // update, and goes at the end of the next frame step.
        Assert.True(c);
        Host.Step();
        Assert.Equal("update late disable destroy", TakeSteps());
        Assert.True(c == null && o == null);
        // Destroying what is already gone must pass quietly, while using it throws.
        EngineObject.Destroy(o);
        Assert.Throws<MissingObjectException>(() => c!.Transform);
    }

    private class Maker : ScriptComponent
    {
        /// <summary>
        /// The recorder is made and switched off during the frame's starts and switched on again in
        /// its updates. Its own start has then been missed for this frame, so its first update has
        /// to wait for the next one as well.
        /// </summary>
        public override void Start() => new SceneObject("late").AddComponent<Recorder>().Enabled = false;

        public override void Update() => SceneObject.Find("late")!.GetComponent<Recorder>()!.Enabled = true;
    }

    [Fact]
    public void No_frame_step_comes_before_the_start()
    {
        new SceneObject("maker").AddComponent<Maker>();
        Host.Step();
        Assert.Equal("awake enable disable enable", TakeSteps());
        Host.Step();
        Assert.Equal("start update late", TakeSteps());
    }

    private class Mover : ScriptComponent
    {
        public Transform? what;
        public Transform? where;

        /// <summary>
        /// Runs while the parent is being switched off and takes the child out from under it. The
        /// child ends below another inactive object, so it has to hear of its disabling exactly
        /// once.
        /// </summary>
        public override void OnDisable() => what!.SetParent(where);

        public override void OnDestroy() => new SceneObject("new").Transform.SetParent(Transform);
    }

    [Fact]
    public void What_moves_while_its_parent_goes_is_still_told_and_leaves_nothing_behind()
    {
        var (parent, child, elsewhere) = (new SceneObject("parent"), new SceneObject("child"), new SceneObject("elsewhere"));
        elsewhere.SetActive(false);
        child.Transform.SetParent(parent.Transform);
        child.AddComponent<Recorder>();
        var mover = parent.AddComponent<Mover>();
        (mover.what, mover.where) = (child.Transform, elsewhere.Transform);
        TakeSteps();
        parent.SetActive(false);
        Assert.Equal("disable", TakeSteps());
        EngineObject.DestroyImmediate(parent);
        // OnDestroy has hung a fresh object below the parent that is going, and it must go along
        // with it.
        Assert.Null(SceneObject.Find("new"));
        Assert.Equal(["elsewhere"], Scenes.Current.Roots.Select(o => o.Name));
    }

    private class Flickering : Recorder
    {
        public override void OnDestroy()
        {
            SceneObject.SetActive(false);
            SceneObject.SetActive(true);
        }
    }

    [Fact]
    public void A_component_on_its_way_out_is_not_started_again()
    {
        // OnDestroy switches the object off and on again, which would enable an ordinary
        // component. The override records nothing itself, so the steps end with the one disable.
        EngineObject.DestroyImmediate(new SceneObject("o").AddComponent<Flickering>());
        Host.Step(2);
        Assert.Equal("awake enable disable", TakeSteps());
    }

    [Fact]
    public void An_object_can_not_lose_its_place()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child");
        child.Transform.SetParent(parent.Transform);
        child.Transform.Position = new(1, 0, 0);
        Assert.Equal(1, child.Transform.Position.x);
        // A plain transform is replaced by one with a rectangle.
        parent.AddComponent<RectTransform>().Position = new(10, 0, 0);
        // The child keeps its local 1 and its parent through the exchange, so it now stands at 10
        // + 1.
        Assert.Equal(11, child.Transform.Position.x);
        // The transform can not be destroyed on its own; the request leaves it where it is.
        EngineObject.DestroyImmediate(parent.Transform);
        Assert.Equal(10, parent.Transform.Position.x);
    }

    [Fact]
    public void Inactive_objects_wake_inside_the_first_activation()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var child = new SceneObject("child");
        child.Transform.SetParent(parent.Transform);
        child.AddComponent<Recorder>();
        Host.Step();
        // Neither adding the component nor a whole frame wakes it as long as a parent is inactive;
        // the activation then does both steps before it returns.
        Assert.Equal("", TakeSteps());
        parent.SetActive(true);
        Assert.Equal("awake enable", TakeSteps());
        parent.SetActive(false);
        Assert.Equal("disable", TakeSteps());
    }

    [Fact]
    public void A_failing_step_ends_alone()
    {
        var failing = new SceneObject("a").AddComponent<Recorder>();
        failing.Fails = true;
        new SceneObject("b").AddComponent<Recorder>().Tag = "b.";
        TakeSteps();
        Host.Step(2);
        // Each kind of step runs for all components before the next kind begins. The failure in
        // "a" holds up neither "b" nor the later steps of "a" itself.
        Assert.Equal("start b.start update b.update late b.late update b.update late b.late", TakeSteps());
    }

    [Fact]
    public void References_inside_a_copy_point_into_the_copy()
    {
        var outside = new SceneObject("outside");
        var original = new SceneObject("original");
        var child = new SceneObject("child");
        child.Transform.SetParent(original.Transform);
        child.Transform.LocalPosition = new(1, 2, 3);
        var holder = original.AddComponent<Holder>();
        holder.child = child;
        holder.callback = () => { };
        holder.entries = [new() { name = "in", target = child.Transform }, new() { name = "out", target = outside }];

        // Copying a component copies its whole object with the children and returns the
        // component's counterpart.
        var copy = EngineObject.Instantiate(holder);
        Assert.NotSame(original, copy.SceneObject);
        var copiedChild = copy.Transform.GetChild(0);
        Assert.Same(copiedChild.SceneObject, copy.child);
        Assert.Same(copiedChild, copy.entries[0].target);
        Assert.Same(outside, copy.entries[1].target);
        Assert.Null(copy.callback);
        Assert.Equal(new Vector3(1, 2, 3), copiedChild.LocalPosition);
        // The entries are copied too, not shared, so a change to the original's list must not
        // reach the copy.
        holder.entries[0].name = "changed";
        Assert.Equal("in", copy.entries[0].name);
    }
}
