namespace Vexa;

/// <summary>The files that come with the program itself: scenes, templates and their pictures.</summary>
public static class Resources
{
    private static readonly AssetCache loaded = new();

    /// <summary>Where a packed file lies; names are taken as they are written.</summary>
    public static string PathOf(string name) => Path.Combine(Folder, name);

    private static string Folder => Application.DataPath + "/resources/";

    /// <summary>Bundles name what they need from here: no path of theirs may lead to other files.</summary>
    private static bool IsInside(string file) => Path.GetFullPath(file).StartsWith(Path.GetFullPath(Folder), StringComparison.Ordinal);

    public static T? Load<T>(string path) where T : EngineObject => (T?)Load(path, typeof(T));

    /// <summary>The asset at a path, with or without its ending; null when there is none of that type.</summary>
    public static EngineObject? Load(string path, Type type)
    {
        if (loaded.Find(path, type) is { } known)
            return known;
        foreach (var ending in AssetReader.Endings.Prepend(""))
        {
            var file = PathOf(path + ending);
            if (!File.Exists(file) || !IsInside(file))
                continue;
            // The same file may be asked for by several names.
            if ((loaded.Find(file, type) ?? AssetReader.Read(file, File.ReadAllBytes(file), type, Load)) is not { } asset)
                continue;
            loaded.Keep(file, type, asset);
            return loaded.Keep(path, type, asset);
        }
        return null;
    }

    /// <summary>
    /// Lets go of the assets, those of bundles too, that nothing else refers to; finding out takes a full collection of
    /// the heap.
    /// </summary>
    public static void UnloadUnused()
    {
        AssetCache[] caches = [loaded, .. AssetBundle.Caches];
        foreach (var cache in caches)
            cache.Release();
        GC.Collect();
        foreach (var cache in caches)
            cache.TakeBack();
    }

    internal static void Reset() => loaded.Clear();
}
