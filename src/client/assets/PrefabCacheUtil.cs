using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>
/// Assets by path, and scene objects made from templates. "Prefabs/ui/mail" is the asset "mail" of the bundle for the folder
/// "Prefabs/ui". Templates stay in one of two caches: the normal one is emptied with every change of scene.
/// </summary>
public static class PrefabCacheUtil
{
    public static Map<string, SceneObject> prefabsMap = [];
    public static Map<string, SceneObject> durablePrefabsMap = [];

    /// <summary>Templates to keep when they are loaded.</summary>
    public static HashSet<string> durableSet = [];

    /// <summary>Templates of the player's current decoration, kept as well.</summary>
    public static HashSet<string> decorateSet = [];

    /// <summary>The caches are there from the first use on; this stays for the scripts.</summary>
    public static void Init()
    {
    }

    /// <summary>The asset of a type; nothing keeps it but its bundle.</summary>
    public static T? GetAssetsFromMapWithT<T>(string? path) where T : EngineObject
    {
        if (string.IsNullOrEmpty(path) || XT.IsEditorAndNotAsRealClient())
            return null;
        LogMgr.LogDebug(path);
        path = path.Replace('\\', '/');
        LogMgr.LogDebug(path);
        var slash = path.LastIndexOf('/');
        var bundlePath = XT.CombinPath(AssetBundleUtil.assetsBundleResPath, path[..Math.Max(slash, 0)]);
        if (AssetBundleUtil.LoadBundle(bundlePath + AssetBundleUtil.AssetBundleExt) is { } bundle)
            return bundle.LoadAsset<T>(path[(slash + 1)..].Split('.')[0]);
        LogMgr.LogDebug("bundleName not found", bundlePath);
        return null;
    }

    public static SceneObject? GetPrefabFromMap(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (prefabsMap.TryGetValue(path, out var known) || durablePrefabsMap.TryGetValue(path, out known))
            return known;
        var template = GetAssetsFromMapWithT<SceneObject>(path);
        if (template is not null)
            (durableSet.Contains(path) || decorateSet.Contains(path) ? durablePrefabsMap : prefabsMap)[path] = template;
        return template;
    }

    public static Material? GetMaterialFromMap(string path) => GetAssetsFromMapWithT<Material>(path);

    /// <summary>Keeps a template from its next loading on.</summary>
    public static void AddDurable(string path)
    {
        if (string.IsNullOrEmpty(path))
            LogMgr.LogError("string Is Null Or Empty");
        else
            durableSet.Add(path);
    }

    /// <summary>Takes another decoration; an empty one changes nothing.</summary>
    public static void ResetDecorate(List<string> paths)
    {
        if (paths.Count == 0)
            return;
        foreach (var dropped in decorateSet.Except(paths))
            Move(dropped, durablePrefabsMap, prefabsMap);
        foreach (var added in paths.Except(decorateSet))
            Move(added, prefabsMap, durablePrefabsMap);
        decorateSet = [.. paths];
    }

    private static void Move(string path, Map<string, SceneObject> from, Map<string, SceneObject> to)
    {
        if (!from.TryGetValue(path, out var template))
            return;
        from.Remove(path);
        to[path] = template;
    }

    public static void Clear(bool durable)
    {
        prefabsMap.Clear();
        if (durable)
            durablePrefabsMap.Clear();
    }

    /// <summary>Loads a template ahead of use.</summary>
    public static void LoadPrepare(string path)
    {
        if (GetPrefabFromMap(path) is null)
            LogMgr.LogError("LoadPrepare error", path);
    }

    // ---- Making objects. Whoever asks for a template that is missing gets a cube at the root of the scene.

    /// <summary>With the template's own place, rotation and scale below the parent.</summary>
    public static SceneObject CreateObjectFromPrefabPathWithParent(string path, Transform? parent) =>
        GetPrefabFromMap(path) is { } template ? EngineObject.Instantiate(template, parent) : CreateStandIn(path);

    /// <summary>At a place in the world, not rotated.</summary>
    public static SceneObject CreateObjectFromPrefabPathWithPosition(string path, float x, float y, float z, Transform? parent) =>
        GetPrefabFromMap(path) is { } template ? EngineObject.Instantiate(template, parent, new(x, y, z), Quaternion.Identity) : CreateStandIn(path);

    public static SceneObject CreateObjectFromPrefabPath(string path, Transform? parent) => CreateObjectFromPrefabPathWithPosition(path, 0, 0, 0, parent);

    /// <summary>From the templates that are there before any bundle; each of them has to be.</summary>
    internal static SceneObject CreateFromResources(string path, Transform parent) => EngineObject.Instantiate(
        Resources.Load<SceneObject>(path) ?? throw new FileNotFoundException($"The program comes without its template \"{path}\".", path), parent);

    private static SceneObject CreateStandIn(string path)
    {
        LogMgr.LogError("error prefab not exists", path);
        return SceneObject.CreateCube();
    }

    public static SceneObject CreateEmptyGameObject(Transform? parent)
    {
        var created = new SceneObject();
        created.Transform.SetParent(parent, false);
        return created;
    }

    /// <summary>A new object's component; the object stays even when it has none of that type.</summary>
    public static Component? CreateAndGetComFromPath(Type type, string path, Transform? parent)
    {
        var component = CreateObjectFromPrefabPath(path, parent).GetComponent(type);
        if (component is null)
            LogMgr.LogError(string.Format("改物体，{0}; component: {1}", path, type.Name));
        return component;
    }
}
