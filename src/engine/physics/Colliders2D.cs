namespace Vexa;

public sealed class BoxCollider2D : Collider2D
{
    public Vector2 Size = new(1, 1);

    private protected override bool Contains(Vector2 point) => MathF.Abs(point.x) <= Size.x / 2 && MathF.Abs(point.y) <= Size.y / 2;
}

public sealed class CircleCollider2D : Collider2D
{
    public float Radius = 0.5f;

    private protected override bool Contains(Vector2 point) => point.SqrMagnitude <= Radius * Radius;
}
