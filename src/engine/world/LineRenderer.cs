namespace Vexa;

/// <summary>Draws a line through points, as a ribbon that faces the camera.</summary>
public sealed class LineRenderer : Renderer
{
    [Setting] private bool useWorldSpace = true;
    [Setting] private float width = 0.1f;
    [Setting] private List<Vector3> points = [];
    [Setting] private Gradient colorGradient = new();

    /// <summary>Whether the points are places in the world or count from the object.</summary>
    public bool UseWorldSpace { get => useWorldSpace; set => Set(ref useWorldSpace, value); }

    /// <summary>In the same units as the points, so below a canvas a line of the object's own grows with the screen.</summary>
    public float Width { get => width; set => Set(ref width, value); }

    /// <summary>Colour and opacity from the first point to the last.</summary>
    public Gradient ColorGradient
    {
        get => colorGradient;
        set
        {
            // The same one may come back with other keys.
            colorGradient = value;
            Mark();
        }
    }

    public int PositionCount
    {
        get => points.Count;
        set
        {
            if (value < points.Count)
                points.RemoveRange(value, points.Count - value);
            while (points.Count < value)
                points.Add(default);
            Mark();
        }
    }

    public Vector3 GetPosition(int index) => points[index];

    public void SetPosition(int index, Vector3 position)
    {
        points[index] = position;
        Mark();
    }

    internal override void Draw(DrawList list, Vector3 forward)
    {
        var count = points.Count;
        if (count < 2)
            return;
        list.Reserve(count * 2, (count - 1) * 6, out var corners, out var indices);
        var halfWidth = width / 2 * (useWorldSpace ? 1 : MathF.Abs(Transform.LossyScale.x));
        for (var i = 0; i < count; i++)
        {
            // At a bend the edge lies across the middle of both directions.
            var along = (Place(i) - Place(Math.Max(i - 1, 0))).Normalized + (Place(Math.Min(i + 1, count - 1)) - Place(i)).Normalized;
            var side = Vector3.Cross(forward, along).Normalized * halfWidth;
            var at = (float)i / (count - 1);
            Color32 color = colorGradient.Evaluate(at);
            corners[i * 2] = new() { Position = Place(i) + side, Texture = new(at, 1), Color = color };
            corners[i * 2 + 1] = new() { Position = Place(i) - side, Texture = new(at, 0), Color = color };
        }
        for (var i = 0; i < count - 1; i++)
        {
            ReadOnlySpan<int> quad = [i * 2, i * 2 + 1, i * 2 + 3, i * 2, i * 2 + 3, i * 2 + 2];
            quad.CopyTo(indices[(i * 6)..]);
        }
        list.Commit(count * 2, (count - 1) * 6, null, SharedMaterial);
    }

    private Vector3 Place(int index) => useWorldSpace ? points[index] : Transform.TransformPoint(points[index]);
}
