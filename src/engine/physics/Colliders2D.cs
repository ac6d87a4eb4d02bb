namespace Vexa;

public sealed class BoxCollider2D : Collider2D
{
    [Setting] private Vector2 size = new(1, 1);

    public Vector2 Size
    {
        get => size;
        set => size = value;
    }

    private protected override bool Contains(Vector2 point) => MathF.Abs(point.x) <= size.x / 2 && MathF.Abs(point.y) <= size.y / 2;
}

public sealed class CircleCollider2D : Collider2D
{
    [Setting] private float radius = 0.5f;

    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    private protected override bool Contains(Vector2 point) => point.SqrMagnitude <= radius * radius;
}
