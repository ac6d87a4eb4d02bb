using Vexa;

/// <summary>In the editor: a wire box.</summary>
public class DrawCube : ScriptComponent, IDrawsGizmos
{
    public Color color = Color.Black;

    /// <summary>From the object's place in the world.</summary>
    public Vector3 center;

    public Vector3 size = Vector3.One;

    public void OnDrawGizmos() => Gizmos.WireBox(Transform.Position + center, size, color);
}
