/*
 * Draws a half-transparent white square, scaled by 4 and turned by 10 degrees, over black and
 * reads the picture back. The red channel then tells inside, edge and background apart.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class SmoothEdgesTests : WindowWorld
{
    [Fact]
    public void A_slanted_edge_fades_within_a_pixel_at_any_scale_and_no_seam_shows_inside()
    {
        new SceneObject("Eye").AddComponent<Camera>().Background = Color.Black;
        var square = Add<Image>("Square", new(40, 40));
        (square.Color, square.Transform.LocalEulerAngles, square.Transform.LocalScale) = (new(1, 1, 1, 0.5f), new(0, 0, 10), Vector3.One * 4);
        square.SceneObject.AddComponent<SmoothEdges>();
        Show();

        var inside = Seen(0, 0).r;
        var rows = Enumerable.Range(-50, 100).Select(y => Enumerable.Range(-120, 240).Select(x => Seen(x, y).r).ToArray()).ToArray();
        // Overlapping pieces would blend twice at half opacity and show brighter than the middle.
        Assert.All(rows, row => Assert.Equal(inside, row.Max()));
        // Each row crosses two edges.
        Assert.InRange(rows.Average(row => row.Count(red => red > 0 && red < inside)), 1.8, 2.2);
    }
}
