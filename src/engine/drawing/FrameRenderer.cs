/*
 * Runs one frame on the host: it sweeps the shared caches, rebuilds the canvases, clears the
 * screen to black and draws the cameras by ascending order, then the canvases on layers that none
 * of them has shown. A camera with an active effect is drawn into a picture first, and the changed
 * picture is laid over its viewport. In the editor the gizmos come last, on top. Without a host
 * nothing is drawn.
 */
using Vexa.UI;

namespace Vexa;

/// <summary>Draws the frame: what each camera sees of the world and of the canvases, then the canvases that no camera shows.</summary>
internal static class FrameRenderer
{
    private static readonly List<Camera> cameras = [];

    /// <summary>Those that draw later come later.</summary>
    public static IReadOnlyList<Camera> Cameras => cameras;

    public static void Add(Camera camera) => cameras.Add(camera);
    public static void Remove(Camera camera) => cameras.Remove(camera);

    public static void Draw()
    {
        if (Engine.Host is not { } host)
            return;
        // Only here is room won back, so nothing that this picture uses can go.
        Glyphs.Sweep();
        Atlas.Sweep();
        WorldBatcher.Sweep();
        Canvas.RebuildAll();

        var screen = new Rect(0, 0, host.ScreenWidth, host.ScreenHeight);
        host.Clear(Color.Black, screen, null);
        SortCameras();
        var layers = LayerMask.All.Bits;
        for (var i = 0; i < cameras.Count; i++)
        {
            var camera = cameras[i];
            Draw(camera);
            // This camera has just drawn the canvases on these layers; left in, they would be
            // drawn again over the whole screen by the last pass.
            if (camera.ShowsCanvases)
                layers &= ~camera.Layers.Bits;
            // Its effect may have switched it off.
            if (!camera.IsActiveAndEnabled)
                i--;
        }
        // Takes screen pixels to the range from -1 to 1: at a width of 800, x = 0 becomes -1, 400
        // becomes 0 and 800 becomes 1.
        var toClip = new Matrix4x4 { m00 = 2 / screen.width, m03 = -1, m11 = 2 / screen.height, m13 = -1, m33 = 1 };
        DrawCanvases(host, layers, toClip, screen, null);
        if (Application.IsEditor)
            host.Draw(Gizmos.Collect(), toClip, screen, null);
    }

    /// <summary>A handful, nearly always in order already.</summary>
    private static void SortCameras()
    {
        // An insertion sort that swaps only when strictly less, so cameras of equal order stay in
        // the order they were added.
        for (var i = 1; i < cameras.Count; i++)
        {
            for (var k = i; k > 0 && cameras[k].Order < cameras[k - 1].Order; k--)
                (cameras[k], cameras[k - 1]) = (cameras[k - 1], cameras[k]);
        }
    }

    public static void Draw(Camera camera)
    {
        if (Engine.Host is not { } host)
            return;
        camera.StandBeforeCanvases();
        var (viewport, target) = (camera.Viewport, camera.TargetTexture ? camera.TargetTexture : null);
        if (camera.GetComponent<CameraEffect>() is not { IsActiveAndEnabled: true } effect)
        {
            Draw(host, camera, viewport, target);
            return;
        }
        var picture = effect.Source((int)viewport.width, (int)viewport.height);
        var whole = new Rect(0, 0, picture.Width, picture.Height);
        // Needed even though the camera may clear for itself: one set to clear nothing would
        // otherwise draw over whatever the picture held before.
        host.Clear(Color.Clear, whole, picture);
        Draw(host, camera, whole, picture);
        var changed = Guard.Get(effect, picture, static (e, source) => e.Change(source), nameof(CameraEffect.Change), picture);
        RenderTexture.Cover(host, changed, null, viewport, target);
    }

    private static void Draw(Host host, Camera camera, Rect viewport, RenderTexture? target)
    {
        if (camera.Clear != CameraClear.Nothing)
            host.Clear(camera.Clear == CameraClear.Color ? camera.Background : null, viewport, target);
        var toClip = camera.ToClip;
        // The world goes first, while the matrix still has its depth row, which is zeroed below
        // for the canvases.
        host.Draw(camera.Batcher.Collect(camera, toClip), toClip, viewport, target);
        if (!camera.ShowsCanvases)
            return;
        // Canvases are flat, however far something in them is turned towards the camera.
        (toClip.m20, toClip.m21, toClip.m22, toClip.m23) = (0, 0, 0, 0);
        DrawCanvases(host, camera.Layers, toClip, viewport, target);
    }

    private static void DrawCanvases(Host host, LayerMask layers, in Matrix4x4 toClip, Rect viewport, RenderTexture? target)
    {
        foreach (var canvas in Canvas.Roots)
        {
            if (layers.Contains(canvas.SceneObject.Layer))
                host.Draw(canvas.DrawList, toClip, viewport, target);
        }
    }

    public static void Reset()
    {
        cameras.Clear();
        WorldBatcher.Reset();
        Glyphs.Reset();
        Atlas.Reset();
    }
}
