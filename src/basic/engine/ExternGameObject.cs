/*
 * Gives scene objects one-line calls for placement, component lookup and activation, passing
 * position and direction on to the transform's extensions of the same names.
 */
using Vexa;

namespace Brenn.Vexa5;

/// <summary>Short operations on scene objects; the scripts call them as methods of the object.</summary>
public static class ExternGameObject
{
    /// <summary>Sets the rotation in the world.</summary>
    public static void SetRotEuler(this SceneObject obj, float x, float y, float z) =>
        obj.Transform.Rotation = Quaternion.Euler(x, y, z);

    public static void SetPos(this SceneObject obj, float x, float y, float z) => obj.Transform.SetPos(x, y, z);

    public static void SetForward(this SceneObject obj, float x, float y, float z) => obj.Transform.SetForward(x, y, z);

    public static T GetOrAddComponent<T>(this SceneObject obj) where T : Component =>
        obj.GetComponent<T>() ?? obj.AddComponent<T>();

    public static Component? GetOrAddComponent(this SceneObject obj, Type componentType) =>
        obj.GetComponent(componentType) ?? obj.AddComponent(componentType);

    public static void SetActiveSafe(this SceneObject obj, bool value)
    {
        obj.MustExist();
        // Compares the object's own flag, not ActiveInHierarchy, so a change made under an
        // inactive parent still goes through, while a repeated value makes no engine call.
        if (obj.ActiveSelf != value)
            obj.SetActive(value);
    }
}
