using Vexa;
using Vexa.UI;

namespace XKit.UI;

/// <summary>Clips what is seen; the pointer still hits what lies outside.</summary>
public class UIMask : RectMask2D
{
    public override bool IsRaycastLocationValid(Vector2 screenPoint, Camera? camera) => true;
}
