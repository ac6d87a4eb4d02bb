/*
 * Checks the corners that WorldBatcher collects for a line on an object scaled by 3.
 */
using Vexa;
using Xunit;

namespace Tests;

public class LineTests : TestWorld
{
    [Theory]
    [InlineData(true, 10, 4)]
    [InlineData(false, 30, 12)]
    public void A_line_is_as_wide_as_it_says_in_the_units_of_its_points(bool useWorldSpace, float length, float width)
    {
        var line = new SceneObject("Line").AddComponent<LineRenderer>();
        line.Transform.LocalScale = Vector3.One * 3;
        (line.UseWorldSpace, line.Width, line.PositionCount) = (useWorldSpace, 4, 2);
        line.SetPosition(1, new(10, 0));
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        Host.Step();

        var corners = new WorldBatcher().Collect(camera, camera.ToClip).Vertices.ToArray();
        // Points in local space are scaled, so 10 by 4 becomes 30 by 12. The width lies evenly
        // about y = 0, hence the doubling.
        Assert.Equal((length, width), (corners.Max(static c => c.Position.x), corners.Max(static c => c.Position.y) * 2));
    }
}
