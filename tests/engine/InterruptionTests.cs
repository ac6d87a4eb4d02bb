/*
 * Tests that engine calls survive callbacks which destroy, move or rebuild the very objects being
 * worked on. A test plants a delegate in Meddler, or in a tween's OnStart, and a resize, a
 * destruction or a frame step then runs it halfway through the engine's work. What is left must
 * have the right size, place and parent, and the tests that step a frame also expect nothing to be
 * logged.
 */
using Vexa;
using Vexa.Tweens;
using Vexa.UI;
using Xunit;

namespace Tests;

/// <summary>Does something, once, from inside one of the engine's calls.</summary>
public class Meddler : ScriptComponent
{
    public Action? Resized, Destroyed;

    /// <summary>
    /// The field is emptied before the delegate runs, so a resize that the delegate itself causes
    /// does not enter it again.
    /// </summary>
    public override void OnRectangleChanged() => Interlocked.Exchange(ref Resized, null)?.Invoke();
    public override void OnDestroy() => Destroyed?.Invoke();
}

/// <summary>Callbacks change the very things that the engine is working on.</summary>
public class InterruptionTests : CanvasWorld
{
    [Theory]
    [InlineData("destroys itself", 0)]
    [InlineData("leaves", 0)]
    [InlineData("forces the layout", 50)]
    public void A_group_arranges_the_rest_when_a_child_that_it_resizes(string does, float secondAt)
    {
        var column = Add<VerticalLayoutGroup>("column", new(300, 300));
        (column.ChildForceExpandWidth, column.ChildControlHeight) = (true, false);
        var first = Add<Meddler>("first", default, new(50, 50), column.Transform);
        var second = Add<RectTransform>("second", default, new(50, 50), column.Transform);
        first.Resized = does switch
        {
            "destroys itself" => () => EngineObject.DestroyImmediate(first.SceneObject),
            "leaves" => Leave,
            _ => () => LayoutRebuilder.ForceRebuildLayoutImmediate(column.RectTransform),
        };

        Assert.Empty(Logged(() => Host.Step()));

        // A 50 high child has its middle 25 below the column's top when it comes first, and 75
        // below when the first child still stands above it, as after the forced layout.
        Assert.Equal((300, -25 - secondAt), (second.Rect.width, second.AnchoredPosition.y));
        if (does == "leaves")
            Assert.Equal(new(7, 7), ((RectTransform)first.Transform).AnchoredPosition);

        void Leave()
        {
            first.Transform.SetParent(Canvas.Transform, false);
            ((RectTransform)first.Transform).AnchoredPosition = new(7, 7);
        }
    }

    [Fact]
    public void A_child_that_moves_on_when_it_is_resized_has_one_place_and_hides_no_sibling()
    {
        var panel = Add<RectTransform>("panel", new(100, 100));
        var (first, second) = (Stretched(), Stretched());
        var meddler = first.SceneObject.AddComponent<Meddler>();

        meddler.Resized = () => first.SetParent(Canvas.Transform, false);
        panel.SizeDelta = new(200, 200);
        // Stretched anchors add the child's own 100 to the panel's 200, and the second child must
        // be told although the first has just left.
        Assert.Equal(300, second.Rect.width);

        meddler.Resized = () => first.SetParent(panel, false);
        // Leaving the panel resizes the child, so the delegate puts it back while the outer move
        // is still under way; the inner move must win.
        first.SetParent(null, false);
        Assert.Same(panel, first.Parent);
        Assert.Single(Scenes.Current.Roots);

        RectTransform Stretched()
        {
            var rect = Add<RectTransform>("child", default, new(100, 100), panel);
            (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
            return rect;
        }
    }

    [Fact]
    public void A_last_step_may_destroy_the_canvas_above_it()
    {
        var child = Add<Meddler>("child", default);
        child.Destroyed = () => EngineObject.DestroyImmediate(Canvas.SceneObject);
        // Destroy waits for the frame step, so the canvas goes while that step is still busy with
        // its child.
        EngineObject.Destroy(child.SceneObject);

        Assert.Empty(Logged(() => Host.Step()));
        Assert.Empty(Scenes.Current.Roots);
    }

    [Fact]
    public void A_tween_whose_start_destroys_its_target_ends_without_a_word()
    {
        var target = Add<RectTransform>("target", default);
        var tween = target.TweenScale(Vector3.Zero, 1).OnStart(() => EngineObject.DestroyImmediate(target.SceneObject));

        Assert.Empty(Logged(() => Host.Step()));
        Assert.True(tween.IsKilled);
    }
}
