using Vexa.UI;

namespace Vexa;

/// <summary>Something that is part of a scene object.</summary>
public abstract class Component : EngineObject
{
    public SceneObject SceneObject
    {
        get
        {
            MustExist();
            return Owner ?? throw new InvalidOperationException($"{GetType().Name} was made without a scene object; use AddComponent.");
        }
    }

    /// <summary>The owner, or null outside a scene object; no test whether it still exists.</summary>
    internal SceneObject? Owner { get; set; }

    public Transform Transform => SceneObject.Transform;

    public override string Name
    {
        get => Owner is null ? base.Name : Owner.Name;
        set
        {
            if (Owner is null)
                base.Name = value;
            else
                Owner.Name = value;
        }
    }

    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public Component? GetComponent(Type type) => SceneObject.GetComponent(type);
    public Component? GetComponent(string typeName) => SceneObject.GetComponent(typeName);
    public T[] GetComponents<T>() where T : class => SceneObject.GetComponents<T>();
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentInChildren<T>(includeInactive);
    public T[] GetComponentsInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetComponentsInChildren<T>(includeInactive);
    public T? GetComponentInParent<T>() where T : class => SceneObject.GetComponentInParent<T>();

    /// <summary>Gives a setting another value and marks what depends on it; false when it has that value already.</summary>
    protected bool Set<T>(ref T field, T value, Change change = Change.Look | Change.Layout)
    {
        if (!SetField(ref field, value))
            return false;
        Mark(change);
        return true;
    }

    /// <summary>Says that this component is not as it was. Only those that take part in layouts mark one.</summary>
    protected virtual void Mark(Change change = Change.Look | Change.Layout)
    {
        if (Owner is { IsDestroyed: false } && this is not Behaviour { IsActiveAndEnabled: false })
            MarkOwner(change);
    }

    private protected void MarkOwner(Change change) =>
        Marks.On(Owner!, this is ILayoutElement or ILayoutController or Vexa.Transform ? change : change & ~Change.Layout);

    protected override EngineObject Clone(Transform? parent)
    {
        var index = SceneObject.IndexOf(this);
        // What the copy does when it wakes may change its components.
        var copy = Cloner.Copy(SceneObject);
        var component = copy.ComponentAt(index);
        Cloner.Place(copy, SceneObject, parent);
        return component;
    }

    internal override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        Mark();
        Owner?.Remove(this);
        base.DestroyNow();
    }
}
