namespace Vexa;

public sealed class BoxCollider : Collider
{
    [Setting] private Vector3 center;
    [Setting] private Vector3 size = Vector3.One;

    public Vector3 Center
    {
        get => center;
        set => center = value;
    }

    public Vector3 Size
    {
        get => size;
        set => size = value;
    }

    internal override float? Hit(Ray ray)
    {
        var (origin, direction) = Localize(ray);
        float near = 0, far = float.MaxValue;
        return Slab(origin.x - center.x, direction.x, size.x / 2, ref near, ref far)
            && Slab(origin.y - center.y, direction.y, size.y / 2, ref near, ref far)
            && Slab(origin.z - center.z, direction.z, size.z / 2, ref near, ref far) ? near : null;
    }

    private static bool Slab(float origin, float direction, float half, ref float near, ref float far)
    {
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
    [Setting] private Vector3 center;
    [Setting] private float radius = 0.5f;

    public Vector3 Center
    {
        get => center;
        set => center = value;
    }

    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    internal override float? Hit(Ray ray)
    {
        var (origin, direction) = Localize(ray);
        origin -= center;
        var a = direction.SqrMagnitude;
        var b = Vector3.Dot(origin, direction);
        var c = origin.SqrMagnitude - radius * radius;
        var root = b * b - a * c;
        if (a == 0 || root < 0)
            return null;
        var near = (-b - MathF.Sqrt(root)) / a;
        var far = (-b + MathF.Sqrt(root)) / a;
        return far < 0 ? null : MathF.Max(near, 0);
    }
}
