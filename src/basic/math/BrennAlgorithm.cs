/*
 * Splits a simple polygon into triangles, given as indices into the points passed in.
 * PolygonTriangulation makes a VertexInfo for each point, linked to its neighbours by index, then
 * repeatedly asks SharpestEar for a corner, emits its triangle and links the two neighbours to
 * each other. UpdateVertexInfo sorts out the inward corners cheaply, while the costly test in
 * JudgeVertexVaild waits until SharpestEar needs it. Clipped corners stay in the sequence, only
 * marked, so that an index keeps pointing at the same corner.
 */
using Brenn.Basic.Math;

namespace Brenn.Basic;

/// <summary>Cuts polygons into triangles by clipping ears, the sharpest first.</summary>
public static class BrennAlgorithm
{
    /// <summary>A corner of the polygon with its present neighbours.</summary>
    public class VertexInfo
    {
        public enum VaildState
        {
            /// <summary>Bent outwards; whether it is an ear hasn't been looked at.</summary>
            NoJudge,
            /// <summary>
            /// Bent inwards, or with another point in its triangle. SharpestEar passes over such a
            /// corner until UpdateVertexInfo has judged it anew.
            /// </summary>
            Invaild,
            vaild,
        }

        public int currIndex;
        public int frontIndex;
        public int backIndex;
        public GVector2 currPosition;
        public GVector2 frontPosition;
        public GVector2 backPosition;
        public VaildState vaild;

        /// <summary>From -1, as sharp as can be, to 1, straight on.</summary>
        public float dotV;

        /// <summary>Clipped off already.</summary>
        public bool connected;
    }

    /// <summary>
    /// Three indices per triangle. The points go round clockwise (with y upwards) and the outline doesn't cross itself.
    /// </summary>
    public static Seq<int> PolygonTriangulation(IEnumerable<GVector2> polygon)
    {
        GVector2[] points = [.. polygon];
        var count = points.Length;
        // The same order as below, front, current, back, for corner 0.
        if (count == 3)
            return [2, 0, 1];
        var vertexs = Seq<VertexInfo>.Parse(count, index =>
        {
            // Adding count keeps the remainder from going negative: of five points, the first has
            // 4 as its front.
            var front = (index - 1 + count) % count;
            var back = (index + 1) % count;
            var info = new VertexInfo
            {
                currIndex = index,
                frontIndex = front,
                backIndex = back,
                currPosition = points[index],
                frontPosition = points[front],
                backPosition = points[back],
            };
            UpdateVertexInfo(info);
            return info;
        });

        var triangles = new Seq<int>();
        // Each round takes one corner away, and the last round also emits the three that are left,
        // which makes count - 2 triangles. The clockwise square (0,0), (0,1), (1,1), (1,0) gives
        // 3, 0, 1 and 3, 1, 2. One or two points give none.
        for (var h = 0; h < count - 3; h++)
        {
            // No corner can be clipped. A convex outline of four or more points that goes round
            // counterclockwise ends here, as its corners all count as bent inwards.
            var ear = SharpestEar(vertexs)
                ?? throw new Exception($"Error index == -1 ; h = {h} ; polygonCount = {count}");
            var front = vertexs[ear.frontIndex];
            var back = vertexs[ear.backIndex];
            triangles.Add([ear.frontIndex, ear.currIndex, ear.backIndex]);
            ear.connected = true;

            back.frontIndex = ear.frontIndex;
            back.frontPosition = ear.frontPosition;
            front.backIndex = ear.backIndex;
            front.backPosition = ear.backPosition;
            // New neighbours mean a new angle and a new triangle, so earlier verdicts on these two
            // no longer hold. An ear elsewhere stays one, since clipping only takes points away.
            UpdateVertexInfo(back);
            UpdateVertexInfo(front);
            if (h == count - 4)
                triangles.Add([back.frontIndex, back.currIndex, back.backIndex]);
        }
        return triangles;
    }

    private static VertexInfo? SharpestEar(Seq<VertexInfo> vertexs)
    {
        VertexInfo? sharpest = null;
        for (var i = 0; i < vertexs.Count; i++)
        {
            var info = vertexs[i];
            // While nothing is found yet, the comparison with null is false and the corner is
            // looked at. Of equally sharp ears the first wins.
            if (info.connected || info.vaild == VertexInfo.VaildState.Invaild || info.dotV >= sharpest?.dotV)
                continue;
            if (info.vaild == VertexInfo.VaildState.NoJudge)
                JudgeVertexVaild(i, vertexs);
            if (info.vaild == VertexInfo.VaildState.vaild)
                sharpest = info;
        }
        return sharpest;
    }

    public static void UpdateVertexInfo(VertexInfo info)
    {
        var a = info.frontPosition - info.currPosition;
        var b = info.currPosition - info.backPosition;
        // For a clockwise outline the cross product is negative at an outward corner: (0,0),
        // (0,1), (1,1) gives -1. Zero, a straight line, isn't ruled out here.
        info.vaild = GVector2.Cross(a, b) > 0 ? VertexInfo.VaildState.Invaild : VertexInfo.VaildState.NoJudge;
        info.dotV = GVector2.Dot(a.normal, b.normal);
    }

    /// <summary>It is an ear when no other point that is left lies in its triangle or on the border of that.</summary>
    public static void JudgeVertexVaild(int index, Seq<VertexInfo> vertexs)
    {
        var info = vertexs[index];
        var blocked = vertexs.HasAny(other => !other.connected
            && other.currIndex != info.currIndex
            && other.currIndex != info.backIndex
            && other.currIndex != info.frontIndex
            && !IsOutside(other.currPosition, info));
        info.vaild = blocked ? VertexInfo.VaildState.Invaild : VertexInfo.VaildState.vaild;
    }

    /// <summary>
    /// Inside a clockwise triangle a point is to the right of all three sides, so being left of one
    /// is enough. For (0,0), (0,1), (1,1) the point (1,0) is left of the third side only.
    /// </summary>
    private static bool IsOutside(GVector2 point, VertexInfo info) =>
        IsLeftOf(point, info.frontPosition, info.currPosition)
        || IsLeftOf(point, info.currPosition, info.backPosition)
        || IsLeftOf(point, info.backPosition, info.frontPosition);

    private static bool IsLeftOf(GVector2 point, GVector2 from, GVector2 to) =>
        GVector2.Cross(to - from, point - from) > 0;
}
