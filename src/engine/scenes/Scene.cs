/*
 * Holds the root objects of one scene, destroys them together and looks objects up by name or
 * path. Find walks active objects depth first, and the path may begin at any of them.
 */
namespace Vexa;

/// <summary>A set of root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    public string Name { get; } = name;
    internal List<SceneObject> RootList { get; } = [];

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal void DestroyRoots()
    {
        // Destroying can change RootList, so the loop runs over a copy; roots added meanwhile wait
        // for another call.
        foreach (var root in RootList.ToArray())
        {
            // The last steps of another may have saved it.
            if (root.RootOf == this)
                root.DestroyNow();
        }
    }

    internal SceneObject? Find(string path)
    {
        foreach (var root in RootList)
        {
            if (root.ActiveInHierarchy && Find(root.Transform, path) is { } found)
                return found;
        }
        return null;
    }

    private static SceneObject? Find(Transform here, string path)
    {
        if (here.Name == path)
            return here.SceneObject;
        // For "Window/Close" at an object named "Window", path[6] is the slash and "Close" is
        // looked up from there. An inactive result doesn't end the search, which goes on into the
        // children.
        if (path.Length > here.Name.Length && path[here.Name.Length] == '/' && path.StartsWith(here.Name, StringComparison.Ordinal)
            && here.Find(path[(here.Name.Length + 1)..]) is { SceneObject.ActiveInHierarchy: true } below)
            return below.SceneObject;
        for (var i = 0; i < here.ChildCount; i++)
        {
            var child = here.GetChild(i);
            if (child.SceneObject.ActiveInHierarchy && Find(child, path) is { } found)
                return found;
        }
        return null;
    }
}
