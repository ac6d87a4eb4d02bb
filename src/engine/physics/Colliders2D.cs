/*
 * Decides whether a point lies in a box, a circle or a thick line. Collider2D passes it in the
 * object's own space with Offset taken off, so sizes and radii here scale with the object.
 */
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

/// <summary>An open line through points. It encloses nothing: only what comes near the line hits it.</summary>
public sealed class EdgeCollider2D : Collider2D
{
    public Vector2[] Points = [new(-0.5f, 0), new(0.5f, 0)];

    /// <summary>Half the line's thickness.</summary>
    public float Radius = 0.05f;

    private protected override bool Contains(Vector2 point)
    {
        for (var i = 1; i < Points.Length; i++)
        {
            var (from, to) = (Points[i - 1], Points[i]);
            // How far along the segment the point projects: from (0, 0) to (2, 0), x = 1 gives 2 /
            // 4 = 0.5. Equal ends have no length to divide by.
            var along = from == to ? 0 : Vector2.Dot(point - from, to - from) / (to - from).SqrMagnitude;
            if (Vector2.Distance(point, Vector2.Lerp(from, to, along)) <= Radius)
                return true;
        }
        return false;
    }
}
