using Brenn.Basic;
using Vexa;

namespace XKit;

/// <summary>
/// As <see cref="PoolMgr"/>, for templates with a certain component, which comes along with every instance. All idle ones lie
/// under the group's own container.
/// </summary>
public class PoolMgrWithT<T>(string name) where T : Component
{
    public Map<string, PoolItemsWithT<T>> map = [];
    public SceneObject containerObject = new("[PoolMgrWithT]" + name);
    public bool isValid = true;

    /// <inheritdoc cref="PoolMgr.CreatePool"/>
    public PoolItemsWithT<T>? CreatePool(string name, int addCount, int maxCount) =>
        isValid ? map.GetValueOrDefault(name) ?? new PoolItemsWithT<T>(this, name, addCount, maxCount) : null;

    public PoolItemsWithT<T>? GetPoolItems(string name) =>
        CreatePool(name, PoolMgr.DefaultPoolItemAddCount, PoolMgr.DefaultPoolItemMaxCacheCount) is { } pool ? map[name] = pool : null;

    public PoolItemObjectWithT<T>? Spawn(string name, bool active)
    {
        if (!isValid)
            return null;
        var item = GetPoolItems(name)!.Spawn(active);
        if (item is not null && item.transform)
            return item;
        LogMgr.LogError("Spawn error 2");
        return null;
    }

    public void DeSpawn(PoolItemObjectWithT<T>? pio)
    {
        if (!isValid)
            return;
        if (pio is null)
            LogMgr.LogError("DeSpawn error pio not found");
        else if (map.TryGetValue(pio.poolItemName, out var pool))
            pool.DeSpawn(pio);
        else
            LogMgr.LogError("DeSpawn error 2");
    }

    /// <summary>Creates instances ahead of use. The larger number of instances to add at once counts, and the caps add up.</summary>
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
            pool.addCountPerTime = Math.Max(pool.addCountPerTime, addPerCount);
            pool.maxCacheCount += maxCount;
        }
        else
        {
            map[name] = pool = new PoolItemsWithT<T>(this, name, addPerCount, maxCount);
        }
        pool.DoCache(initCount);
    }

    /// <summary>Ends the group.</summary>
    public void Clear()
    {
        if (!isValid)
            return;
        isValid = false;
        EngineObject.Destroy(containerObject);
    }
}
