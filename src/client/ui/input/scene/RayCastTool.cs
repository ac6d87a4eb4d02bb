using Vexa;
using Vexa.UI;

namespace Orlith;

/// <summary>Hit tests for the scripts.</summary>
public static class RayCastTool
{
    private const float DebugLineSeconds = 5;

    /// <summary>Everything that the event system finds at a point of the screen, the front-most first.</summary>
    public static List<RaycastResult> GetAllRayCast(Vector3 screenPos)
    {
        var results = new List<RaycastResult>();
        EventSystem.RaycastAll(screenPos, results);
        return results;
    }

    public static RaycastResult GetCastFirst(Vector3 screenPos) => GetAllRayCast(screenPos).FirstOrDefault();
    public static SceneObject? GetCastObjFirst(Vector3 screenPos) => GetCastFirst(screenPos).SceneObject;
    public static SceneObject? GetMouseCastObjFirst() => GetCastObjFirst(Input.PointerPosition);

    /// <summary>The object of the front-most flat collider at a point of the world.</summary>
    public static SceneObject? Get2DRayCastObjFirst(Vector3 worldPos, int layerMask)
    {
        Gizmos.DebugLine(worldPos - Vector3.Forward * 10, worldPos + Vector3.Forward * 5, Color.Red, DebugLineSeconds);
        return Physics.FindAtPoint(worldPos, layerMask)?.SceneObject;
    }

    // Scripts may still call these two; they have never done anything.

    public static void Get3DRayCast()
    {
    }

    public static void GetUIRayCast()
    {
    }
}
