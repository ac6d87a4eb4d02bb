namespace Vexa.Tweens;

/// <summary>How the points of a path are joined.</summary>
public enum PathShape
{
    Straight = 0,

    /// <summary>By a curve through all of them.</summary>
    Smooth = 1,

    /// <summary>They come in threes: two that pull the curve, then the one that it goes to.</summary>
    Bezier = 2,
}

/// <summary>How an object on a path turns.</summary>
public enum PathFacing
{
    /// <summary>Not at all.</summary>
    None = 0,

    /// <summary>Its z points ahead, as a thing in space does.</summary>
    Forward = 1,

    /// <summary>Its y points ahead, as a picture of something seen from above does.</summary>
    TopDown = 2,

    /// <summary>Its x points ahead; going left it is mirrored, and so never upside down.</summary>
    Sideways = 3,
}

/// <summary>Takes an object from where it is through points, at an even speed. When relative, they count from its start.</summary>
internal sealed class PathTween(Transform transform, bool local, Vector3[] points, float seconds, PathShape shape, PathFacing facing)
    : Vector3Tween(
        local ? () => transform.LocalPosition : () => transform.Position,
        local ? value => transform.LocalPosition = value : value => transform.Position = value,
        LastOf(points, shape), seconds, transform)
{
    private const int LinesPerCurve = 32;
    private const float Degrees = 180 / MathF.PI;

    private readonly Transform place = transform;
    private readonly bool isLocal = local;
    private readonly PathShape shape = shape;
    private readonly Vector3[] between = points[..^1];

    // The path as short lines, with the distance from the start to each of their ends.
    private readonly List<Vector3> corners = [];
    private readonly List<float> distances = [];
    private (Vector3, Vector3, bool)? tracedFor;

    private static Vector3 LastOf(Vector3[] points, PathShape shape) =>
        points.Length == 0 ? throw new ArgumentException("A path needs a point.")
        : shape == PathShape.Bezier && points.Length % 3 != 0 ? throw new ArgumentException("The points of a Bezier path come in threes.")
        : points[^1];

    private protected override Vector3 ValueAt(float share)
    {
        if (tracedFor != (Start, End, IsRelative))
            Trace();
        return PointAt(share - Laps) + (corners[^1] - corners[0]) * Laps;
    }

    /// <summary>How often the whole path lies behind it already.</summary>
    private float Laps => Parameters.LoopType != LoopType.Incremental ? 0 : IsFrom ? -Round : Round;

    private protected override void Apply(float share)
    {
        base.Apply(share);
        if (facing == PathFacing.None)
            return;
        share = Math.Clamp(share - Laps, 0, 1);
        var ahead = (PointAt(share + 0.01f) - PointAt(share - 0.01f)) * (IsFrom ? -1 : 1);
        if (ahead == Vector3.Zero)
            return;
        var rotation = facing switch
        {
            PathFacing.Forward => Quaternion.LookRotation(ahead),
            PathFacing.TopDown => Quaternion.Euler(0, 0, MathF.Atan2(-ahead.x, ahead.y) * Degrees),
            _ => Quaternion.Euler(0, ahead.x < 0 ? 180 : 0, MathF.Atan2(ahead.y, MathF.Abs(ahead.x)) * Degrees),
        };
        if (isLocal)
            place.LocalRotation = rotation;
        else
            place.Rotation = rotation;
    }

    private Vector3 PointAt(float share)
    {
        if (share >= 1)
            return corners[^1];
        var distance = MathF.Max(share, 0) * distances[^1];
        var found = distances.BinarySearch(distance);
        if (found >= 0)
            return corners[found];
        var next = ~found;
        return Vector3.Lerp(corners[next - 1], corners[next], (distance - distances[next - 1]) / (distances[next] - distances[next - 1]));
    }

    private void Trace()
    {
        tracedFor = (Start, End, IsRelative);
        var origin = IsRelative ? Start : Vector3.Zero;
        Vector3[] all = [Start, .. between.Append(End).Select(point => origin + point)];
        corners.Clear();
        distances.Clear();
        AddCorner(Start);
        var isRing = all.Length > 3 && all[0] == all[^1];
        for (var i = 1; i < all.Length; i += shape == PathShape.Bezier ? 3 : 1)
        {
            if (shape == PathShape.Bezier)
            {
                AddCurve(all[i - 1], all[i], all[i + 1], all[i + 2]);
            }
            else if (shape == PathShape.Smooth)
            {
                var before = i > 1 ? all[i - 2] : isRing ? all[^2] : all[0];
                var after = i < all.Length - 1 ? all[i + 1] : isRing ? all[1] : all[i];
                AddCurve(all[i - 1], all[i - 1] + (all[i] - before) / 6, all[i] - (after - all[i - 1]) / 6, all[i]);
            }
            else
            {
                AddCorner(all[i]);
            }
        }
    }

    private void AddCurve(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        for (var i = 1; i <= LinesPerCurve; i++)
        {
            var t = (float)i / LinesPerCurve;
            var u = 1 - t;
            AddCorner(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
        }
    }

    private void AddCorner(Vector3 corner)
    {
        distances.Add(corners.Count == 0 ? 0 : distances[^1] + Vector3.Distance(corners[^1], corner));
        corners.Add(corner);
    }
}
