namespace Vexa.UI;

/// <summary>From the screen into rectangles and back. Without a camera a point of the screen is one of the world.</summary>
public static class RectTransformUtility
{
    /// <summary>Where a screen point lies in a rectangle's own space; false when the rectangle is seen from the edge or has no size.</summary>
    public static bool ScreenPointToLocalPointInRectangle(RectTransform rect, Vector2 screenPoint, Camera? camera, out Vector2 localPoint)
    {
        // Solves origin + t * direction = rectangle's origin + x * its right + y * its up.
        var ray = camera ? camera.ScreenPointToRay(screenPoint) : new Ray(screenPoint, Vector3.Forward);
        ref readonly var m = ref rect.LocalToWorld;
        var right = new Vector3(m.m00, m.m10, m.m20);
        var up = new Vector3(m.m01, m.m11, m.m21);
        var across = Vector3.Cross(up, ray.Direction);
        var determinant = Vector3.Dot(right, across);
        localPoint = default;
        if (MathF.Abs(determinant) < 1e-9f)
            return false;
        var from = ray.Origin - new Vector3(m.m03, m.m13, m.m23);
        localPoint = new(Vector3.Dot(from, across) / determinant, Vector3.Dot(from, Vector3.Cross(ray.Direction, right)) / determinant);
        return true;
    }

    public static bool RectangleContainsScreenPoint(RectTransform rect, Vector2 screenPoint, Camera? camera = null) =>
        ScreenPointToLocalPointInRectangle(rect, screenPoint, camera, out var local) && rect.Rect.Contains(local);

    public static Vector2 WorldToScreenPoint(Camera? camera, Vector3 world) => camera ? camera.WorldToScreenPoint(world) : world;
}
