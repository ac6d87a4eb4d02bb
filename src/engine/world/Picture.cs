/*
 * Clears the screen, asks the cameras to render in rising order and lays the canvases that no
 * camera has claimed on top. Drawing one camera takes a detour through a texture when an active
 * effect sits beside it, and otherwise goes straight to its target. The triangles come from a list
 * kept for each camera, which is gathered and sorted anew only when a change counter differs.
 * Cameras and renderers take part from Add until Remove, in static lists that Reset empties.
 */
using System.Runtime.InteropServices;

namespace Vexa;

/// <summary>Draws the frame: what each camera sees of the world and of the canvases, then the canvases that no camera shows.</summary>
internal static class Picture
{
    /// <summary>The triangles that one camera sees of the world, kept until something in it changes.</summary>
    private sealed class View
    {
        public readonly DrawList List = new() { UsesDepth = true };
        public readonly List<Place> Renderers = [];
        /// <summary>
        /// The change counters as they stood when List was last filled; Collect compares them to
        /// decide whether List still holds.
        /// </summary>
        public (int, int, int, int, int) Seen;
    }

    /// <summary>What decides when a renderer is drawn: solid things first, then by order, the farthest first.</summary>
    private readonly record struct Place(Renderer Renderer, bool Solid, int Order, float Distance, int Index)
    {
        /// <summary>
        /// Negative when this one is drawn first. A solid thing of order 5 still goes before a
        /// see-through one of order 0; with both equal, distance 10 goes before distance 4. Index
        /// settles the rest, because the span's sort is not stable and equal things could otherwise
        /// swap places between rebuilds.
        /// </summary>
        public int ComesAfter(in Place other)
        {
            if (Solid != other.Solid)
                return Solid ? -1 : 1;
            if (Order != other.Order)
                return Order.CompareTo(other.Order);
            return Distance != other.Distance ? other.Distance.CompareTo(Distance) : Index.CompareTo(other.Index);
        }
    }

    private static readonly List<Camera> cameras = [];
    private static readonly List<Renderer> renderers = [];
    private static readonly Dictionary<Camera, View> views = new(ReferenceEqualityComparer.Instance);

    /// <summary>Those that draw later come later.</summary>
    public static IReadOnlyList<Camera> Cameras => cameras;

    public static void Add(Camera camera) => cameras.Add(camera);

    public static void Remove(Camera camera)
    {
        cameras.Remove(camera);
        // Otherwise the dictionary would keep the camera and its triangles alive. One that is
        // added again starts with a new view.
        views.Remove(camera);
    }

    public static void Add(Renderer renderer) => renderers.Add(renderer);
    public static void Remove(Renderer renderer) => renderers.Remove(renderer);

    public static void Draw()
    {
        if (Engine.Host is not { } host)
            return;
        var screen = new Rect(0, 0, host.ScreenWidth, host.ScreenHeight);
        host.Clear(Color.Black, screen, null);
        SortCameras();
        var layers = Canvas.UsedLayers.Bits;
        for (var i = 0; i < cameras.Count; i++)
        {
            cameras[i].Render();
            // A canvas layer shown by a camera must not be drawn a second time below: of layers
            // 0110, a camera with 0100 leaves 0010.
            if (cameras[i].ShowsCanvases)
                layers &= ~cameras[i].Layers.Bits;
        }
        // Takes pixels to -1 to 1: on a screen 800 wide, x = 400 gives 400 * 2 / 800 - 1 = 0. The
        // row for z stays zero, so these canvases are flat.
        var toClip = new Matrix4x4 { m00 = 2 / screen.width, m03 = -1, m11 = 2 / screen.height, m13 = -1, m33 = 1 };
        Canvas.Draw(host, layers, toClip, screen, null);
    }

    /// <summary>A handful, nearly always in order already.</summary>
    private static void SortCameras()
    {
        // An insertion sort that swaps only on a strictly smaller Order, so cameras of equal Order
        // keep the sequence in which they were added.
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
        // The same test as in Viewport, so that the size and the target always belong together.
        var (viewport, target) = (camera.Viewport, camera.TargetTexture ? camera.TargetTexture : null);
        if (camera.GetComponent<CameraEffect>() is not { IsActiveAndEnabled: true } effect)
        {
            Draw(host, camera, viewport, target);
            return;
        }
        var picture = effect.Source((int)viewport.width, (int)viewport.height);
        var whole = new Rect(0, 0, picture.Width, picture.Height);
        // The camera may clear only depth or nothing at all, and the effect's texture can still
        // hold an earlier picture.
        host.Clear(Color.Clear, whole, picture);
        Draw(host, camera, whole, picture);
        RenderTexture.Cover(host, Change(picture, effect), null, viewport, target);
    }

    /// <summary>The picture with the effect, or as it is when that fails.</summary>
    private static Texture Change(RenderTexture picture, CameraEffect effect)
    {
        try
        {
            return effect.Change(picture);
        }
        catch (Exception e)
        {
            EngineLog.Exception(e, $"{effect.GetType().Name} on \"{effect.Name}\"");
            return picture;
        }
    }

    private static void Draw(Host host, Camera camera, Rect viewport, RenderTexture? target)
    {
        // For Depth the colour is null, which leaves the colours that are there.
        if (camera.Clear != CameraClear.Nothing)
            host.Clear(camera.Clear == CameraClear.Color ? camera.Background : null, viewport, target);
        var toClip = camera.ToClip;
        host.Draw(Collect(camera), toClip, viewport, target);
        if (!camera.ShowsCanvases)
            return;
        // Canvases are flat, however far something in them is turned towards the camera.
        (toClip.m20, toClip.m21, toClip.m22, toClip.m23) = (0, 0, 0, 0);
        Canvas.Draw(host, camera.Layers, toClip, viewport, target);
    }

    private static DrawList Collect(Camera camera)
    {
        if (!views.TryGetValue(camera, out var view))
            views[camera] = view = new();
        var now = (Renderer.Changes, Transform.OrderChanges, Transform.WorldMoves, RectTransform.Moves, SharedAtlas.Moves);
        if (view.Seen == now)
            return view.List;
        // Taken before the renderers draw, so a counter that rises while they do makes the next
        // call build the list again.
        view.Seen = now;
        view.List.Clear();
        var (position, forward) = (camera.Transform.Position, camera.Transform.Forward);
        view.Renderers.Clear();
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            // The distance is measured along the view, not straight to the object: from the origin
            // looking along z, one at (3, 0, 4) counts as 4 and not 5.
            if (camera.Layers.Contains(renderer.SceneObject.Layer))
                view.Renderers.Add(new(renderer, renderer.IsSolid, renderer.SortingOrder, Vector3.Dot(renderer.Transform.Position - position, forward), i));
        }
        var seen = CollectionsMarshal.AsSpan(view.Renderers);
        seen.Sort(static (a, b) => a.ComesAfter(b));
        foreach (ref var place in seen)
            place.Renderer.Draw(view.List, forward);
        return view.List;
    }

    public static void Reset()
    {
        cameras.Clear();
        renderers.Clear();
        views.Clear();
    }
}
