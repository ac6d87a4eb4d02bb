/*
 * Turns the parsed nodes of one file into objects outside any scene. BuildObject walks the nodes
 * recursively, makes or reuses objects and components, applies object properties at once and
 * queues each component with its node. Build then goes through the queue, where Set finds a field
 * by name and Value converts the text into a single value, a list or a record. References wait for
 * that second pass because their targets may stand further down in the file. Mistakes found in the
 * text are reported through Error with file and line.
 */
using System.Collections;
using System.Reflection;

namespace Vexa;

/// <summary>Finds an asset by path; null when there is none of that type.</summary>
public delegate EngineObject? AssetFinder(string path, Type type);

/// <summary>
/// Makes objects from the lines of a scene or template file: first all objects and components, then their settings,
/// so that any of them can refer to any other.
/// </summary>
internal sealed class TreeBuilder(string file, AssetFinder findAsset)
{
    /// <summary>
    /// Filled by AddComponent in file order and worked off by Build. Neither this nor the other two
    /// collections is ever emptied, so a builder serves for one Build call.
    /// </summary>
    private readonly List<(Component Component, TreeFile.Node Node)> settings = [];

    /// <summary>Objects and components that the file has spoken of: a second one of the same name is another one.</summary>
    private readonly HashSet<EngineObject> known = [];
    /// <summary>
    /// Absolute paths are looked up here, which is why they reach only the roots of this file.
    /// </summary>
    private readonly List<SceneObject> roots = [];

    public IReadOnlyList<SceneObject> Build(List<TreeFile.Node> nodes)
    {
        foreach (var node in nodes)
            roots.Add(BuildObject(node, null));
        foreach (var (component, node) in settings)
        {
            foreach (var field in node.Below)
                Set(component, component.SceneObject, field);
        }
        // Comes last, when everything is attached and set. Copied templates were settled by Cloner
        // already, but the lines of this file have changed them since.
        foreach (var root in roots)
            root.Transform.Settle();
        return roots;
    }

    private SceneObject BuildObject(TreeFile.Node node, SceneObject? parent)
    {
        // Under a parent that came from a template, a line can mean a child that is already there.
        // The first "- Icon" then changes the template's Icon; a second finds it in the known set
        // and makes a new object.
        var target = parent?.Transform.Find(node.Text)?.SceneObject;
        if (target is null || known.Contains(target))
        {
            var template = node.Below.Find(n => n.Key == "from");
            target = template is null
                ? new SceneObject(node.Text, scene: null)
                : Cloner.Copy(Asset<SceneObject>(template));
            target.Name = node.Text;
            if (parent is not null)
            {
                if (parent.Transform is RectTransform)
                    target.AddSilently(typeof(RectTransform));
                // Only a new object takes its parent's layer, and it does so before its own lines
                // are applied, so that a "layer" line still wins.
                target.Layer = parent.Layer;
                target.Transform.Attach(parent.Transform);
            }
        }
        known.Add(target);
        // All lines are searched before any is applied: "at" may stand above "size" and must
        // already find a rectangle, and ObjectProperties takes one for granted with "size",
        // "pivot", "anchor" and "margin".
        if (node.Below.Exists(n => n.Key is { } key && ObjectProperties.MakesRectangle(key)))
            target.AddSilently(typeof(RectTransform));

        // File order matters here, since "margin" is computed from the anchors and pivot set so
        // far.
        foreach (var below in node.Below)
        {
            if (below.IsObject)
                BuildObject(below, target);
            else if (below.Key is { } key)
                SetProperty(target, below, key);
            else
                AddComponent(target, below);
        }
        return target;
    }

    private void SetProperty(SceneObject target, TreeFile.Node node, string key)
    {
        try
        {
            // The "from" line was used when the object was made, so it is only let through here.
            if (key != "from" && !ObjectProperties.Apply(target, key, node.Value))
                throw Error(node, $"an object has no \"{key}\"");
        }
        catch (FormatException e)
        {
            throw Error(node, e.Message);
        }
    }

    private void AddComponent(SceneObject target, TreeFile.Node node)
    {
        var type = ComponentTypes.Find(node.Text) ?? throw Error(node, $"there is no component \"{node.Text}\"");
        var component = target.GetComponent(type);
        // A component already present is reused if it has exactly this type and no earlier line
        // has named it; a derived one doesn't count. So two "Image" lines give two components.
        if (component is null || component.GetType() != type || known.Contains(component))
            component = target.AddSilently(type) ?? throw Error(node, $"\"{node.Text}\" can not be added");
        known.Add(component);
        settings.Add((component, node));
    }

    private void Set(object holder, SceneObject here, TreeFile.Node node)
    {
        if (node.Key is not { } name)
            throw Error(node, "a setting is written \"name: value\"");
        var field = SerializedFields.Find(holder.GetType(), name)
            ?? throw Error(node, $"{holder.GetType().Name} has no setting \"{name}\"");
        // The result is written back even when a record was changed in place, because a struct
        // read by reflection is a boxed copy.
        field.SetValue(holder, Value(field.FieldType, here, node, field.GetValue(holder)));
    }

