/*
 * Makes a detached copy of an object tree in two passes and leaves putting it into the world to a
 * separate step. Copy first builds the objects and components, noting each original with its copy
 * in one dictionary, then fills in the component fields, where references to noted originals
 * become references to their copies. The result belongs to no scene until a Place overload enters
 * it or attaches it to a parent.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Vexa;

/// <summary>Copies a tree of objects; references inside it point into the copy.</summary>
internal static class Cloner
{
    /// <summary>A copy outside the world, in which nothing runs.</summary>
    public static SceneObject Copy(SceneObject original)
    {
        original.MustExist();
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(original, copies);
        // Runs over a snapshot, since CopySettings adds lists and records to the dictionary as it
        // goes. Pairs of scene objects are passed over: CopyTree has already set what a copy takes
        // from them.
        foreach (var (from, to) in copies.ToArray())
        {
            if (from is Component component)
                CopySettings(component, to, copies);
        }
        copy.Transform.Settle();
        return copy;
    }

    /// <summary>Brings a copy into the world: under a parent, or where the original stands.</summary>
    public static void Place(SceneObject copy, SceneObject original, Transform? parent)
    {
        if (parent is not null)
        {
            copy.Transform.Attach(parent);
            copy.RefreshActive();
            return;
        }
        // A copy without a parent is a root, so world values serve as its local ones: an original
        // at local x 2 under an unturned, unscaled parent at x 10 gives a root at x 12.
        var (to, from) = (copy.Transform, original.Transform);
        (to.LocalPosition, to.LocalRotation, to.LocalScale) = (from.Position, from.Rotation, from.LossyScale);
        copy.EnterScene(Scenes.Current);
    }

    /// <summary>The same with a place and rotation in the world, which the copy has by the time it wakes.</summary>
    public static void Place(SceneObject copy, Transform? parent, Vector3 position, Quaternion rotation)
    {
        if (parent is not null)
            copy.Transform.Attach(parent);
        (copy.Transform.Position, copy.Transform.Rotation) = (position, rotation);
        if (parent is not null)
            copy.RefreshActive();
        else
            copy.EnterScene(Scenes.Current);
    }

    private static SceneObject CopyTree(SceneObject original, Dictionary<object, object> copies)
    {
        var copy = new SceneObject(original.Name, scene: null) { Layer = original.Layer, HideFlags = original.HideFlags };
        copies[original] = copy;
        if (!original.ActiveSelf)
            copy.SetActive(false);
        for (var i = 0; i < original.ComponentCount; i++)
        {
            var component = original.ComponentAt(i);
            // Required components aren't added along, because the loop reaches the original's own;
            // adding them here as well could leave a copy with no original paired to it.
            copies[component] = copy.AddSilently(component.GetType(), withRequired: false)!;
        }
        for (var i = 0; i < original.Transform.ChildCount; i++)
            CopyTree(original.Transform.GetChild(i).SceneObject, copies).Transform.Attach(copy.Transform);
        return copy;
    }

    private static void CopySettings(object from, object to, Dictionary<object, object> copies)
    {
        foreach (var field in SerializedFields.Of(from.GetType()))
            field.SetValue(to, CopyValue(field.GetValue(from), copies));
    }

    private static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        if (value is null)
            return null;
        // An engine object inside the copied tree becomes its copy; one outside, such as an asset,
        // stays the same object. A list met before gives the copy already made, so two fields
        // holding one list still share one.
        if (value is EngineObject || value is IList && copies.ContainsKey(value))
            return copies.GetValueOrDefault(value, value);
        var type = value.GetType();
        if (SerializedFields.IsShared(type))
            return value;
        if (value is Array array)
        {
            var result = Array.CreateInstance(type.GetElementType()!, array.Length);
            // Noted before the items are copied, so that an item leading back to this array finds
            // the copy instead of recursing without end.
            copies[value] = result;
            for (var i = 0; i < array.Length; i++)
                result.SetValue(CopyValue(array.GetValue(i), copies), i);
            return result;
        }
        if (value is IList list)
        {
            var result = (IList)Activator.CreateInstance(type)!;
            copies[value] = result;
            foreach (var item in list)
                result.Add(CopyValue(item, copies));
            return result;
        }
        if (copies.TryGetValue(value, out var known))
            return known;
        // No constructor runs, so fields that SerializedFields leaves out, such as transient ones,
        // start at their default values.
        var record = RuntimeHelpers.GetUninitializedObject(type);
        if (!type.IsValueType)
            copies[value] = record;
        CopySettings(value, record, copies);
        return record;
    }
}
