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
        var ray = new Ray(new(0.4f, 0, -5), Vector3.Forward);

        Assert.True(Physics.Raycast(ray, out var hit));
        Assert.Same(near, hit.Collider);
        Assert.Equal(9, hit.Distance, 3);
        var hits = new List<RayHit>();
        Physics.RaycastAll(ray, hits);
        Assert.Equal([flat, near, far], hits.Select(h => h.Collider));

        near.Enabled = false;
        Assert.True(Physics.Raycast(ray, out hit) && hit.Collider == far);
        Assert.Same(flat, Physics.FindAtPoint(new(0.4f, 0.4f), 1 << 4));
        Assert.Null(Physics.FindAtPoint(new(0.4f, 0.6f)));
    }
}
