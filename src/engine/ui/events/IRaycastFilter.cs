namespace Vexa.UI;

/// <summary>On a graphic or anything above it: says whether the pointer can pass at a point.</summary>
public interface IRaycastFilter
{
    bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera);
}
