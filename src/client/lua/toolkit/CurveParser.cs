using Vexa;

namespace Orlith;

/// <summary>A curve over the ground that an author drew, for things that move along it.</summary>
public class CurveParser : ScriptComponent
{
    public AnimationCurve aniCurve = new();

    /// <summary>The curve's height in the world below or above a point.</summary>
    /// <param name="scale">How far the curve is stretched in both directions.</param>
    /// <param name="refrenceObj">The curve runs along its x axis.</param>
    /// <param name="targetPos">The point.</param>
    public float GetCoordinateValue(float scale, Transform refrenceObj, Vector3 targetPos)
    {
        var local = refrenceObj.InverseTransformPoint(targetPos);
        return refrenceObj.TransformPoint(new(local.x, aniCurve.Evaluate(local.x / scale) * scale, local.z)).y;
    }
}
