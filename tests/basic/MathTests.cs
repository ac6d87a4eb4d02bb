/*
 * Checks the maths helpers: angles in degrees, vectors, curves, a triangle test, a tree of running
 * sums and the cutting of polygons into triangles. The expected values are small enough to work
 * out by hand, and several fix what happens at an edge, such as division by zero or an index out
 * of range.
 */
using Brenn.Basic;
using Brenn.Basic.Math;
using Xunit;

namespace Tests;

public class MathTests
{
    /// <summary>
    /// The arguments are x, then y, the reverse of MathF.Atan2. Results run from 0 up to 360 and
    /// not into the negative, so straight down is 270, and the zero vector gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 1, 90)]
    [InlineData(0, -1, 270)]
    [InlineData(-1, 0, 180)]
    [InlineData(1, 1, 45)]
    [InlineData(-1, 1, 135)]
    [InlineData(-1, -1, 225)]
    [InlineData(1, -1, 315)]
    public void Direction_of_a_vector(float x, float y, float degrees) =>
        Assert.Equal(degrees, GMath.Atan(x, y), 1e-4f);

    [Fact]
    public void Angles_are_in_degrees() =>
        Assert.Equal(
            [0.5f, 0.5f, 1, 30, 60],
            new[] { GMath.Sin(30), GMath.Cos(60), GMath.Tan(45), GMath.ASin(0.5f), GMath.Acos(0.5f) }.Select(x => MathF.Round(x, 4)));

    [Fact]
    public void Steps_and_wraps()
    {
        // Wrapping leaves 180 as it is and does not turn it into -180; 540 - 360 = 180 and -190 +
        // 360 = 170.
        Assert.Equal((180, 170), (GMath.AngleDegWrap(540), GMath.AngleDegWrap(-190)));
        // The short way from 10 to 350 is 20 degrees down through 0. A step of 30 covers it and
        // stops at -10, the same direction as 350 but without a jump; a step of 5 gets to 5.
        Assert.Equal((-10, 5), (GMath.GetNearAngle(10, 350, 30), GMath.GetNearAngle(10, 350, 5)));
        // A step stops at its target, so 9 goes to 10 and not to 12.
        Assert.Equal((3, 10, 7), (GMath.Tend(0, 10, 3), GMath.Tend(9, 10, 3), GMath.Tend(10, 0, 3)));
        Assert.Equal((0, 1, 0.5f), (GMath.Clamp01(-5), GMath.Clamp01(7), GMath.Clamp01(0.5f)));
    }

    [Fact]
    public void Vectors()
    {
        Assert.Equal(5, new GVector2(3, 4).magnitude);
        Assert.Equal(GVector2.Zero, GVector2.Zero.normal);
        // Division by zero leaves the number as it was, and member by member in the next line: 2 /
        // 2 = 1, but 8 / 0 stays 8.
        Assert.Equal(new GVector2(1, 2), new GVector2(1, 2) / 0);
        Assert.Equal(new GVector2(1, 8), new GVector2(2, 8) / new GVector2(2, 0));
        // An index beyond the two members gives this number and no exception.
        Assert.Equal(-999999, GVector2.One[2]);
        // The angle is counted one way round, so swapping the vectors gives 360 minus the first
        // result.
        Assert.Equal((90, 270),
            (GVector2.Angle(GVector2.UnitY, GVector2.UnitX), GVector2.Angle(GVector2.UnitX, GVector2.UnitY)));
        // The second member goes to z, and y becomes 0.
        Assert.Equal(new Vexa.Vector3(1, 0, 2), new GVector2(1, 2).ToVector3());
        Assert.Equal("x:0.1234568 y:3", new GVector2(0.12345678f, 3).ToString());
        // 2 * (1, 2, 2.5) - (2, 1, 1) is (0, 3, 4), whose length is 5.
        Assert.Equal(new GVector3(0, 0.6f, 0.8f), (2 * new GVector3(1, 2, 2.5f) - new GVector3(2, 1, 1)).normal);
    }

    [Fact]
    public void Curves_meet_their_points()
    {
        GVector2 a = new(0, 1), b = new(2, 3), c = new(4, 1), d = new(5, 5);
        // CatmullRom runs from its second point to its third, while Hermite runs from its first to
        // its third. The remaining arguments only shape the way between.
        Assert.Equal((b, c), (GVector2.CatmullRom(a, b, c, d, 0), GVector2.CatmullRom(a, b, c, d, 1)));
        Assert.Equal((a, c), (GVector2.Hermite(a, b, c, d, 0), GVector2.Hermite(a, b, c, d, 1)));
        // Evenly spaced points on a line give the line.
        Assert.Equal(new GVector2(1.25f, 0), GVector2.CatmullRom(new(0, 0), new(1, 0), new(2, 0), new(3, 0), 0.25f));
    }

    [Fact]
    public void Triangle_contains_whatever_its_order()
    {
        // The points a, b, c and a, c, b go round in opposite directions, so a test that relied on
        // one sign would fail for one of them.
        GVector2 a = new(0, 0), b = new(1, 0), c = new(0, 1), inside = new(0.2f, 0.2f);
        Assert.True(new Triangle(a, b, c).Contain(inside) && new Triangle(a, c, b).Contain(inside));
        Assert.False(new Triangle(a, b, c).Contain(new(1, 1)) || new Triangle(a, c, b).Contain(new(1, 1)));
    }

    [Fact]
    public void NumberTree_sums_what_was_set_last()
    {
        var tree = new NumberTree(5);
        for (var i = 0; i < 5; i++)
        {
            // The 100 must vanish from the sums when the real value is set. Sum includes its
            // index, so Sum(2) is 0 + 1 + 2 = 3.
            tree.Set(i, 100);
            tree.Set(i, i);
        }
        Assert.Equal((0, 3, 10, 3), (tree.Sum(-1), tree.Sum(2), tree.Sum(4), tree.Get(3)));
        Assert.Equal("[NumberTree Set] argument out of range", Assert.Throws<Exception>(() => tree.Set(5, 0)).Message);
        Assert.Throws<IndexOutOfRangeException>(() => tree.Sum(5));
    }

    [Fact]
    public void Polygons_fall_into_triangles()
    {
        GVector2[] square = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        Assert.Equal([3, 0, 1, 3, 1, 2], BrennAlgorithm.PolygonTriangulation(square));
        Assert.Equal([2, 0, 1], BrennAlgorithm.PolygonTriangulation(square[..3]));
        // The same square in the other direction is refused: the corners must go clockwise, with y
        // pointing up.
        Assert.Equal("Error index == -1 ; h = 0 ; polygonCount = 4",
            Assert.Throws<Exception>(() => BrennAlgorithm.PolygonTriangulation(square.Reverse())).Message);

        // An arrow head with a dent: the triangles cover its area exactly, all the same way round.
        GVector2[] arrow = [new(0, 0), new(1, 2), new(0, 4), new(5, 2)];
        var triangles = BrennAlgorithm.PolygonTriangulation(arrow).Partition(3);
        var areas = triangles.Map(t => GVector2.Cross(arrow[t[2]] - arrow[t[0]], arrow[t[1]] - arrow[t[0]]) / 2);
        // The outer triangle has an area of 10 and the dent at (1, 2) takes 2 from it, which
        // leaves 8. As the areas are signed, a triangle turned the wrong way would lower the sum.
        Assert.Equal(8, areas.Reduce((sum, area) => sum + area));
        Assert.True(areas.HasEvery(area => area > 0));
    }
}
