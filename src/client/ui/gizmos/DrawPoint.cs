using Vexa;

/// <summary>In the editor: a ball where the object stands.</summary>
public class DrawPoint : ScriptComponent, IDrawsGizmos
{
    public Color color = Color.Black;
    public float r = 1;

    public void OnDrawGizmos() => Gizmos.Sphere(Transform.Position, r, color);
}
