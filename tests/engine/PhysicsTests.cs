/*
 * Places colliders in an otherwise empty scene and asks Physics for what a ray or a point meets.
 * Place puts a collider on a new object in the plane y = 0; the tests then shape it and compare
 * the hits with distances worked out by hand.
 */
using Vexa;
using Xunit;

namespace Tests;

public class PhysicsTests : TestWorld
{
    private static T Place<T>(float x, float z, int layer = 0) where T : Collider
    {
        var o = new SceneObject(typeof(T).Name) { Layer = layer };
        o.Transform.Position = new(x, 0, z);
        return o.AddComponent<T>();
    }

    [Fact]
    public void Rays_find_the_nearest_collider_of_their_layers()
    {
        var far = Place<SphereCollider>(0, 10);
        var near = Place<BoxCollider>(0, 5);
        near.Transform.LocalScale = new(2, 2, 2);
        var flat = Place<BoxCollider2D>(0, 3, layer: 4);
        Place<BoxCollider>(5, 2);
        // Starts at z = -5. The near box is scaled to a depth of 2 around z = 5, so its front is
        // at 4 and the distance is 9. The box at x = 5 is well aside of the ray.
        var ray = new Ray(new(0.4f, 0, -5), Vector3.Forward);

        Assert.True(Physics.Raycast(ray, out var hit));
        Assert.Same(near, hit.Collider);
        Assert.Equal(9, hit.Distance, 3);
        var hits = new List<RayHit>();
        Physics.RaycastAll(ray, hits);
        // The list must be in order of distance, whatever the order of creation.
        Assert.Equal([flat, near, far], hits.Select(h => h.Collider));

        near.Enabled = false;
        Assert.True(Physics.Raycast(ray, out hit) && hit.Collider == far);
        // A flat box of size 1 reaches to 0.5, so 0.4 is inside and 0.6, asked next, is outside.
        Assert.Same(flat, Physics.FindAtPoint(new(0.4f, 0.4f), 1 << 4));
        Assert.Null(Physics.FindAtPoint(new(0.4f, 0.6f)));
    }

    [Theory]
    [InlineData(4, 0, -5, 13f)] // Through the seam of the front side
    [InlineData(4.9f, 0.4f, -5, 13f)]
    [InlineData(4, 0, 10, 2f)] // From inside
    [InlineData(5.1f, 0, -5, null)]
    [InlineData(4, 0.6f, -5, null)]
    [InlineData(4, 0, 13, null)]
    public void A_mesh_is_hit_at_its_nearest_triangle(float x, float y, float z, float? expected)
    {
        // Scaled, the cube spans x from 3 to 5 and z from 8 to 12. A ray from z = -5 goes 13, one
        // from its middle meets the far side after 2, and one from 13 has already passed it.
        var collider = Place<MeshCollider>(4, 10);
        collider.Transform.LocalScale = new(2, 1, 4);
        var ray = new Ray(new(x, y, z), Vector3.Forward);
        // Without a mesh there is nothing to hit; the filter added next lends the collider the
        // mesh that is shown.
        Assert.False(Physics.Raycast(ray, out _));
        collider.SceneObject.AddComponent<MeshFilter>().Mesh = Mesh.Cube;
        Assert.Equal(expected, Physics.Raycast(ray, out var hit) ? MathF.Round(hit.Distance, 3) : null);

        // Its own mesh comes before the one that is shown, even when its triangles name vertices that it lacks.
        collider.Mesh = new() { Vertices = [default], Triangles = [0, 1, -2] };
        Assert.False(Physics.Raycast(ray, out _));
    }

    [Theory]
    [InlineData(1, 0.09f, true)]
    [InlineData(2.05f, 1.5f, true)]
    [InlineData(1, 0.11f, false)]
    [InlineData(2, 2.2f, false)] // Beyond the end
    [InlineData(1, 1, false)] // Between the ends
    public void An_edge_is_hit_only_near_its_line(float x, float y, bool expected)
    {
        // The doubled point makes a piece of no length, which must not upset the distance to the
        // line. The ends are not joined, so the point (1, 1) between them is a miss.
        var edge = Place<EdgeCollider2D>(10, 3);
        (edge.Points, edge.Radius, edge.Offset) = ([new(0, 0), new(2, 0), new(2, 0), new(2, 2)], 0.1f, new(0, 5));
        var point = new Vector2(10 + x, 5 + y);
        var hits = new List<RayHit>();
        Physics.RaycastAll(new(point, Vector3.Forward), hits);
        // The point query and the ray must agree in each case.
        Assert.Equal((expected, expected), (Physics.FindAtPoint(point) == edge, hits.Count == 1));
    }
}
