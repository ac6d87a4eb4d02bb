using Vexa;
using Vexa.UI;

/// <summary>
/// A radar chart about the pivot: the first axis points up and the others follow counter-clockwise. Children named "p_dian1",
/// "p_dian2", ... ride on the corners.
/// </summary>
public class PolygonImage : Graphic, IRaycastFilter
{
    private const int FewestAxes = 3;

    private static readonly List<string> markerNames = [];

    [Setting] private Texture? m_Texture;
    public float outLineWidth = 5;

    /// <summary>Opacity of the filling; the outline has that of the colour.</summary>
    public float centerAlpha = 0.5f;

    public PolygonImageEdge? edgeWeights;

    /// <summary>The corners of the last mesh, but for those that lay in the centre.</summary>
    [Transient] public List<Vector3> pointList = [];

    public Texture? texture { get => m_Texture; set => Set(ref m_Texture, value, Change.Look); }
    public Texture mainTexture => MainTexture;
    public override Texture MainTexture => m_Texture ? m_Texture : base.MainTexture;

    private int AxisCount => edgeWeights?.EdgeCount ?? 0;

    /// <summary>Weights change without telling anybody.</summary>
    public override void Update() => SetAllDirty();

    public void OnBeforeSerialize()
    {
    }

    public void OnAfterDeserialize()
    {
    }

    /// <summary>Only the filling takes hits.</summary>
    public bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera)
    {
        if (!RaycastTarget || !RectTransformUtility.ScreenPointToLocalPointInRectangle(RectTransform, screenPoint, camera, out var point))
            return false;
        for (var axis = 0; axis < AxisCount; axis++)
        {
            if (LiesBetween(Corner(axis), Corner(axis + 1), point))
                return true;
        }
        return false;
    }

    /// <summary>Whether a point lies in the triangle of two corners and the centre, its edges included.</summary>
    private static bool LiesBetween(Vector2 a, Vector2 b, Vector2 point)
    {
        var area = Cross(a, b);
        var (u, v) = (Cross(point, b) / area, Cross(a, point) / area);
        return u >= 0 && v >= 0 && u + v <= 1;

        static float Cross(Vector2 a, Vector2 b) => a.x * b.y - a.y * b.x;
    }

    protected override void FillMesh(MeshBuilder mesh)
    {
        if (AxisCount < FewestAxes)
        {
            base.FillMesh(mesh);
            return;
        }
        pointList.Clear();
        for (var axis = 0; axis < AxisCount; axis++)
        {
            var corner = Corner(axis);
            AddTriangle(mesh, default, Corner(axis + 1), corner, Color with { a = centerAlpha });
            if (corner != default)
                pointList.Add(corner);
            PlaceMarker(axis, corner);
        }
        // An edge that ends in the centre has no outside.
        if (pointList.Count == AxisCount)
            AddOutline(mesh);
    }

    private Vector2 Corner(int axis)
    {
        axis %= AxisCount;
        var rect = RectTransform.Rect;
        var (sin, cos) = MathF.SinCos(axis * MathF.Tau / AxisCount);
        return new Vector2(-sin, cos) * (MathF.Min(rect.width, rect.height) / 2 * edgeWeights!.Weights![axis]);
    }

    private void AddOutline(MeshBuilder mesh)
    {
        for (var edge = 0; edge < pointList.Count; edge++)
        {
            var (from, to) = (Mitre(edge), Mitre(edge + 1));
            AddTriangle(mesh, Point(edge), from, Point(edge + 1), Color);
            AddTriangle(mesh, to, Point(edge + 1), from, Color);
        }
    }

    private Vector2 Point(int index) => pointList[(index + pointList.Count) % pointList.Count];

    /// <summary>Where the outer sides of the two edges at a corner meet; sound also when the edges lie in one line.</summary>
    private Vector2 Mitre(int corner)
    {
        var (before, after) = (Outward(corner - 1), Outward(corner));
        return Point(corner) + (before + after) * (outLineWidth / MathF.Max(1 + Vector2.Dot(before, after), 1e-6f));
    }

    /// <summary>At a right angle to an edge, away from the centre.</summary>
    private Vector2 Outward(int edge)
    {
        var along = Point(edge + 1) - Point(edge);
        var across = new Vector2(along.y, -along.x).Normalized;
        return Vector2.Dot(across, Point(edge)) < 0 ? -across : across;
    }

    private static void AddTriangle(MeshBuilder mesh, Vector2 a, Vector2 b, Vector2 c, Color32 color)
    {
        var first = mesh.VertexCount;
        mesh.AddVertex(a, color, new(0, 0));
        mesh.AddVertex(b, color, new(0, 1));
        mesh.AddVertex(c, color, new(1, 0));
        mesh.AddTriangle(first, first + 1, first + 2);
    }

    private void PlaceMarker(int axis, Vector2 corner)
    {
        while (markerNames.Count <= axis)
            markerNames.Add($"p_dian{markerNames.Count + 1}");
        if (Transform.Find(markerNames[axis]) is not RectTransform marker)
            return;
        marker.AnchoredPosition = corner;
        marker.LocalScale = Vector3.One * (edgeWeights!.Weights![axis] * 0.5f + 0.5f);
    }
}
