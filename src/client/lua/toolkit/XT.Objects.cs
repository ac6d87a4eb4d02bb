using Brenn.Basic;
using Vexa;
using Vexa.UI;

namespace XKit;

// Scene objects: finding, making, moving and destroying them.
public partial class XT
{
    /// <summary>A destroyed object would take most settings without a word.</summary>
    private static T Existing<T>(T? obj) where T : EngineObject => obj ? obj : throw new MissingObjectException();

    /// <summary>A copy, for what may add or take away children on the way.</summary>
    private static SceneObject[] ChildrenOf(Transform t) => [.. Enumerable.Range(0, Existing(t).ChildCount).Select(i => t.GetChild(i).SceneObject)];

    // ---- Finding

    /// <summary>The object of a name, or of a path "a/b", below a root; the direct children first, then child by child.</summary>
    public static Transform? DeepFindChild(Transform root, string childName)
    {
        var found = Existing(root).Find(childName);
        for (var i = 0; found is null && i < root.ChildCount; i++)
            found = DeepFindChild(root.GetChild(i), childName);
        return found;
    }

    /// <summary>Searches the world, then the screens, then the dialogs.</summary>
    public static Transform? GlobalSearch(string? childName)
    {
        if (string.IsNullOrEmpty(childName))
            return null;
        return DeepFindChild(DefaultSceneObjectInfo.SceneRoot!, childName)
            ?? DeepFindChild(DefaultSceneObjectInfo.LayoutViewTrans, childName)
            ?? DeepFindChild(DefaultSceneObjectInfo.LayoutDialogTrans, childName);
    }

    /// <summary>The first component of a type on an object of that name, the transform's own object included.</summary>
    public static Component? GetChildByName(Transform transform, Type type, string childName) =>
        Array.Find(Existing(transform).GetComponentsInChildren<Component>(true), c => type.IsInstanceOfType(c) && c.Name == childName);

    /// <summary>
    /// Deep: every component of a type on the object and below. Otherwise one entry for each child, empty where it has none.
    /// </summary>
    public static List<Component?> GetChildComponents(Transform trans, Type t, bool deep, bool includeDeactive)
    {
        if (deep)
            return [.. Existing(trans).GetComponentsInChildren<Component>(includeDeactive).Where(t.IsInstanceOfType)];
        return [.. ChildrenOf(trans).Where(child => includeDeactive || child.ActiveSelf).Select(child => child.GetComponent(t))];
    }

    /// <summary>Appends the children to a list.</summary>
    public static void GetAllChild(Transform? t, Seq<SceneObject> seq)
    {
        for (var i = 0; t && i < t.ChildCount; i++)
            seq.Add(t.GetChild(i).SceneObject);
    }

    /// <summary>The root objects that outlive their scene.</summary>
    public static List<SceneObject> GetDontDestroyOnLoadObjects() => [.. Scenes.Kept.Roots.Where(static root => root.HideFlags == HideFlags.None)];

    // ---- Making

    public static SceneObject CopyFromGameObject(SceneObject origin) => EngineObject.Instantiate(origin);

    /// <summary>A copy under a parent: the object itself or its component of the wanted type.</summary>
    public static EngineObject? GameObjectInstantiate(SceneObject prefab, Transform? parent, Type vexaType)
    {
        var copy = EngineObject.Instantiate(prefab, parent);
        return vexaType == typeof(SceneObject) ? copy : copy.GetComponent(vexaType);
    }

    public static T AddComponentIfNotExist<T>(SceneObject obj) where T : Component => obj.GetComponent<T>() ?? obj.AddComponent<T>();

    public static T AddComponentIfNotExist<T>(Transform transform) where T : Component => AddComponentIfNotExist<T>(transform.SceneObject);

    public static Component? GetAddComponent(Transform transform, Type t) => Existing(transform).GetComponent(t) ?? transform.SceneObject.AddComponent(t);

    public static bool TrySetLuaClassName(SceneObject obj, string className) =>
        Existing(obj).GetComponent<LuaController>() is { } controller && controller.TrySetLuaClassName(className);

    public static GridViewLayoutParam CreateGridViewLayoutParam(float padding1, float padding2, int columOrRowCount, float itemWidhtOrHeight) =>
        new() { Padding1 = padding1, Padding2 = padding2, ColumnOrRowCount = columOrRowCount, ItemWidthOrHeight = itemWidhtOrHeight };

    // ---- Destroying. The object leaves its parent at once, so that layouts and searches no longer see it.

    public static void Destroy(SceneObject? obj)
    {
        if (!obj)
            return;
        obj.Transform.SetParent(DefaultSceneObjectInfo.TempTran);
        EngineObject.Destroy(obj);
    }

    public static void DestroyImmediate(SceneObject? obj)
    {
        if (!obj)
            return;
        obj.Transform.SetParent(DefaultSceneObjectInfo.TempTran);
        EngineObject.DestroyImmediate(obj);
    }

    public static void DestroyAllChild(Transform t)
    {
        foreach (var child in ChildrenOf(t))
            Destroy(child);
    }

    public static void DestroyAllChildImmediate(Transform t)
    {
        foreach (var child in ChildrenOf(t))
            EngineObject.DestroyImmediate(child);
    }

    // ---- Order, places and active state

    public static void SetAllChildActive(Transform trans, bool active)
    {
        foreach (var child in ChildrenOf(trans))
        {
            if (child)
                child.SetActive(active);
        }
    }

    /// <summary>Puts an object directly behind its sibling, so that the sibling is drawn over it.</summary>
    public static void SetTransformToPreLayer(Transform tran, Transform target) =>
        Existing(tran).SiblingIndex = Existing(target).SiblingIndex >= tran.SiblingIndex ? target.SiblingIndex - 1 : target.SiblingIndex;

    public static void SetPosXY(SceneObject obj, float x, float y) => Existing(obj).Transform.Position = new(x, y, obj.Transform.Position.z);
    public static void SetPosXZ(SceneObject obj, float x, float z) => Existing(obj).Transform.Position = new(x, obj.Transform.Position.y, z);
    public static void SetPos3(SceneObject obj, float x, float y, float z) => Existing(obj).Transform.Position = new(x, y, z);
    public static void SetPos(Transform trans, float x, float y, float z) => Existing(trans).Position = new(x, y, z);
    public static void SetRotEuler(SceneObject obj, float x, float y, float z) => Existing(obj).Transform.Rotation = Quaternion.Euler(x, y, z);
}
