using Brenn.Basic;
using Brenn.Vexa5;
using Vexa;

namespace XKit;

/// <summary>The idle instances of one template. Those handed out belong to whoever took them.</summary>
public class PoolItems
{
    public string poolItemName;
    public PoolMgr poolMgr;

    /// <summary>The last one is handed out first.</summary>
    public Seq<PoolItemObject> poolItemObjects = [];

    public int addCountPerTime;
    public int maxCacheCount;
    public SceneObject containerChildObject;

    public PoolItems(PoolMgr poolMgr, string name, int addCount, int maxCount)
    {
        (this.poolMgr, poolItemName, addCountPerTime, maxCacheCount) = (poolMgr, name, addCount, maxCount);
        containerChildObject = new SceneObject(name);
        containerChildObject.Transform.SetParent(poolMgr.containerObject.Transform);
    }

    /// <summary>An active instance. It stays under the pool's container until its new owner moves it.</summary>
    public PoolItemObject? Spawn()
    {
        if (poolItemObjects.Count == 0)
            DoCache(addCountPerTime);
        var item = poolItemObjects.PopLastOrDefault();
        if (item is null)
            return null;
        item.isPooled = false;
        if (item)
            item.SceneObject.SetActive(true);
        return item;
    }

    public void DoCache(int count)
    {
        for (var left = Math.Min(maxCacheCount - poolItemObjects.Count, count); left > 0; left--)
        {
            var item = PrefabCacheUtil.CreateObjectFromPrefabPathWithParent(poolItemName, null).GetOrAddComponent<PoolItemObject>();
            item.poolItemName = poolItemName;
            item.isPooled = false;
            DeSpawn(item);
        }
    }

    public void DeSpawn(PoolItemObject pio)
    {
        if (pio.isPooled)
        {
            LogMgr.LogError("DeSpawn error", !pio);
            return;
        }
        if (poolItemObjects.Count >= maxCacheCount)
        {
            EngineObject.DestroyImmediate(pio.SceneObject);
            return;
        }
        pio.isPooled = true;
        pio.SceneObject.SetActive(false);
        pio.Transform.SetParent(containerChildObject.Transform, false);
        poolItemObjects.Add(pio);
    }

    public void Clear()
    {
        foreach (var item in poolItemObjects)
        {
            if (item)
                EngineObject.Destroy(item.SceneObject);
        }
        poolItemObjects.Clear();
        EngineObject.Destroy(containerChildObject);
    }
}
