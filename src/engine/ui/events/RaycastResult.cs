namespace Vexa.UI;

/// <summary>One thing under the pointer; empty when there is none.</summary>
public struct RaycastResult
{
    public SceneObject? SceneObject;

    /// <summary>The camera through which it is seen; null for a canvas that lies on the screen itself.</summary>
    public Camera? Camera;

    /// <summary>How far in front of the camera; 0 on a canvas.</summary>
    public float Distance;

    public Vector2 ScreenPosition;

    public override readonly string ToString() => SceneObject ? $"{SceneObject.Name} at {ScreenPosition}" : "nothing";
}
