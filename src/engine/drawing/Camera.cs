namespace Vexa;

/// <summary>Looks at the world straight ahead, without perspective.</summary>
public class Camera : Behaviour
{
    /// <summary>The part of the screen it draws on, from (0, 0) lower left to (1, 1).</summary>
    public Rect Rect = new(0, 0, 1, 1);

    /// <summary>Half the height of the view in units of the world.</summary>
    public float OrthographicSize = 5;

    private float UnitsPerPixel => 2 * OrthographicSize / Screen.Height;
    private static Vector2 Middle => new(Screen.Width / 2f, Screen.Height / 2f);

    public Ray ScreenPointToRay(Vector2 screenPoint) =>
        new(Transform.TransformPoint((screenPoint - Middle) * UnitsPerPixel), Transform.Forward);

    /// <summary>Pixels from the lower-left corner; z is the distance in front of the camera.</summary>
    public Vector3 WorldToScreenPoint(Vector3 world)
    {
        var seen = Transform.InverseTransformPoint(world);
        var pixels = (Vector2)seen / UnitsPerPixel + Middle;
        return new(pixels.x, pixels.y, seen.z);
    }
}
