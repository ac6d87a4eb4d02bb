namespace Vexa;

/// <summary>The files that come with the program itself: scenes, templates and their pictures.</summary>
public static class Resources
{
    private static readonly Dictionary<(string, Type), EngineObject> loaded = [];

    /// <summary>Where a packed file lies; names are taken as they are written.</summary>
    public static string PathOf(string name) => Path.Combine(Application.DataPath, "resources", name);

    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    /// <summary>The asset at a path, with or without its ending; null when there is none of that type.</summary>
    public static EngineObject? Load(string path, Type type)
    {
        if (loaded.TryGetValue((path, type), out var known) && known)
            return known;
        foreach (var ending in AssetReader.Endings.Prepend(""))
        {
            var file = PathOf(path + ending);
            if (!File.Exists(file))
                continue;
            // The same file may be asked for by several names.
            var asset = loaded.TryGetValue((file, type), out known) && known ? known : AssetReader.Read(file, File.ReadAllBytes(file), type, Load);
            if (asset is not null)
                return loaded[(path, type)] = loaded[(file, type)] = asset;
        }
        return null;
    }

    /// <summary>Lets go of the assets that nothing else refers to; finding out takes a full collection of the heap.</summary>
    public static void UnloadUnused()
    {
        var assets = Release();
        GC.Collect();
        foreach (var (key, reference) in assets)
        {
            if (reference.TryGetTarget(out var asset))
                loaded[key] = asset;
        }
    }

    private static ((string, Type), WeakReference<EngineObject>)[] Release()
    {
        var assets = loaded.Select(static pair => (pair.Key, new WeakReference<EngineObject>(pair.Value))).ToArray();
        loaded.Clear();
        return assets;
    }

    internal static void Reset() => loaded.Clear();
}
