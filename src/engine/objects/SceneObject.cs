using System.Buffers;
using System.Reflection;

namespace Vexa;

/// <summary>A named thing in a scene: a place in the tree (its transform) and the components that make it what it is.</summary>
public sealed class SceneObject : EngineObject
{
    /// <summary>
    /// Objects that have become active or inactive and whose components are still to hear of it; a step that causes more
    /// such changes puts them at the end and takes them off again.
    /// </summary>
    private static readonly List<SceneObject> changed = [];

    private readonly List<Component> components = [];
    private Transform transform;
    private int layer;
    private bool destroying;

    /// <summary>A new object in the current scene.</summary>
    public SceneObject(string name = "New Object", params Type[] components)
        : this(name, Scenes.Current)
    {
        foreach (var type in components)
            AddComponent(type);
    }

    /// <summary>Without a scene the object is a template: nothing in it runs.</summary>
    internal SceneObject(string name, Scene? scene)
    {
        Name = name;
        transform = new Transform { Owner = this };
        components.Add(transform);
        if (scene is not null)
            EnterScene(scene);
    }

    /// <summary>A new cube of one unit, for tests and as a stand-in.</summary>
    public static SceneObject CreateCube()
    {
        var cube = new SceneObject("Cube");
        cube.AddComponent<MeshFilter>().Mesh = Mesh.Cube;
        cube.AddComponent<MeshRenderer>();
        return cube;
    }

    public Transform Transform
    {
        get
        {
            MustExist();
            return transform;
        }
    }

    /// <summary>The scene a root object stands in; null for templates and for objects with a parent.</summary>
    internal Scene? RootOf { get; private set; }

    public Scene? Scene => Transform.Root.SceneObject.RootOf;

    /// <summary>The object's own switch.</summary>
    public bool ActiveSelf { get; private set; } = true;

    /// <summary>True while the object and all above it are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; }

    public int Layer
    {
        get => layer;
        set
        {
            if (value is < 0 or > 31)
            {
                EngineLog.Error($"There is no layer {value}; \"{Name}\" stays in layer {layer}.");
                return;
            }
            MustExist();
            // The cameras of both layers are concerned.
            Marks.On(this, Change.Order);
            layer = value;
            Marks.On(this, Change.Order);
        }
    }

    /// <summary>The nearest canvas on this object or above it, switched on or not; null in the world.</summary>
    internal Canvas? Canvas { get; private set; }

    public void SetActive(bool active)
    {
        MustExist();
        if (ActiveSelf == active)
            return;
        ActiveSelf = active;
        Marks.On(this, Change.Order | Change.Layout);
        RefreshActive();
    }

    /// <summary>The first active object of that name, also as a path "a/b"; null when there is none.</summary>
    public static SceneObject? Find(string name) => Scenes.Find(name);

    /// <summary>Keeps a root object, and all below it, when another scene is loaded.</summary>
    public static void KeepAcrossLoads(SceneObject target)
    {
        if (target.Transform.Parent is not null)
            EngineLog.Warning($"\"{target.Name}\" is not at the root of its scene; only root objects can be kept across loads.");
        else
            target.EnterScene(Scenes.Kept);
    }

    internal void EnterScene(Scene scene) => EnterScene(scene, [this]);

    /// <summary>Puts objects at the root of a scene; the first that wakes finds all of them there.</summary>
    internal static void EnterScene(Scene scene, IReadOnlyList<SceneObject> roots)
    {
        var first = changed.Count;
        foreach (var root in roots)
        {
            root.LeaveScene();
            root.RootOf = scene;
            scene.RootList.Add(root);
            Marks.On(root, Change.Order);
            root.UpdateActiveFlags();
        }
        SyncChanged(first);
    }

    internal void LeaveScene()
    {
        RootOf?.RootList.Remove(this);
        RootOf = null;
    }

    public T AddComponent<T>() where T : Component => (T)AddComponent(typeof(T))!;

    /// <summary>The new component, or null when the type is no component that can be made.</summary>
    public Component? AddComponent(Type type)
    {
        MustExist();
        var component = AddSilently(type);
        (component as Behaviour)?.Sync();
        return component;
    }

    /// <summary>Adds a component without waking it.</summary>
    internal Component? AddSilently(Type type, bool withRequired = true)
    {
        if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
        {
            EngineLog.Error($"{type.Name} is not a component that can be added to \"{Name}\".");
            return null;
        }
        if (typeof(Transform).IsAssignableFrom(type))
            return ReplaceTransform(type);
        if (withRequired)
        {
            foreach (var required in type.GetCustomAttributes<RequiresAttribute>(true))
            {
                if (GetComponent(required.Component) is null)
                    AddComponent(required.Component);
            }
        }
        var component = (Component)Activator.CreateInstance(type)!;
        component.Owner = this;
        components.Add(component);
        if (component is Canvas)
            FindCanvas();
        return component;
    }

    private Transform ReplaceTransform(Type type)
    {
        if (type.IsInstanceOfType(transform))
            return transform;
        var old = transform;
        var replacement = (Transform)Activator.CreateInstance(type)!;
        replacement.Owner = this;
        components[0] = transform = replacement;
        replacement.TakeOver(old);
        old.IsDestroyed = true;
        return replacement;
    }

