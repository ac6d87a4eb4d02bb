namespace Vexa;

/// <summary>
/// An object's place: among its siblings, and in space. The local values are relative to the parent. A scale of 0 along an
/// axis is normal here; going back through it gives 0 on that axis.
/// </summary>
public class Transform : Component
{
    private readonly List<Transform> children = [];
    private Transform? parent;
    [Setting] private protected Vector3 localPosition;
    [Setting] private Quaternion localRotation = Quaternion.Identity;
    [Setting] private Vector3 localScale = Vector3.One;
    private Matrix4x4 localToWorld;
    private bool placed;

    public Transform? Parent
    {
        get
        {
            MustExist();
            return parent;
        }
        set => SetParent(value);
    }

    public Transform Root
    {
        get
        {
            var t = this;
            while (t.parent is not null)
                t = t.parent;
            return t;
        }
    }

    public int ChildCount => children.Count;

    public Transform GetChild(int index) => children[index];

    /// <summary>Place among the siblings; later ones are drawn over earlier ones.</summary>
    public int SiblingIndex
    {
        get => Siblings is { } siblings ? siblings.IndexOf(this) : Owner?.RootOf?.RootList.IndexOf(Owner) ?? 0;
        set
        {
            if (Siblings is { } siblings)
            {
                siblings.Remove(this);
                siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            }
            else if (Owner?.RootOf is { } scene)
            {
                scene.RootList.Remove(Owner);
                scene.RootList.Insert(Math.Clamp(value, 0, scene.RootList.Count), Owner);
            }
            Mark(Change.Order | Change.Layout);
        }
    }

    private List<Transform>? Siblings => parent?.children;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;
    public void SetAsFirstSibling() => SiblingIndex = 0;

    public bool IsChildOf(Transform other)
    {
        for (var t = this; t is not null; t = t.parent)
        {
            if (ReferenceEquals(t, other))
                return true;
        }
        return false;
    }

    /// <summary>Moves the object under another, keeping its place in the world or else its local values.</summary>
    public void SetParent(Transform? newParent, bool keepWorldPlacement = true)
    {
        MustExist();
        if (newParent is { IsDestroyed: true })
            throw new MissingObjectException(typeof(Transform));
        if (ReferenceEquals(parent, newParent))
            return;
        if (newParent is not null && newParent.IsChildOf(this))
        {
            EngineLog.Error($"\"{Name}\" can not be moved below itself.");
            return;
        }
        var (position, rotation, scale) = keepWorldPlacement ? (Position, Rotation, LossyScale) : default;
        var scene = newParent is null ? Owner!.Scene ?? Scenes.Current : null;
        var canvas = parent?.Owner!.Canvas;
        Unlink();
        Attach(newParent);
        // Who hears of its new size may have destroyed it, or moved it on.
        if (IsDestroyed || !ReferenceEquals(parent, newParent))
            return;
        if (keepWorldPlacement)
            PlaceInWorld(position, rotation, scale);
        if (newParent is null)
            Owner!.EnterScene(scene!);
        else
            Owner!.RefreshActive();
        if (IsDestroyed)
            return;
        Owner!.Notify(static c => c.OnParentChanged(), nameof(ScriptComponent.OnParentChanged));
        if (!IsDestroyed && parent?.Owner!.Canvas != canvas)
            Canvas.TellChanged(Owner!);
    }

    internal void PlaceInWorld(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Rotation = rotation;
        LocalScale = Divide(scale, parent?.LossyScale ?? Vector3.One);
        Position = position;
    }

    /// <summary>Puts an object that hangs nowhere under its parent; its components hear nothing of it.</summary>
    internal void Attach(Transform? newParent)
    {
        parent = newParent;
        newParent?.children.Add(this);
        Owner!.FindCanvas();
        ParentMoved();
        Mark(Change.Order | Change.Layout);
    }

    internal void Detach()
    {
        Unlink();
        parent = null;
    }

    private void Unlink()
    {
        Mark(Change.Order | Change.Layout);
        // Many children go from the end with their parent, and from the front in a script's loop.
        if (parent is not null)
            parent.children.RemoveAt(ReferenceEquals(parent.children[0], this) ? 0 : parent.children.LastIndexOf(this));
        else
            Owner!.LeaveScene();
    }

