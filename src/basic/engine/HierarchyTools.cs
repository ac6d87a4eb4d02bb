using Brenn.Basic;
using Vexa;

namespace Brenn.Vexa5;

/// <summary>Searches among an object's children, siblings and ancestors.</summary>
public static class HierarchyTools
{
    private const int PathNames = 22;

    // ---- Components by name or type

    /// <summary>Null when there is no component of that name.</summary>
    public static Component? GetOrAdd(this Component comp, string? typeName) =>
        typeName.Exist() ? comp.GetComponent(typeName) ?? comp.AddComponent(typeName) : null;

    /// <summary>Null when there is no component of that name.</summary>
    public static Component? AddComponent(this Component comp, string typeName) =>
        ComponentTypes.Find(typeName) is { } type ? comp.SceneObject.AddComponent(type) : null;

    public static T GetOrAdd<T>(this Component comp) where T : Component => comp.SceneObject.GetOrAddComponent<T>();

    public static void RemoveIfExist<T>(this Component comp) where T : Component =>
        EngineObject.DestroyImmediate(comp.GetComponent<T>());

    // ---- Children

    /// <summary>The function may move or destroy the children.</summary>
    public static void ForEachChild(this Transform trans, Action<Transform>? func)
    {
        if (func == null)
            return;
        foreach (var child in Children(trans))
            func(child);
    }

    /// <summary>The transform itself first, then all below it, inactive ones too.</summary>
    public static void ForEveryChild(this Transform trans, Action<Transform>? func)
    {
        if (func == null)
            return;
        foreach (var each in trans.GetComponentsInChildren<Transform>(true))
            func(each);
    }

    public static Seq<T> GetComponentsInImmediateChildren<T>(this SceneObject go, bool isIncludeInactive) where T : Component
    {
        var found = new Seq<T>();
        foreach (var child in Children(go.Transform))
        {
            if ((isIncludeInactive || child.IsTransActive()) && child.GetComponent<T>() is { } component)
                found.Add(component);
        }
        return found;
    }

    public static Seq<T> GetComponentsInImmediateChildren<T>(this Component comp, bool isIncludeInactive) where T : Component =>
        comp.SceneObject.GetComponentsInImmediateChildren<T>(isIncludeInactive);

    /// <summary>Searches inactive children whatever <paramref name="isIncludeInactive"/> says.</summary>
    public static T? GetComponentInImmediateChildren<T>(this SceneObject go, bool isIncludeInactive) where T : Component =>
        go.GetComponentsInImmediateChildren<T>(true).FirstOrDefault;

    public static Transform? GetImmediateChildren(this Component go, string name, bool isIncludeInactive) =>
        go.Transform.GetDirectChild(child => child.Name == name && (isIncludeInactive || child.IsTransActive()));

    /// <summary>Gives inactive children whatever <paramref name="isIncludeInactive"/> says.</summary>
    public static Seq<SceneObject> GetChildrenObject(this SceneObject go, bool isIncludeInactive) =>
        Children(go.Transform).Map(child => child.SceneObject);

    public static T? GetChildAndEnsureComponent<T>(this Component go, Predicate<Transform> pred) where T : Component =>
        go.Transform.GetDirectChild(pred)?.GetOrAdd<T>();

    public static Transform? GetDirectChildByName(this Transform transform, string _name) =>
        transform.GetDirectChild(child => child.Name == _name);

    public static Transform? GetDirectChild(this Transform transform, Predicate<Transform> transFunc)
    {
        transform.MustExist();
        for (var i = 0; i < transform.ChildCount; i++)
        {
            if (transFunc(transform.GetChild(i)))
                return transform.GetChild(i);
        }
        return null;
    }

    public static Seq<Transform> GetDirectChildren(this Transform transform, Predicate<Transform> transFunc) =>
        Children(transform).Filter(transFunc);

    // ---- Siblings. An object without a parent has none.

    public static Seq<Transform>? GetSiblings(this Component comp, Predicate<Transform> pred, bool excludeSelf) =>
        comp.Transform.Parent?.GetDirectChildren(sibling => !(excludeSelf && sibling == comp.Transform) && pred(sibling));

    /// <summary>The object itself counts as its sibling.</summary>
    public static Transform? GetSibling(this Component comp, Predicate<Transform> pred) =>
        comp.Transform.Parent?.GetDirectChild(pred);

    public static T? GetSiblingAndEnsureComponent<T>(this Component comp, Predicate<Transform> pred) where T : Component =>
        comp.GetSibling(pred)?.GetOrAdd<T>();

    // ---- Ancestors

    /// <summary>Looks at the ancestors from <paramref name="minDepth"/> up to, not including, <paramref name="maxDepth"/>; 0 is the object itself.</summary>
    public static T? GetComponentInParent<T>(this SceneObject? go, int minDepth, int maxDepth, Predicate<T>? condition) where T : Component
    {
        var trans = go ? go.Transform : null;
        for (var depth = 0; depth < maxDepth && trans; depth++, trans = trans.Parent)
        {
            if (depth >= minDepth && trans.GetComponent<T>() is { } component && (condition == null || condition(component)))
                return component;
        }
        return null;
    }

    public static T? FindInParents<T>(this SceneObject? go) where T : Component => go ? go.GetComponentInParent<T>() : null;

    /// <summary>The names down to the object, each followed by "/"; of a very deep object only the last ones.</summary>
    public static string GetPathName(this SceneObject? _go)
    {
        var path = "";
        var trans = _go ? _go.Transform : null;
        for (var names = 0; names < PathNames && trans; names++, trans = trans.Parent)
            path = $"{trans.Name}/{path}";
        return path;
    }

    /// <summary>Moves the object and all below it into a layer.</summary>
    public static void SetLayer(this SceneObject go, string layerName)
    {
        var layer = Layers.NumberOf(layerName);
        go.Transform.ForEveryChild(trans => trans.SceneObject.Layer = layer);
    }

    internal static Seq<Transform> Children(Transform trans)
    {
        trans.MustExist();
        return Seq<Transform>.Parse(trans.ChildCount, trans.GetChild);
    }
}