    public T? GetComponent<T>() where T : class
    {
        MustExist();
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public Component? GetComponent(Type type)
    {
        MustExist();
        foreach (var component in components)
        {
            if (type.IsInstanceOfType(component))
                return component;
        }
        return null;
    }

    public Component? GetComponent(string typeName) => ComponentTypes.Find(typeName) is { } type ? GetComponent(type) : null;

    public T[] GetComponents<T>() where T : class
    {
        MustExist();
        return components.OfType<T>().ToArray();
    }

    /// <summary>Adds the components of a type to a list, in order; for callers that keep the list.</summary>
    public void GetComponents<T>(List<T> results) where T : class
    {
        MustExist();
        foreach (var component in components)
        {
            if (component is T found)
                results.Add(found);
        }
    }

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (includeInactive || ActiveInHierarchy)
        {
            if (GetComponent<T>() is { } own)
                return own;
        }
        for (var i = 0; i < transform.ChildCount; i++)
        {
            if (transform.GetChild(i).SceneObject.GetComponentInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All components of a type on this object and below: parents first, siblings in order.</summary>
    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var results = new List<T>();
        GetComponentsInChildren(includeInactive, results);
        return [.. results];
    }

    public void GetComponentsInChildren<T>(bool includeInactive, List<T> results) where T : class
    {
        if (includeInactive || ActiveInHierarchy)
            GetComponents(results);
        for (var i = 0; i < transform.ChildCount; i++)
            transform.GetChild(i).SceneObject.GetComponentsInChildren(includeInactive, results);
    }

    /// <summary>The component on this object or on its nearest ancestor that has one.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var t = Transform; t is not null; t = t.Parent)
        {
            if (t.SceneObject.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    internal int ComponentCount => components.Count;
    internal Component ComponentAt(int index) => components[index];
    internal int IndexOf(Component component) => components.IndexOf(component);

    internal void Remove(Component component)
    {
        components.Remove(component);
        if (component is Canvas)
            FindCanvas();
    }

    /// <summary>After the object came under another parent, or got or lost a canvas.</summary>
    internal void FindCanvas()
    {
        var found = GetComponent<Canvas>() ?? transform.Parent?.Owner!.Canvas;
        if (ReferenceEquals(found, Canvas))
            return;
        Marks.On(this, Change.Order);
        Canvas = found;
        Marks.On(this, Change.Order);
        for (var i = 0; i < transform.ChildCount; i++)
            transform.GetChild(i).Owner!.FindCanvas();
    }

    protected override EngineObject Clone(Transform? parent)
    {
        var copy = Cloner.Copy(this);
        Cloner.Place(copy, this, parent);
        return copy;
    }

    /// <summary>Recomputes whether this object and those below are active, then lets their components follow.</summary>
    internal void RefreshActive()
    {
        var first = changed.Count;
        UpdateActiveFlags();
        SyncChanged(first);
    }

    private void UpdateActiveFlags()
    {
        var parent = transform.Parent;
        var active = ActiveSelf && !destroying && (parent is null ? RootOf is not null : parent.Owner!.ActiveInHierarchy);
        if (active == ActiveInHierarchy)
            return;
        ActiveInHierarchy = active;
        changed.Add(this);
        for (var i = 0; i < transform.ChildCount; i++)
            transform.GetChild(i).Owner!.UpdateActiveFlags();
    }

    /// <summary>Steps may add, move and destroy objects: those that changed are called wherever they are by then.</summary>
    private static void SyncChanged(int first)
    {
        var end = changed.Count;
        for (var i = first; i < end; i++)
            changed[i].SyncComponents();
        changed.RemoveRange(first, end - first);
    }

    private void SyncComponents()
    {
        var count = components.Count;
        var walked = ArrayPool<Component>.Shared.Rent(count);
        components.CopyTo(walked);
        for (var i = 0; i < count; i++)
            (walked[i] as Behaviour)?.Sync();
        ArrayPool<Component>.Shared.Return(walked, true);
        if (!ActiveInHierarchy)
            Routines.StopAllOn(this);
    }

    /// <summary>Tells the object's script components something.</summary>
    internal void Notify(Action<ScriptComponent> tell, string stepName)
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is ScriptComponent { IsActiveAndEnabled: true } script)
                Guard.Run(script, tell, stepName);
        }
    }

    internal override void DestroyNow()
    {
        if (IsDestroyed || destroying)
            return;
        destroying = true;
        RefreshActive();
        DestroyChildren();
        for (var i = components.Count - 1; i >= 1; i--)
        {
            if (i < components.Count)
                components[i].DestroyNow();
        }
        // Last steps may have put others below.
        DestroyChildren();
        Routines.StopAllOn(this);
        transform.Detach();
        transform.IsDestroyed = true;
        IsDestroyed = true;
    }

    private void DestroyChildren()
    {
        while (transform.ChildCount > 0)
        {
            var child = transform.GetChild(transform.ChildCount - 1);
            child.SceneObject.DestroyNow();
            if (child.IsDestroyed)
                continue;
            // Its own last steps are destroying this object, and will go on without it.
            child.Detach();
            child.Owner!.FindCanvas();
        }
    }
}