    /// <summary>A record that is the holder's own keeps the fields that the file doesn't name.</summary>
    private object? Value(Type type, SceneObject here, TreeFile.Node node, object? present = null)
    {
        // "* 5" has no key and is read as a single value. "* name: icon" has one, and the parser
        // has put that same text below it as a first field, so it goes on to become a record.
        if (node.Below.Count == 0 || node.IsItem && node.Key is null)
            return node.Value.Length == 0 && typeof(IList).IsAssignableFrom(type) ? Activator.CreateInstance(type) : Single(type, here, node);
        if (typeof(IList).IsAssignableFrom(type))
            return ListOf(type, here, node);
        // A record of a shared type is made anew, since changing the present one could also change
        // the template it came from.
        var record = present is not null && !SerializedFields.IsShared(type) ? present : Activator.CreateInstance(type)!;
        foreach (var field in node.Below)
            Set(record, here, field);
        return record;
    }

    private IList ListOf(Type type, SceneObject here, TreeFile.Node node)
    {
        var itemType = type.IsArray ? type.GetElementType()! : ListItemType(type);
        // Items are built without a present value, so the file's list replaces the old one instead
        // of merging with it.
        var items = node.Below.Select(item => Value(itemType, here, item)).ToArray();
        if (type.IsArray)
        {
            var array = Array.CreateInstance(itemType, items.Length);
            for (var i = 0; i < items.Length; i++)
                array.SetValue(items[i], i);
            return array;
        }
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in items)
            list.Add(item);
        return list;
    }

    private static Type ListItemType(Type type) => type.GetInterfaces()
        .First(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IList<>)).GetGenericArguments()[0];

    private object? Single(Type type, SceneObject here, TreeFile.Node node)
    {
        var text = node.Value;
        try
        {
            if (!typeof(EngineObject).IsAssignableFrom(type))
                return ValueText.Read(text, type);
        }
        catch (Exception e) when (e is FormatException or ArgumentException or OverflowException or TargetInvocationException)
        {
            throw Error(node, e.Message);
        }
        if (text is "none" or "")
            return null;
        // "./Icon" and "/Window" point to objects of this file, while "art/panel.png" is looked up
        // as an asset.
        return text[0] is '.' or '/' ? Reference(type, here, node) : Asset(type, node);
    }

    private EngineObject Reference(Type type, SceneObject here, TreeFile.Node node)
    {
        var path = node.Value;
        var split = path.LastIndexOf(" as ", StringComparison.Ordinal);
        // In "./Icon as Image" the split is at 6, which leaves the path "./Icon" and takes "Image"
        // from position 10. The named component type then replaces the field's own type in the
        // search.
        if (split > 0)
        {
            type = ComponentTypes.Find(path[(split + 4)..].Trim()) ?? throw Error(node, $"there is no component \"{path[(split + 4)..]}\"");
            path = path[..split].Trim();
        }
        var target = Follow(here, path) ?? throw Error(node, $"there is no object \"{path}\" seen from \"{here.Name}\"");
        // A field of type SceneObject, or of a base type such as EngineObject, gets the object
        // itself; other types are looked for among its components.
        if (type.IsAssignableFrom(typeof(SceneObject)))
            return target;
        return target.GetComponent(type) ?? throw Error(node, $"\"{path}\" has no {type.Name}");
    }

    private SceneObject? Follow(SceneObject here, string path)
    {
        if (path[0] == '/')
        {
            // For "/Window/Close/Icon" the second slash is at 7: "Window" is sought among the
            // roots and "Close/Icon" below it. Without a second slash the root itself is meant.
            var end = path.IndexOf('/', 1);
            var rootName = end < 0 ? path[1..] : path[1..end];
            var root = roots.Find(r => r.Name == rootName);
            return end < 0 ? root : root?.Transform.Find(path[(end + 1)..])?.SceneObject;
        }
        var from = here.Transform;
        // Each ".." climbs one level. "../Close" becomes "Close" seen from the parent, and a lone
        // ".." becomes ".", the parent itself. Climbing past the root leaves null, which Reference
        // reports as a missing object.
        while (from is not null && path.StartsWith("..", StringComparison.Ordinal))
        {
            from = from.Parent;
            path = path.Length > 3 ? path[3..] : ".";
        }
        if (path.StartsWith("./", StringComparison.Ordinal))
            path = path[2..];
        return path == "." ? from?.SceneObject : from?.Find(path)?.SceneObject;
    }

    private T Asset<T>(TreeFile.Node node) where T : EngineObject => (T)Asset(typeof(T), node);

    /// <summary>
    /// A destroyed asset counts as missing, so neither a setting nor a "from" line receives one.
    /// </summary>
    private EngineObject Asset(Type type, TreeFile.Node node) =>
        Find(node.Value, type) is { IsDestroyed: false } asset ? asset : throw Error(node, $"there is no {type.Name} \"{node.Value}\"");

    /// <summary>A mixer's group has no file of its own.</summary>
    private EngineObject? Find(string path, Type type) => type == typeof(AudioMixerGroup) && path.Split('#') is [var mixer, var group]
        ? (findAsset(mixer, typeof(AudioMixer)) as AudioMixer)?.FindGroup(group)
        : findAsset(path, type);

    private TreeFileException Error(TreeFile.Node node, string message) => new(file, node.Line, message);
}
