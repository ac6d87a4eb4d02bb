namespace Vexa;

/// <summary>
/// Lines and shapes that help a developer, drawn over everything else while <see cref="Application.IsEditor"/> is set. Their
/// places are those of the world, seen through the cameras that see the object; below a canvas they are pixels of the screen.
/// </summary>
public static class Gizmos
{
    private readonly record struct KeptLine(Vector3 From, Vector3 To, Color Color, double Until);

    private const float LinePixels = 2;
    private const int CircleSides = 32;

    /// <summary>What is nearer to a camera than this has no place on the screen.</summary>
    private const float Nearest = 0.01f;

    private static readonly List<KeptLine> debugLines = [];
    private static readonly List<IDrawsGizmos> drawers = [];

    /// <summary>The cameras that see the shapes being named; null stands for the screen itself.</summary>
    private static readonly List<Camera?> eyes = [];

    /// <summary>What the last frame showed, in pixels of the screen.</summary>
    public static DrawList DrawList { get; } = new();

    /// <summary>Can be called at any time; the line stays for some seconds, and at least for one frame.</summary>
    public static void DebugLine(Vector3 from, Vector3 to, Color color, float seconds = 0)
    {
        if (Application.IsEditor)
            debugLines.Add(new(from, to, color, Time.Realtime + seconds));
    }

    // ---- For OnDrawGizmos

    public static void Line(Vector3 from, Vector3 to, Color color)
    {
        foreach (var eye in eyes)
        {
            var (start, end) = (from, to);
            if (eye is null || Project(eye, ref start, ref end))
                AddLine(start, end, color);
        }
    }

    /// <summary>The edges of a rectangle in the plane z = 0.</summary>
    public static void Outline(Rect rect, Color color) => Outline(rect.Center, rect.Size / 2, color);

    public static void WireBox(Vector3 center, Vector3 size, Color color)
    {
        var half = size / 2;
        var depth = Vector3.Forward * half.z;
        Outline(center - depth, half, color);
        Outline(center + depth, half, color);
        for (var i = 0; i < 4; i++)
            Line(Corner(center - depth, half, i), Corner(center + depth, half, i), color);
    }

    /// <summary>In one colour a solid ball is a disc from wherever it is seen.</summary>
    public static void Sphere(Vector3 center, float radius, Color color)
    {
        foreach (var eye in eyes)
        {
            var (middle, rim) = (center, center + (eye?.Transform.Up ?? Vector3.Up) * radius);
            if (eye is null || Project(eye, ref middle, ref rim))
                AddDisc(middle, Vector2.Distance(middle, rim), color);
        }
    }

    private static void Outline(Vector3 center, Vector2 half, Color color)
    {
        for (var i = 0; i < 4; i++)
            Line(Corner(center, half, i), Corner(center, half, (i + 1) % 4), color);
    }

    private static Vector3 Corner(Vector3 center, Vector2 half, int index) =>
        center + new Vector3(index < 2 ? -half.x : half.x, index is 0 or 3 ? -half.y : half.y);

    // ---- The frame

    /// <summary>This frame's shapes. It searches the scenes for them, so that the game itself has no list to keep.</summary>
    internal static DrawList Collect()
    {
        DrawList.Clear();
        DrawList.Sight = new(0, 0, Screen.Width, Screen.Height);
        foreach (var root in Scenes.AllRoots)
            root.GetComponentsInChildren(includeInactive: false, drawers);
        foreach (var drawer in drawers)
        {
            if (drawer is Behaviour { IsActiveAndEnabled: true } behaviour)
                Ask(drawer, behaviour.SceneObject);
        }
        drawers.Clear();
        LookAt(layer: 0);
        foreach (var line in debugLines)
            Line(line.From, line.To, line.Color);
        debugLines.RemoveAll(static line => line.Until <= Time.Realtime);
        eyes.Clear();
        return DrawList;
    }

    internal static void Reset() => debugLines.Clear();

    private static void Ask(IDrawsGizmos drawer, SceneObject owner)
    {
        LookAt(owner.Canvas ? null : owner.Layer);
        try
        {
            drawer.OnDrawGizmos();
        }
        catch (Exception)
        {
            // A broken marker neither stops the others nor fills the log.
        }
    }

    /// <summary>Chooses the cameras that see a layer; without one, the screen.</summary>
    private static void LookAt(int? layer)
    {
        eyes.Clear();
        if (layer is null)
        {
            eyes.Add(null);
            return;
        }
        foreach (var camera in FrameRenderer.Cameras)
        {
            if (!camera.TargetTexture && camera.Layers.Contains(layer.Value))
                eyes.Add(camera);
        }
    }

    /// <summary>Takes the part of a line that lies before the camera to the screen; false when there is none.</summary>
    private static bool Project(Camera eye, ref Vector3 from, ref Vector3 to)
    {
        var (fromDepth, toDepth) = (eye.WorldToViewportPoint(from).z, eye.WorldToViewportPoint(to).z);
        if (fromDepth < Nearest && toDepth < Nearest)
            return false;
        if (fromDepth < Nearest)
            from = Vector3.Lerp(from, to, (Nearest - fromDepth) / (toDepth - fromDepth));
        else if (toDepth < Nearest)
            to = Vector3.Lerp(to, from, (Nearest - toDepth) / (fromDepth - toDepth));
        (from, to) = (eye.WorldToScreenPoint(from), eye.WorldToScreenPoint(to));
        return true;
    }

    /// <summary>The ends stick out by half the width, so that a line seen along its length is a dot.</summary>
    private static void AddLine(Vector2 from, Vector2 to, Color color)
    {
        var along = (Vector2.Distance(from, to) > 0.01f ? (to - from).Normalized : Vector2.Right) * (LinePixels / 2);
        var side = new Vector2(-along.y, along.x);
        AddPolygon([from - along - side, from - along + side, to + along + side, to + along - side], color);
    }

    private static void AddDisc(Vector2 middle, float radius, Color color)
    {
        Span<Vector2> rim = stackalloc Vector2[CircleSides];
        for (var i = 0; i < rim.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / CircleSides);
            rim[i] = middle + new Vector2(sin, cos) * radius;
        }
        AddPolygon(rim, color);
    }

    private static void AddPolygon(ReadOnlySpan<Vector2> corners, Color color)
    {
        var triangles = corners.Length - 2;
        DrawList.Reserve(corners.Length, triangles * 3, out var vertices, out var indices);
        for (var i = 0; i < corners.Length; i++)
            vertices[i] = new() { Position = corners[i], Color = color };
        for (var i = 0; i < triangles; i++)
            (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        DrawList.Commit(corners.Length, triangles * 3, null, null);
    }
}
