namespace Vexa;

/// <summary>A shape that rays can hit. Nothing moves or bounces by it.</summary>
public abstract class Collider : Behaviour
{
    public override void OnEnable() => Physics.Add(this);
    public override void OnDisable() => Physics.Remove(this);

    /// <summary>Distance along the ray to the first point of the shape, or null when it misses.</summary>
    internal abstract float? Hit(Ray ray);

    /// <summary>The ray in the object's own space; its direction keeps the length of the world, so distances agree.</summary>
    private protected (Vector3 Origin, Vector3 Direction) Localize(Ray ray)
    {
        var origin = Transform.InverseTransformPoint(ray.Origin);
        return (origin, Transform.InverseTransformPoint(ray.Origin + ray.Direction) - origin);
    }
}

/// <summary>A flat shape in the plane of its object.</summary>
public abstract class Collider2D : Collider
{
    /// <summary>Middle of the shape in the object's own space.</summary>
    public Vector2 Offset;

    /// <summary>Whether a point of the shape's plane, seen from its middle, lies inside.</summary>
    private protected abstract bool Contains(Vector2 point);

    internal bool ContainsWorldPoint(Vector2 world) =>
        Contains((Vector2)Transform.InverseTransformPoint(new(world.x, world.y, Transform.Position.z)) - Offset);

    internal override float? Hit(Ray ray)
    {
        var normal = Transform.Forward;
        var slope = Vector3.Dot(ray.Direction, normal);
        if (slope == 0)
            return null;
        var distance = Vector3.Dot(Transform.Position - ray.Origin, normal) / slope;
        return distance >= 0 && Contains((Vector2)Transform.InverseTransformPoint(ray.GetPoint(distance)) - Offset) ? distance : null;
    }
}
