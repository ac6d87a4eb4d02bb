/*
 * Checks the conversions between world, viewport and screen for flat and perspective cameras, and
 * how a renderer comes by a material of its own. MakeCamera sets up the camera and Near compares
 * points.
 */
using Vexa;
using Xunit;

namespace Tests;

public class CameraTests : TestWorld
{
    private static Camera MakeCamera(bool orthographic, Rect rect)
    {
        var camera = new SceneObject("Eye").AddComponent<Camera>();
        camera.Transform.Position = new(1, 2, -10);
        (camera.Orthographic, camera.OrthographicSize, camera.FieldOfView, camera.Rect) = (orthographic, 9.6f, 90, rect);
        return camera;
    }

    /// <summary>
    /// The tolerance grows with the length of the expected point: about 0.01 at length 10, about 2
    /// at the screen corner (1080, 1920).
    /// </summary>
    private static void Near(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Magnitude < 1e-3f * (1 + expected.Magnitude), $"{expected} is not {actual}");

    [Fact]
    public void Points_of_world_and_screen_agree()
    {
        // The view covers the right half of a screen of 1080 x 1920 pixels.
        var flat = MakeCamera(true, new(0.5f, 0, 0.5f, 1));
        // The camera stands at (1, 2), so this point falls in the middle of the right half, 540 +
        // 270 = 810. With 19.2 units on 1920 pixels, 2.7 and 9.6 units lead to the corner.
        Near(new(810, 960, 10), flat.WorldToScreenPoint(new(1, 2, 0)));
        Near(new(1080, 1920, 10), flat.WorldToScreenPoint(new(1 + 2.7f, 2 + 9.6f, 0)));

        var deep = MakeCamera(false, new(0, 0, 1, 1));
        // At 90 degrees half the view's height equals the distance: 4 units ahead, 4 units up is
        // the upper edge.
        Near(new(0.5f, 1, 4), deep.WorldToViewportPoint(new(1, 2 + 4, -6)));
        Near(new(540, 960, 0.5f), deep.WorldToScreenPoint(new(1, 2, -9.5f)));

        foreach (var camera in new[] { flat, deep })
        {
            camera.Transform.EulerAngles = new(20, 40, 10);
            var point = new Vector3(3, 1, 7);
            Near(point, camera.ScreenToWorldPoint(camera.WorldToScreenPoint(point)));
            var ray = camera.ScreenPointToRay(camera.WorldToScreenPoint(point));
            // The dot product finds the spot on the ray nearest to the point, which requires a
            // direction of length 1.
            Near(point, ray.GetPoint(Vector3.Dot(point - ray.Origin, ray.Direction)));
        }
    }

    [Fact]
    public void A_camera_for_canvases_sees_screen_pixels()
    {
        var camera = MakeCamera(false, new(0, 0.25f, 1, 0.5f));
        camera.ShowsCanvases = true;
        // Position, rectangle and perspective do not matter sideways; only the depth is still
        // measured from the camera's z of -10.
        Near(new(300, 700, 10), camera.WorldToScreenPoint(new(300, 700, 0)));
    }

    [Fact]
    public void A_renderer_copies_its_material_when_asked_for_its_own()
    {
        var shared = new Material(new Shader("uniform float _Value = 0.5;"));
        var (a, b) = (new SceneObject().AddComponent<SpriteRenderer>(), new SceneObject().AddComponent<SpriteRenderer>());
        (a.SharedMaterial, b.SharedMaterial) = (shared, shared);
        // Reading Material makes the copy, so b keeps 0.5; reading it again, or through Materials,
        // gives that same copy.
        a.Material!.SetFloat("_Value", 2);
        Assert.Equal((2, 0.5f), (a.Material.GetFloat("_Value"), b.SharedMaterial.GetFloat("_Value")));
        Assert.Same(a.Material, a.Materials[0]);
    }
}
