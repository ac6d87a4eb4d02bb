/*
 * Tests the extension methods on transforms: answers for missing objects, rectangles, anchors,
 * interface positions, removal of children and the lookup of the interface camera. Tree and Host
 * come from the TestWorld base class; Tree builds a chain of nested objects and returns the
 * innermost, and Host steps the frames. Some methods tolerate a destroyed transform and others
 * raise, and the first and last tests keep these two groups apart.
 */
using Brenn.Vexa5;
using Vexa;
using Xunit;

namespace Tests;

public class ExternTransformTests : TestWorld
{
    /// <summary>
    /// The size of 100 by 50 is what the rectangle and anchor numbers below are derived from.
    /// </summary>
    private static RectTransform Element(Vector3 position)
    {
        var element = new SceneObject("element", typeof(RectTransform)).GetComponent<RectTransform>()!;
        element.SizeDelta = new(100, 50);
        element.LocalPosition = position;
        return element;
    }

    [Fact]
    public void A_missing_transform_answers_false()
    {
        var gone = Tree("gone");
        EngineObject.DestroyImmediate(gone.SceneObject);
        // Both a null reference and a reference to a destroyed object count as missing.
        foreach (var missing in new[] { null, gone })
        {
            Assert.False(missing.IsTransActive());
            Assert.False(missing.SetActive(true));
            Assert.False(missing.SetChildActive(true));
            Assert.False(missing.DestroyChilds());
            // It has no result to compare; the call just must not throw.
            missing.SetTransUIPosX(1);
        }
    }

    [Fact]
    public void Rectangles_follow_pivot_and_scale()
    {
        var element = Element(new(10, 20));
        // The pivot is in the middle, so the corner lies half a size away: 10 - 50 = -40 and 20 -
        // 25 = -5.
        Assert.Equal(new Rect(-40, -5, 100, 50), element.GetLocalRect());
        element.SetLocalScale(2, 2, 1);
        // The scale doubles the size around the pivot: 10 - 100 = -90 and 20 - 50 = -30.
        Assert.Equal(new Rect(-90, -30, 200, 100), element.GetGlobalRect());
    }

    [Fact]
    public void SetStableAnchor_keeps_the_element_in_place()
    {
        var parent = Element(Vector3.Zero);
        var element = Element(Vector3.Zero);
        element.SetParent(parent, false);

        element.SetStableAnchor("lb");
        Assert.Equal((Vector2.Zero, Vector2.Zero, Vector2.Zero), (element.Pivot, element.AnchorMin, element.AnchorMax));
        // The pivot moved from the centre to the corner, half of 100 by 50 away, so the position
        // changes by just that and the rectangle stays where it was.
        Assert.Equal(new Vector3(-50, -25), element.LocalPosition);
    }

    [Fact]
    public void Interface_setters_change_one_side_of_elements_only()
    {
        var element = Element(Vector3.Zero);
        element.SetTransUIPos(1, 2);
        element.SetTransUIPosX(5);
        element.SetTransUISizeY(7);
        Assert.Equal((new Vector2(5, 2), new Vector2(100, 7)), (element.AnchoredPosition, element.SizeDelta));

        var plain = Tree("plain");
        // A plain transform has no interface position, so the setter leaves it alone.
        plain.SetTransUIPosX(5);
        Assert.Equal(Vector3.Zero, plain.LocalPosition);
    }

    [Fact]
    public void Children_go_at_once_or_at_the_end_of_the_frame()
    {
        var parent = Tree("a", "b").Parent!;
        // ClearChilds defers the destruction, so the child still counts until the frame is
        // stepped; DestroyChilds below takes effect at once.
        parent.ClearChilds();
        Assert.Equal(1, parent.ChildCount);
        Host.Step();
        Assert.Equal(0, parent.ChildCount);

        new SceneObject("c").Transform.SetParent(parent);
        Assert.True(parent.DestroyChilds());
        Assert.Equal(0, parent.ChildCount);
    }

    [Fact]
    public void The_interface_camera_is_found_again_when_it_went()
    {
        // The second round begins with the first camera destroyed, so a remembered reference must
        // be dropped and the search repeated.
        for (var scene = 0; scene < 2; scene++)
        {
            var camera = Tree("SceneMgr", "[Cam:UI]").GetOrAdd<Camera>();
            Assert.Same(camera, ExternTransform.camearUI);
            EngineObject.DestroyImmediate(camera.Transform.Root.SceneObject);
        }
        // Here no camera is left to find.
        Assert.Throws<NullReferenceException>(() => ExternTransform.camearUI);
    }

    private sealed class Leader : ScriptComponent
    {
        public Transform? Follower;

        /// <summary>
        /// Runs while the parent is still destroying its children, so one removal takes two of them
        /// out of the list.
        /// </summary>
        public override void OnDestroy() => DestroyImmediate(Follower!.SceneObject);
    }

    [Fact]
    public void A_child_may_take_its_sibling_along()
    {
        var follower = Tree("parent", "follower");
        var parent = follower.Parent!;
        var leader = new SceneObject("leader").AddComponent<Leader>();
        // The leader comes after its follower, so its removal also takes away the child at the
        // lower index.
        leader.Transform.SetParent(parent);
        leader.Follower = follower;

        Assert.True(parent.DestroyChilds());
        Assert.Equal(0, parent.ChildCount);
    }

    [Fact]
    public void What_does_not_answer_for_a_missing_object_raises()
    {
        var gone = Element(Vector3.Zero);
        // The object is fetched beforehand, since the last call needs a reference to it after its
        // destruction.
        var goneObject = gone.SceneObject;
        EngineObject.DestroyImmediate(goneObject);
        Assert.All<Action>(
        [
            gone.ClearChilds, () => gone.GetLocalRect(), () => gone.SetPos(1, 2, 3),
            () => gone.GetDirectChildByName("a"), () => goneObject.SetActiveSafe(true),
        ], call => Assert.Throws<MissingObjectException>(call));
    }
}
