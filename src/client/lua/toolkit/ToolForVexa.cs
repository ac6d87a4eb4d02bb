using Vexa;
using XKit;

namespace Orlith;

/// <summary>Makes, places and clears scene objects for the scripts.</summary>
public static class ToolForVexa
{
    /// <summary>A copy under a parent, where the original stands in its own unless that is reset.</summary>
    public static EngineObject? InstantiateObj(EngineObject? obj, Transform parent, bool resetPosition, bool resetRotation, bool resetScale)
    {
        if (!obj)
        {
            LogMgr.LogError("要加载的物体是空的");
            return null;
        }
        var copy = EngineObject.Instantiate(obj, parent);
        if (copy is SceneObject or Component)
            ResetTransformCustomly((copy as SceneObject)?.Transform ?? ((Component)copy).Transform, resetPosition, resetRotation, resetScale);
        return copy;
    }

    /// <summary>The children go at the end of the frame.</summary>
    public static void ClearChild(Transform tran)
    {
        for (var i = 0; i < tran.ChildCount; i++)
            EngineObject.Destroy(tran.GetChild(i).SceneObject);
    }

    public static void ResetTransformCustomly(Transform transforms, bool position, bool rotation, bool scale)
    {
        if (position)
            transforms.LocalPosition = Vector3.Zero;
        if (rotation)
            transforms.LocalRotation = Quaternion.Identity;
        if (scale)
            transforms.LocalScale = Vector3.One;
    }

    /// <summary>In the world the scale stays as it is.</summary>
    public static void ResetTransform(Transform transform, bool isWorld)
    {
        if (!isWorld)
        {
            ResetTransformCustomly(transform, true, true, true);
            return;
        }
        transform.Position = Vector3.Zero;
        transform.Rotation = Quaternion.Identity;
    }

    /// <summary>Moves an object without changing its place in the world. The parent is cleared first, of this object too.</summary>
    public static void SetTransformParent(Transform tran, Transform parent, bool clearChild, bool needReset)
    {
        if (clearChild)
            ClearChild(parent);
        tran.SetParent(parent);
        if (needReset)
            ResetTransform(tran, false);
    }

    public static void SetTransformParentWithIndex(Transform tran, Transform parent, int chidIndex, bool clearChild, bool needReset)
    {
        SetTransformParent(tran, parent, clearChild, needReset);
        tran.SiblingIndex = chidIndex;
    }

    /// <summary>From the camera to the top-right corner of what it sees at a distance.</summary>
    public static Vector2 GetCameraPort(Camera cam, float posZ) => cam.ViewportToWorldPoint(new(1, 1, posZ)) - cam.Transform.Position;

    /// <summary>True only for a text without characters.</summary>
    public static bool IsObjNullOrEmpty<T>(T t) => t is "";
}
