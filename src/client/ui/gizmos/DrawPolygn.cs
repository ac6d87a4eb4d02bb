using Vexa;

/// <summary>In the editor: the closed outline whose corners are the children.</summary>
public class DrawPolygn : ScriptComponent, IDrawsGizmos
{
    public Color color;

    public void OnDrawGizmos()
    {
        var count = Transform.ChildCount;
        for (var i = 0; i < count; i++)
            Gizmos.Line(Transform.GetChild(i).Position, Transform.GetChild((i + 1) % count).Position, color);
    }
}
