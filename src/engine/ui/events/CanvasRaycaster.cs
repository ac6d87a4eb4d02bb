/*
 * Walks the canvas roots and their batched graphics backwards, and adds each raycast target whose
 * rectangle holds the point and whose ancestors let the pointer through. EventSystem takes the
 * first result as the object that was hit, so the order of the walk decides who gets the events.
 */
namespace Vexa.UI;

/// <summary>Finds the graphics under a point of the screen.</summary>
internal static class CanvasRaycaster
{
    /// <summary>Adds the graphics that the pointer can hit, the front-most first.</summary>
    public static void Raycast(Vector2 point, List<RaycastResult> results)
    {
        for (var c = Canvas.Roots.Count - 1; c >= 0; c--)
        {
            var (entries, camera) = (Canvas.Roots[c].Batcher.Entries, Canvas.Roots[c].Camera);
            for (var i = entries.Count - 1; i >= 0; i--)
            {
                // The climb through the ancestors comes last, so it is made only for graphics that
                // the point really touches.
                if (entries[i].Graphic is { RaycastTarget: true } graphic
                    && RectTransformUtility.RectangleContainsScreenPoint(graphic.RectTransform, point, camera) && IsOpen(graphic, point, camera))
                    results.Add(new() { SceneObject = graphic.SceneObject, Camera = camera, ScreenPosition = point });
            }
        }
    }

    /// <summary>Whether nothing on the way up from a graphic keeps the pointer off.</summary>
    private static bool IsOpen(Graphic graphic, Vector2 point, Camera? camera)
    {
        // Starts at the graphic itself and goes up to the topmost transform; one refusal anywhere
        // is enough. Groups and filters that are switched off have no say.
        for (Transform? t = graphic.RectTransform; t is not null; t = t.Parent)
        {
            var here = t.SceneObject;
            for (var i = 1; i < here.ComponentCount; i++)
            {
                var component = here.ComponentAt(i);
                if (component is CanvasGroup { IsActiveAndEnabled: true, BlocksRaycasts: false })
                    return false;
                if (component is IRaycastFilter filter and Behaviour { IsActiveAndEnabled: true } && !LetsPass(filter, point, camera))
                    return false;
            }
        }
        return true;
    }

    /// <summary>
    /// Point and camera travel as a tuple because the static lambda cannot capture them, which
    /// spares a closure for each filter asked.
    /// </summary>
    private static bool LetsPass(IRaycastFilter filter, Vector2 point, Camera? camera) =>
        Guard.Get(filter, (point, camera), static (f, at) => f.IsRaycastLocationValid(at.point, at.camera), nameof(IRaycastFilter.IsRaycastLocationValid), false);
}
