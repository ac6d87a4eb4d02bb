/*
 * Checks how a mesh is bent by bones and how faulty mesh text is refused. The first test reads a
 * mesh, instantiates an arm that uses it and compares the vertices that WorldBatcher collects as
 * the lower bone is turned and then destroyed. The second appends one bad line to a valid vertex
 * and expects the reader to name the mistake.
 */
using System.Text;
using Vexa;
using Xunit;

namespace Tests;

public class SkinnedMeshTests : TestWorld
{
    private static Mesh Read(string text) => (Mesh)AssetReader.Read("a.mesh", Encoding.UTF8.GetBytes(text), typeof(Mesh), static (_, _) => null)!;

    [Fact]
    public void Vertices_follow_their_bones_and_else_the_object()
    {
        // The bones' places here are their rest pose. The last vertex hangs on bone 2, for which
        // the renderer below has no object.
        var mesh = Read("""
            bone: at 0, 0
            bone: at 0, 4; turn 90
            bone: at 9, 9
            vertex: at 1, 0
            vertex: at 0, 8; bones 1
            vertex: at 0, 8; bones 0:1, 1:3
            vertex: at 2, 0; bones 2
            triangles: 0 1 2, 0 2 3
            """);
        var arm = EngineObject.Instantiate(TreeFile.Read("""
            - Arm
              at: 10, 0
              SkinnedMeshRenderer
                mesh: arm.mesh
                bones:
                  * ./Upper
                  * ./Upper/Lower
              - Upper
                - Lower
                  at: 0, 4
                  turn: 90
            """, "arm").Build((_, _) => mesh)[0]);
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        var world = new WorldBatcher();
        string Seen()
        {
            Host.Step();
            return string.Join(", ", world.Collect(camera, camera.ToClip).Vertices.ToArray().Select(static v => $"{v.Position.x:F0} {v.Position.y:F0}"));
        }
        // Upper and Lower stand as in the rest pose, so the mesh only moves by the arm's 10.
        Assert.Equal("11 0, 10 8, 10 8, 12 0", Seen());
        var lower = arm.Transform.Find("Upper/Lower")!;
        lower.LocalEulerAngles = default;
        // Vertex 1 is 4 above its bone; turning the bone back by 90 lays that to the right, at
        // (14, 4). Vertex 2 has weights 1 and 3, so it is a quarter of (10, 8) and three quarters
        // of (14, 4), which is (13, 5).
        Assert.Equal("11 0, 14 4, 13 5, 12 0", Seen());
        EngineObject.DestroyImmediate(lower.SceneObject);
        // With its bone gone, a vertex follows the object as if it had none.
        Assert.Equal("11 0, 10 8, 10 8, 12 0", Seen());
    }

    [Theory]
    [InlineData("triangles: 0 0 1", "no vertex 1")]
    [InlineData("triangles: 0 0", "no triangle")]
    [InlineData("vertex: bones 0", "no bone 0")]
    [InlineData("vertex: place 1, 2", "\"place\" means nothing")]
    public void A_faulty_mesh_is_refused_when_it_is_read(string line, string complaint) =>
        Assert.Contains(complaint, Assert.Throws<FormatException>(() => Read("vertex: at 0, 0\n" + line)).Message);
}
