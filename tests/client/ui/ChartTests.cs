/*
 * Checks the radar chart drawn by PolygonImage: where its corners lie, how its outline is built,
 * which area is hit and how weights change. Most tests build a chart of 300 by 200 and read its
 * mesh, in which the filling comes first with three vertices per axis, followed by the outline
 * with six per edge. Expected positions are relative to the centre of the chart.
 */
using Vexa;
using Vexa.UI;
using Xunit;

namespace Tests;

public class ChartTests(RunningClient client) : ScreenTest(client)
{
    private PolygonImage AddChart(params float[] weights)
    {
        var chart = Add<PolygonImage>(300, 200);
        chart.edgeWeights = new() { Weights = [.. weights] };
        return chart;
    }

    private static void AssertAt(float x, float y, Vector2 point) => Assert.True(Vector2.Distance(new(x, y), point) < 0.01f, $"{point} is not ({x}, {y})");

    [Fact]
    public void Axes_go_counter_clockwise_from_the_top_and_markers_ride_on_them()
    {
        var chart = AddTree("""
            - chart
              size: 200, 100
              PolygonImage
                centerAlpha: 0.2
                edgeWeights:
                  m_Weights:
                    * 1
                    * 1
                    * 1
              - p_dian1
              - p_dian2
                size: 10, 10
            """).GetComponent<PolygonImage>()!;
        var mesh = MeshOf(chart);
        // The radius is half the shorter side, here 50. Axis 1 stands at 90 + 120 = 210 degrees,
        // which gives (-43.3, -25).
        AssertAt(0, 50, chart.pointList[0]);
        AssertAt(-43.3f, -25, chart.pointList[1]);
        // An alpha of 0.2 is 51 of 255 and covers the 9 vertices of the filling; the outline's 18
        // stay opaque.
        Assert.Equal([.. Enumerable.Repeat(51, 9), .. Enumerable.Repeat(255, 18)], mesh.Select(vertex => (int)vertex.Color.a));

        chart.edgeWeights!.SetWeight(1, 0.5f);
        Client.Host.Step();
        var marker = (RectTransform)chart.Transform.Find("p_dian2")!;
        // Marker names count from 1, so p_dian2 belongs to axis 1 and sits halfway out at weight
        // 0.5.
        AssertAt(-21.65f, -12.5f, marker.AnchoredPosition);
        Assert.Equal(0.75f, marker.LocalScale.x);
        AssertFramesAllocateNothing();
    }

    [Fact]
    public void The_outline_is_mitred_also_where_two_edges_lie_in_one_line()
    {
        var square = MeshOf(AddChart(1, 1, 1, 1));
        // The outline reaches 5 beyond each edge, so at a right angle its corner lies 5 * sqrt(2)
        // further out. Vertex 12 is the first after the filling.
        AssertAt(0, 100 + 5 * MathF.Sqrt(2), square[13].Position);
        AssertAt(-100 - 5 * MathF.Sqrt(2), 0, square[15].Position);

        // A triangle with further corners in the middle of its sides; the fourth axis points down.
        AssertAt(0, -55, MeshOf(AddChart(1, 0.5f, 1, 0.5f, 1, 0.5f))[18 + 6 * 3 + 1].Position);
    }

    [Theory]
    [InlineData(new float[] { 1, 1 }, 4)]
    [InlineData(new float[] { 1, 0, 1, 1 }, 12)]
    public void Too_few_axes_give_the_plain_rectangle_and_a_corner_in_the_centre_no_outline(float[] weights, int vertices) =>
        Assert.Equal(vertices, MeshOf(AddChart(weights)).Length);

    [Fact]
    public void Only_the_filling_is_hit()
    {
        var chart = AddChart(1, 1, 1, 1);
        Client.Host.Step();
        bool Hits(float x, float y) => EventSystem.IsOverCanvas(new(540 + x, 960 + y));
        // The edge runs along x + y = 100: (49, 49) is inside, while (52, 52) lies on the outline
        // only.
        Assert.Equal((true, true, true, false), (Hits(0, 0), Hits(49, 49), Hits(-30, -60), Hits(52, 52)));
        Client.Log.Clear();
        chart.edgeWeights = null;
        Assert.False(Hits(0, 0));
        Assert.Empty(Client.Log);
    }

    [Fact]
    public void Scripts_set_weights_within_bounds_and_move_them_beyond()
    {
        using var game = StartScripts();
        var edge = AddChart(1, 1, 1).edgeWeights!;
        ScriptedGame.Run("""
            edge = Vexa.SceneObject.Find('element'):GetComponent(PolygonImage).edgeWeights
            edge:SetWeight(0, 0) edge:SetWeight(1, 2) edge:SetWeight(3, 0.5) edge:SetWeightTween(-1, 0.5, 1)
            edge:SetWeightTween(2, 0.1, 2) edge:SetWeightTween(2, 1.2, 0.5)
            """);
        // An axis that came after the first tween.
        edge.Weights!.Add(1);
        edge.SetWeightTween(3, 0.25f, 0.5f);
        Client.Host.Step(10, 0.25);
        // SetWeight keeps 0 at 0.01 and 2 at 1, and indexes out of range do nothing. The second
        // tween on axis 2 replaces the first, which would have ended at 0.1 after 2 s, and may
        // pass 1.
        Assert.Equal([0.01f, 1, 1.2f, 0.25f], edge.Weights);
    }
}
