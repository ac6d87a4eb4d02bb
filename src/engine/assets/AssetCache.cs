namespace Vexa;

/// <summary>Assets that have been read, by name and type, so that all who ask for one share it.</summary>
internal sealed class AssetCache
{
    private readonly Dictionary<(string Name, Type Type), EngineObject> assets = [];
    private readonly List<((string, Type) Key, WeakReference<EngineObject> Asset)> released = [];

    public EngineObject? Find(string name, Type type) => assets.TryGetValue((name, type), out var asset) && asset ? asset : null;

    public EngineObject Keep(string name, Type type, EngineObject asset) => assets[(name, type)] = asset;

    /// <summary>Lets go of everything for the time of a collection.</summary>
    public void Release()
    {
        foreach (var (key, asset) in assets)
            released.Add((key, new(asset)));
        assets.Clear();
    }

    /// <summary>Takes back what the collection left, since somebody uses it.</summary>
    public void TakeBack()
    {
        foreach (var (key, reference) in released)
        {
            if (reference.TryGetTarget(out var asset))
                assets[key] = asset;
        }
        released.Clear();
    }

    public void DestroyAll()
    {
        foreach (var asset in assets.Values)
            EngineObject.DestroyImmediate(asset);
        assets.Clear();
    }

    public void Clear() => assets.Clear();
}
