namespace Vexa.UI;

/// <summary>Shows what lies below its object only inside its rectangle; the pointer hits nothing outside either.</summary>
[Requires(typeof(RectTransform))]
public class RectMask2D : ScriptComponent, IRaycastFilter
{
    public virtual bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera) =>
        RectTransformUtility.RectangleContainsScreenPoint((RectTransform)Transform, screenPoint, camera);

    /// <summary>What fades the things below it, given what fades the mask itself.</summary>
    internal virtual AlphaMask? FadeInside(AlphaMask? outer) => outer;

    /// <summary>The part of the screen that it leaves free.</summary>
    internal Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            ((RectTransform)Transform).GetWorldCorners(corners);
            var (min, max) = (corners[0], corners[0]);
            foreach (var corner in corners[1..])
                (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
            return new(min.x, min.y, max.x - min.x, max.y - min.y);
        }
    }
}
