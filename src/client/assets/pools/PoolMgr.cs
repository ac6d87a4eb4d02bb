using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>
/// A group of pools of scene objects, one for each template path. It ends with <see cref="ClearContainer"/>, after which it
/// gives and takes nothing.
/// </summary>
public class PoolMgr
{
    public const int DefaultPoolItemAddCount = 3;
    public const int DefaultPoolItemMaxCacheCount = 300;

    public Map<string, PoolItems> map = [];
    public SceneObject containerObject;
    public SceneObject? containerUI;
    public bool isValid = true;

    public PoolMgr(string name, bool inDontDestroy)
    {
        containerObject = new SceneObject("[PoolMgr]" + name);
        if (inDontDestroy)
            SceneObject.KeepAcrossLoads(containerObject);
    }

    /// <summary>The pool of a template, or a new one that the caller has to put into <see cref="map"/>.</summary>
    public PoolItems? CreatePool(string name, int addCount, int maxCount)
    {
        if (!isValid)
            return null;
        return map.TryGetValue(name, out var pool) ? pool : new PoolItems(this, name, addCount, maxCount);
    }

    public PoolItems? GetPoolItems(string name) =>
        CreatePool(name, DefaultPoolItemAddCount, DefaultPoolItemMaxCacheCount) is { } pool ? map[name] = pool : null;

    /// <summary>An active instance of a template.</summary>
    public PoolItemObject? Spawn(string name)
    {
        if (!isValid)
            return null;
        var item = GetPoolItems(name)!.Spawn();
        if (item)
            return item;
        LogMgr.LogError("Spawn error 2");
        return null;
    }

    public SceneObject? SpawnObj(string name) => Spawn(name)?.SceneObject;

    public void DeSpawn(PoolItemObject? pio)
    {
        if (!isValid)
            return;
        if (!pio)
            LogMgr.LogWarning("DeSpawn pio not found");
        else if (map.TryGetValue(pio.poolItemName, out var pool))
            pool.DeSpawn(pio);
        else
            LogMgr.LogWarning("DeSpawn pool not found");
    }

    public void DeSpawnObj(SceneObject? obj) => DeSpawn(obj ? obj.GetComponent<PoolItemObject>() : null);

    /// <summary>Creates instances ahead of use. A pool that is there already grows by the two counts.</summary>
    public void DoCache(string name, int initCount, int addPerCount, int maxCount)
    {
        if (!isValid)
            return;
        if (string.IsNullOrEmpty(name))
        {
            LogMgr.LogError("empty name");
            return;
        }
        if (map.TryGetValue(name, out var pool))
        {
            pool.addCountPerTime += addPerCount;
            pool.maxCacheCount += maxCount;
        }
        else
        {
            map[name] = pool = new PoolItems(this, name, addPerCount, maxCount);
        }
        pool.DoCache(initCount);
    }

    public void SetUIContainer(SceneObject uiContainer) => containerUI = uiContainer;

    public void ClearChilds()
    {
        if (!isValid)
            return;
        foreach (var pool in map.Values)
            pool.Clear();
        map.Clear();
    }

    public void ClearChilds(string name)
    {
        if (!isValid || !map.TryGetValue(name, out var pool))
            return;
        pool.Clear();
        map.Remove(name);
    }

    public void ClearContainer()
    {
        if (!isValid)
            return;
        isValid = false;
        EngineObject.Destroy(containerObject);
    }
}
