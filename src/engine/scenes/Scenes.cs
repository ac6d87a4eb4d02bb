namespace Vexa;

/// <summary>The scenes there are now, and the loading of another.</summary>
public static class Scenes
{
    private static SceneLoad? loading;

    /// <summary>The scene that new objects go into; it is left as a whole when another is loaded.</summary>
    public static Scene Current { get; private set; } = new("");

    /// <summary>Objects that outlive scene loads.</summary>
    public static Scene Kept { get; private set; } = new("kept");

    /// <summary>
    /// Begins to replace the current scene by the one in the packed file "scenes/NAME.scene". Never inside the call: the old
    /// objects go and the new ones wake at the end of a later frame. An unknown scene fails here.
    /// </summary>
    public static SceneLoad Load(string name)
    {
        if (loading is not null)
            throw new InvalidOperationException($"The scene \"{loading.Name}\" is still being loaded.");
        var file = Resources.PathOf($"scenes/{name}.scene");
        if (!File.Exists(file))
            throw new FileNotFoundException($"There is no scene \"{name}\".", file);
        return loading = new SceneLoad(name, file);
    }

    internal static SceneObject? Find(string path) => Current.Find(path) ?? Kept.Find(path);

    /// <summary>Every object of the loaded scenes and the kept ones, inactive ones too.</summary>
    public static IEnumerable<SceneObject> AllRoots => Current.RootList.Concat(Kept.RootList);

    /// <summary>Below 0 when the first stands earlier: the kept objects come before the scene's. Neither may lie below the other.</summary>
    internal static int CompareInTree(Transform a, Transform b)
    {
        while (a.Parent is { } parent && !b.IsChildOf(parent))
            a = parent;
        while (b.Parent is { } parent && parent != a.Parent)
            b = parent;
        return (a.Owner!.RootOf != Kept, a.SiblingIndex).CompareTo((b.Owner!.RootOf != Kept, b.SiblingIndex));
    }

    internal static void ContinueLoading()
    {
        if (loading is not { } load)
            return;
        if (!Guard.Run(load, Advance, $"Load({load.Name})") && loading == load)
            loading = null;
        if (loading != load)
            load.Finish();
    }

    private static void Advance(SceneLoad load)
    {
        if (!load.Prepare())
            return;
        // What wakes below may ask for the next scene already.
        loading = null;
        var old = Current;
        old.DestroyRoots();
        // What the last steps have made goes too; what that makes in turn belongs to the new scene, so that this has an end.
        Current = new Scene(load.Name);
        old.DestroyRoots();
        SceneObject.EnterScene(Current, load.Roots);
    }

    internal static void Reset()
    {
        loading = null;
        Current.DestroyRoots();
        Kept.DestroyRoots();
        // And what the last steps have made.
        Current.DestroyRoots();
        Current = new("");
        Kept = new("kept");
    }
}
