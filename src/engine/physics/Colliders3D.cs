/*
 * Finds where a ray enters a box or a sphere, working in the object's own space through Localize.
 * A ray that starts inside hits at 0, and a shape wholly behind the origin is missed.
 */
namespace Vexa;

public sealed class BoxCollider : Collider
{
    public Vector3 Center;
    public Vector3 Size = Vector3.One;

    internal override float? Hit(Ray ray)
    {
        var (origin, direction) = Localize(ray);
        float near = 0, far = float.MaxValue;
        return Slab(origin.x - Center.x, direction.x, Size.x / 2, ref near, ref far)
            && Slab(origin.y - Center.y, direction.y, Size.y / 2, ref near, ref far)
            && Slab(origin.z - Center.z, direction.z, Size.z / 2, ref near, ref far) ? near : null;
    }

    /// <summary>
    /// Cuts the stretch from near to far down to what lies between two opposite faces; false once
    /// nothing is left. Origin -2, direction 1 and half 0.5 give 1.5 to 2.5.
    /// </summary>
    private static bool Slab(float origin, float direction, float half, ref float near, ref float far)
    {
        // A ray parallel to the faces never crosses them, so its origin alone decides.
        if (direction == 0)
            return MathF.Abs(origin) <= half;
        var a = (-half - origin) / direction;
        var b = (half - origin) / direction;
        near = MathF.Max(near, MathF.Min(a, b));
        far = MathF.Min(far, MathF.Max(a, b));
        return near <= far;
    }
}

public sealed class SphereCollider : Collider
{
    public Vector3 Center;
    public float Radius = 0.5f;

    internal override float? Hit(Ray ray)
    {
        var (origin, direction) = Localize(ray);
        origin -= Center;
        var a = direction.SqrMagnitude;
        var b = Vector3.Dot(origin, direction);
        var c = origin.SqrMagnitude - Radius * Radius;
        var root = b * b - a * c;
        if (a == 0 || root < 0)
            return null;
        var near = (-b - MathF.Sqrt(root)) / a;
        var far = (-b + MathF.Sqrt(root)) / a;
        return far < 0 ? null : MathF.Max(near, 0);
    }
}