    /// <summary>An object can't be without its place.</summary>
    internal override void DestroyNow()
    {
        if (!IsDestroyed)
            EngineLog.Error($"The transform of \"{Name}\" goes only together with the object.");
    }

    /// <summary>Takes the place of another transform of the same object.</summary>
    internal void TakeOver(Transform old)
    {
        (localPosition, localRotation, localScale) = (old.localPosition, old.localRotation, old.localScale);
        parent = old.parent;
        if (parent is not null)
            parent.children[parent.children.IndexOf(old)] = this;
        foreach (var child in old.children)
        {
            child.parent = this;
            children.Add(child);
            child.Moved();
        }
        old.children.Clear();
        old.parent = null;
        TookOver();
    }

    private protected virtual void TookOver()
    {
    }

    /// <summary>A direct child by name, or one further down by "a/b"; inactive ones count. Null when there is none.</summary>
    public Transform? Find(string path)
    {
        MustExist();
        foreach (var child in children)
        {
            if (child.Name == path)
                return child;
        }
        var slash = path.IndexOf('/');
        if (slash < 0)
            return null;
        var first = path.AsSpan(0, slash);
        foreach (var child in children)
        {
            if (first.SequenceEqual(child.Name) && child.Find(path[(slash + 1)..]) is { } found)
                return found;
        }
        return null;
    }

    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            MustExist();
            if (SetField(ref localPosition, value))
                Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            MustExist();
            if (SetField(ref localRotation, value))
                Moved();
        }
    }

    /// <summary>Degrees; positive about z is counter-clockwise.</summary>
    public Vector3 LocalEulerAngles
    {
        get => localRotation.EulerAngles;
        set => LocalRotation = Quaternion.Euler(value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            MustExist();
            if (SetField(ref localScale, value))
                Moved();
        }
    }

    public Vector3 Position
    {
        get
        {
            ref readonly var m = ref LocalToWorld;
            return new(m.m03, m.m13, m.m23);
        }
        set => LocalPosition = parent is null ? value : parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            var rotation = localRotation;
            for (var t = parent; t is not null; t = t.parent)
                rotation = t.localRotation * rotation;
            return rotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Inverse(parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Rotation.EulerAngles;
        set => Rotation = Quaternion.Euler(value);
    }

    /// <summary>The scales of the object and all above it multiplied; exact where nothing between is turned.</summary>
    public Vector3 LossyScale
    {
        get
        {
            var scale = localScale;
            for (var t = parent; t is not null; t = t.parent)
                scale = Vector3.Scale(scale, t.localScale);
            return scale;
        }
    }

    public Vector3 Forward
    {
        get => Rotation * Vector3.Forward;
        set => Rotation = Quaternion.LookRotation(value);
    }

    public Vector3 Up => Rotation * Vector3.Up;
    public Vector3 Right => Rotation * Vector3.Right;

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            MustExist();
            if (!placed)
            {
                localToWorld = Matrix4x4.Placement(localPosition, localRotation, localScale);
                if (parent is not null)
                    localToWorld = parent.LocalToWorld * localToWorld;
                placed = true;
            }
            return ref localToWorld;
        }
    }

    public Vector3 TransformPoint(Vector3 local) => LocalToWorld.MultiplyPoint(local);
    public Vector3 TransformDirection(Vector3 local) => Rotation * local;

    public Vector3 InverseTransformPoint(Vector3 world)
    {
        MustExist();
        if (parent is not null)
            world = parent.InverseTransformPoint(world);
        return Divide(Quaternion.Inverse(localRotation) * (world - localPosition), localScale);
    }

    private static Vector3 Divide(Vector3 v, Vector3 scale) => new(
        scale.x == 0 ? 0 : v.x / scale.x,
        scale.y == 0 ? 0 : v.y / scale.y,
        scale.z == 0 ? 0 : v.z / scale.z);

    /// <summary>Forgets the world placement of this object and of all below it.</summary>
    private protected void Moved()
    {
        // Whoever is placed has placed parents, so below an unplaced one there is nothing to forget.
        if (!placed)
            return;
        placed = false;
        Marks.On(Owner!, Change.Place);
        foreach (var child in children)
            child.Moved();
    }

    /// <summary>Derives everything from settings that were written directly, here and below.</summary>
    internal virtual void Settle()
    {
        foreach (var child in children)
            child.Settle();
    }

    private protected virtual void ParentMoved() => Moved();

    private protected IReadOnlyList<Transform> Children => children;
}
