using Brenn.Basic;
using Brenn.Vexa5;
using Vexa;

namespace XKit;

/// <summary>The idle instances of one template in a <see cref="PoolMgrWithT{T}"/>.</summary>
public class PoolItemsWithT<T>(PoolMgrWithT<T> poolMgr, string name, int addCount, int maxCount) where T : Component
{
    public string poolItemName = name;
    public PoolMgrWithT<T> poolMgr = poolMgr;
    public Seq<PoolItemObjectWithT<T>> poolItemObjects = [];
    public int addCountPerTime = addCount;
    public int maxCacheCount = maxCount;

    public PoolItemObjectWithT<T>? Spawn(bool active)
    {
        if (poolItemObjects.Count == 0)
            DoCache(addCountPerTime);
        var item = poolItemObjects.PopLastOrDefault();
        if (item is null)
            return null;
        item.isPooled = false;
        if (item.gameObject)
            item.gameObject.SetActive(active);
        return item;
    }

    public void DoCache(int count)
    {
        for (var left = Math.Min(maxCacheCount - poolItemObjects.Count, count); left > 0; left--)
        {
            var obj = PrefabCacheUtil.CreateObjectFromPrefabPathWithParent(poolItemName, null);
            DeSpawn(new PoolItemObjectWithT<T>(poolItemName, obj, obj.GetOrAddComponent<T>()));
        }
    }

    public void DeSpawn(PoolItemObjectWithT<T> pio)
    {
        if (pio.isPooled)
        {
            LogMgr.LogError("DeSpawn error", false);
            return;
        }
        if (poolItemObjects.Count >= maxCacheCount)
        {
            EngineObject.DestroyImmediate(pio.gameObject);
            return;
        }
        pio.isPooled = true;
        if (pio.gameObject)
            pio.gameObject.SetActive(false);
        if (pio.transform)
            pio.transform.SetParent(poolMgr.containerObject.Transform, false);
        poolItemObjects.Add(pio);
    }
}
