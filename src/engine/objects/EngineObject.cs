using System.Diagnostics.CodeAnalysis;

namespace Vexa;

/// <summary>What tools do with an object that is not part of the player's world.</summary>
[Flags]
public enum HideFlags
{
    None = 0,
    Hidden = 1,
    NotSaved = 2,
}

/// <summary>
/// Base of scene objects, components and assets. A destroyed one reads as missing everywhere: <c>== null</c> is true
/// through old references too. <c>?.</c> and <c>??</c> see only references that were never set.
/// </summary>
public abstract class EngineObject
{
    public virtual string Name { get; set => field = value ?? ""; } = "";

    public HideFlags HideFlags { get; set; }

    /// <summary>True once the object has been destroyed.</summary>
    internal bool IsDestroyed { get; set; }

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        var aMissing = a is null || a.IsDestroyed;
        var bMissing = b is null || b.IsDestroyed;
        return aMissing || bMissing ? aMissing && bMissing : ReferenceEquals(a, b);
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>True while the object exists.</summary>
    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is not null && !o.IsDestroyed;

    public override bool Equals(object? other) => ReferenceEquals(this, other) || other is null && IsDestroyed;
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
    public override string ToString() => IsDestroyed ? "null" : $"{Name} ({GetType().FullName})";

    /// <summary>
    /// A copy of an object with everything below it, placed under <paramref name="parent"/> with the local placement of
    /// the original, or without parent where the original stands in the world. For a component it copies the
    /// whole object and gives the copy's component.
    /// </summary>
    public static T Instantiate<T>(T original, Transform? parent = null) where T : EngineObject
    {
        if (original == null || parent is { IsDestroyed: true })
            throw new MissingObjectException();
        return (T)original.Clone(parent);
    }

    /// <summary>A copy that wakes at a place in the world.</summary>
    public static SceneObject Instantiate(SceneObject original, Transform? parent, Vector3 position, Quaternion rotation)
    {
        if (original == null || parent is { IsDestroyed: true })
            throw new MissingObjectException();
        var copy = Cloner.Copy(original);
        Cloner.Place(copy, parent, position, rotation);
        return copy;
    }

    /// <summary>Takes the object out of the world after this frame's steps, before drawing.</summary>
    public static void Destroy(EngineObject? target)
    {
        if (target)
            Destruction.Later(target);
    }

    public static void DestroyImmediate(EngineObject? target)
    {
        if (target)
            target.DestroyNow();
    }

    /// <summary>Raises the missing-object error when this object has been destroyed.</summary>
    public void MustExist()
    {
        if (IsDestroyed)
            throw new MissingObjectException(GetType());
    }

    /// <summary>Gives a field another value; false when it has that value already.</summary>
    protected static bool SetField<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return true;
    }

    protected virtual EngineObject Clone(Transform? parent) =>
        throw new NotSupportedException($"A {GetType().Name} can not be instantiated.");

    internal virtual void DestroyNow()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        OnDestroyed();
    }

    /// <summary>For assets: let go of what they hold.</summary>
    protected virtual void OnDestroyed()
    {
    }
}
