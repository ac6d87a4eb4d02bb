/*
 * Holds plain shapes made of points; the triangle also tests a point by its side of each edge.
 */
namespace Brenn.Basic.Math;

public class Line
{
    public GVector2 start;
    public GVector2 end;
}

public class Polygon
{
    public Line[] lines = [];

    public Polygon() { }

    public Polygon(Line[] _lines)
    {
        lines = _lines;
    }
}

public class Triangle(GVector2 a, GVector2 b, GVector2 c)
{
    public readonly GVector2[] point = [a, b, c];

    public Triangle(GVector2[] p) : this(p[0], p[1], p[2]) { }

    public GVector2 A => point[0];
    public GVector2 B => point[1];
    public GVector2 C => point[2];

    /// <summary>Whatever the order of the corners; only on an edge the order decides.</summary>
    public bool Contain(GVector2 position)
    {
        var negative = 0;
        for (var i = 0; i < 3; i++)
        {
            if (GVector2.Cross(point[i] - position, point[i] - point[(i + 1) % 3]) < 0)
                negative++;
        }
        // Inside, the point lies on the same side of all three edges, so the signs agree: 0 or 3
        // negatives, depending on the winding. With 1 or 2 it is outside.
        return negative is 0 or 3;
    }
}
