/*
 * Checks what the editor gizmos draw by turning the line quads of a frame back into text. A test
 * builds objects under one world object, sets Application.IsEditor when lines are wanted, steps a
 * frame through NextLines and compares the ends in pixels. The two Application flags are static
 * and outlive a test, so Dispose puts them back.
 */
using Orlith;
using Vexa;
using Xunit;

namespace Tests;

/// <summary>The client's own camera shows a unit of the world as 100 pixels, with the origin in the middle.</summary>
public class GizmoTests(RunningClient client) : ScreenTest(client)
{
    private readonly SceneObject world = new("world");

    public override void Dispose()
    {
        (Application.IsEditor, Application.IsPlaying) = (false, true);
        EngineObject.DestroyImmediate(world);
        base.Dispose();
    }

    /// <summary>The next frame's lines, in pixels from the middle of the screen.</summary>
    private string[] NextLines()
    {
        Client.Host.Step();
        return [.. Gizmos.DrawList.Vertices.ToArray().Chunk(4).Select(static quad =>
        {
            // Vertices 0 and 1 are one end of a line, 2 and 3 the other, and each end reaches a
            // pixel too far: a line from 0 to 100 is drawn from -1 to 101 and read back as 0>100.
            var (from, to) = ((quad[0].Position + quad[1].Position) / 2, (quad[2].Position + quad[3].Position) / 2);
            var cap = (to - from).Normalized;
            return $"{Place(from + cap)}>{Place(to - cap)}";
        })];

        // Adding 0 turns a negative zero into a plain one, which would otherwise print as "-0".
        static string Place(Vector3 point) => $"{MathF.Round(point.x - 540) + 0},{MathF.Round(point.y - 960) + 0}";
    }

    [Fact]
    public void An_outline_closes_and_is_drawn_only_in_the_editor()
    {
        AddTree("- Shape\n  DrawPolygn\n    color: red\n  - A\n  - B\n    at: 1, 0\n  - C\n    at: 0, 1", world.Transform);
        Assert.DoesNotContain("0,0>100,0", NextLines());
        Application.IsEditor = true;
        Assert.Equal(["0,0>100,0", "100,0>0,100", "0,100>0,0"], NextLines());
        world.SetActive(false);
        Assert.Empty(NextLines());
    }

    [Fact]
    public void Boxes_balls_and_viewports_stand_where_their_objects_do()
    {
        Application.IsEditor = true;
        var box = AddTree("- Box\n  at: 1, 0\n  DrawCube\n    center: 0, 2\n    size: 2, 4, 1", world.Transform);
        // The box spans x 0 to 2 and y 0 to 4, so its top edge is 0,400>200,400. Front and back
        // fall on the same pixels, hence two of the twelve edges.
        var edges = NextLines();
        Assert.Equal((12, 2), (edges.Length, edges.Count(static edge => edge == "0,400>200,400")));
        box.SetActive(false);

        var viewport = AddTree("- Viewport\n  size: 300, 400\n  - Panel\n    BrennScrollPanel");
        Assert.Contains("-150,200>150,200", NextLines());
        viewport.SetActive(false);

        AddTree("- Ball\n  at: 1, 0\n  DrawPoint\n    r: 0.5", world.Transform);
        Client.Host.Step();
        // Assert.All passes on an empty list, so the count is checked first.
        Assert.NotEqual(0, Gizmos.DrawList.VertexCount);
        Assert.All(Gizmos.DrawList.Vertices.ToArray(), static vertex => Assert.Equal(50, Vector2.Distance(vertex.Position, new(640, 960)), 2));
    }

    [Fact]
    public void The_line_of_a_point_test_stays_five_seconds()
    {
        RayCastTool.Get2DRayCastObjFirst(default, 1);
        Application.IsEditor = true;
        RayCastTool.Get2DRayCastObjFirst(new(1, 2), 1);
        Client.Host.Step(1, 4.9);
        Assert.Equal(["100,200>100,200"], NextLines());
        // 4.9 and 0.2 seconds make 5.1, just past the five.
        Client.Host.Step(1, 0.2);
        Assert.Empty(NextLines());
    }

    [Fact]
    public void A_mesh_is_written_to_the_log()
    {
        var info = world.AddComponent<MeshInfo>();
        info.GetMeshInfo();
        Assert.Equal("Log: MeshFilter 不存在", Client.Log[^1]);
        world.AddComponent<MeshFilter>().Mesh = Mesh.Cube;
        info.GetMeshInfo();
        Assert.StartsWith("Log: verCount:24 triCount:36\n(-0.50, -0.50, -0.50)\n", Client.Log[^1]);
        // One line break follows the heading and one each of the 24 vertices.
        Assert.Equal(25, Client.Log[^1].Count('\n'));
    }

    [Fact]
    public void The_marker_of_a_view_fits_it_while_editing_and_hides_in_play()
    {
        const string Tree = "- Eye\n  at: 1, 2, -4\n  Camera\n  CamViewShow\n    cam: .\n    camView: ./Marker\n  - Marker\n    at: 3, 3, 10";
        var played = AddTree(Tree, world.Transform);
        Client.Host.Step();
        Assert.False(played.ActiveSelf);
        Application.IsPlaying = false;
        var marker = AddTree(Tree, world.Transform).Transform.GetChild(0);
        Client.Host.Step();
        // At the marker's distance of 10 the height is 2 * 10 * tan 30° = 11.55, and -4 + 10 gives
        // z 6.
        Assert.Equal("(1.00, 2.00, 6.00) (6.07, 11.55, 1.00)", $"{marker.Position} {marker.LocalScale}");
    }
}
