/*
 * Checks how rectangles take size and place from anchors, parent and pivot, and how points and
 * angles pass through transforms. Results are read straight after a setter, without a frame
 * between, so they must be up to date at once. Resized counts the notices that a rectangle gets.
 */
using Vexa;
using Xunit;

namespace Tests;

public class Resized : ScriptComponent
{
    public int Count;
    public override void OnRectangleChanged() => Count++;
}

public class RectTransformTests : TestWorld
{
    /// <summary>
    /// The parent is set with false as the second argument, so the child's local values are not
    /// adapted to keep its place in the world.
    /// </summary>
    private static RectTransform Make(string name, Transform? parent = null)
    {
        var rect = new SceneObject(name).AddComponent<RectTransform>();
        rect.SetParent(parent, false);
        return rect;
    }

    [Fact]
    public void Size_and_place_follow_the_anchors_at_once()
    {
        var parent = Make("parent");
        parent.SizeDelta = new(400, 200);
        var child = Make("child", parent);
        var told = child.SceneObject.AddComponent<Resized>();
        child.AnchorMin = new(0, 0);
        child.AnchorMax = new(1, 0.5f);
        child.SizeDelta = new(-20, 10);
        child.AnchoredPosition = new(5, 0);
        // The anchors span 400 by 100 of the parent; with the size delta that is 380 by 110, laid
        // around a central pivot.
        Assert.Equal(new Rect(-190, -55, 380, 110), child.Rect);
        // The anchored area is the parent's lower half, whose centre is at y = -50.
        Assert.Equal(new Vector3(5, -50), child.LocalPosition);

        told.Count = 0;
        parent.SizeDelta = new(600, 200);
        Assert.Equal(580, child.Rect.width);
        parent.AnchoredPosition = new(7, 7);
        child.SetSizeWithCurrentAnchors(Axis.Horizontal, 580);
        // Only the parent's new width counts. Moving the parent, or setting the width of 580 that
        // the child already has, sends no notice.
        Assert.Equal(1, told.Count);

        child.LocalPosition = new(0, 0, 4);
        Assert.Equal(new Vector2(0, 50), child.AnchoredPosition);
        child.Pivot = new(0, 0);
        Assert.Equal(new Vector2(0, 50), child.AnchoredPosition);
        // The pivot is now measured from the lower left of the anchored area, (-300, -100), and
        // the anchored position of (0, 50) is added to it.
        Assert.Equal(new Vector3(-300, -50, 4), child.LocalPosition);
    }

    [Fact]
    public void A_rectangle_that_comes_later_stretches_what_hangs_on_it()
    {
        var parent = new SceneObject("parent");
        var child = Make("child", parent.Transform);
        (child.AnchorMin, child.AnchorMax, child.SizeDelta) = (Vector2.Zero, Vector2.One, new(-10, -10));
        // The new rectangle measures 100 by 100 by default, and the child's delta of -10 leaves
        // 90.
        parent.AddComponent<RectTransform>();
        Assert.Equal(new Vector2(90, 90), child.Rect.Size);
    }

    [Fact]
    public void Points_survive_a_scale_of_zero_and_turns()
    {
        var parent = Make("parent");
        parent.LocalScale = new(2, 2, 0);
        parent.LocalEulerAngles = new(0, 0, 90);
        parent.LocalPosition = new(100, 0, 0);
        var child = Make("child", parent);
        child.AnchoredPosition = new(10, 0);
        // (10, 5) in the parent doubles to (20, 10), turns to (-10, 20) and moves to (90, 20).
        var world = child.TransformPoint(new(0, 5));
        Assert.Equal(90, world.x, 3);
        Assert.Equal(20, world.y, 3);
        var back = child.InverseTransformPoint(world);
        Assert.Equal(5, back.y, 3);
        // The depth was lost in the scale of zero and must come back as 0, not as an undefined
        // number.
        Assert.Equal(0, back.z);

        child.SetParent(null);
        Assert.Equal(20, child.Position.y, 3);
        Assert.Equal(90, child.EulerAngles.z, 2);
    }

    /// <summary>
    /// Angles are read back between 0 and 360: 300 must not return as -60.
    /// </summary>
    [Theory]
    [InlineData(30, 40, 50)]
    [InlineData(0, 270, 0)]
    [InlineData(300, 10, 359)]
    public void Euler_angles_read_back(float x, float y, float z)
    {
        var angles = Quaternion.Euler(x, y, z).EulerAngles;
        Assert.Equal(x, angles.x, 2);
        Assert.Equal(y, angles.y, 2);
        Assert.Equal(z, angles.z, 2);
    }
}
