using System.Collections;
using Vexa;
using XKit;

namespace Orlith;

/// <summary>Fills the default pool of one template ahead of use, two instances a frame, once in its life.</summary>
public class PassItem : ScriptComponent
{
    private int Sum;

    /// <summary>Of the template.</summary>
    public string Path = "";

    /// <summary>They come in pairs, so an odd number gives one more.</summary>
    public int MaxNum = 16;

    public override void OnEnable() => StartRoutine(Fill());

    /// <summary>There is nothing left to do by then; this stays for the scripts.</summary>
    public void GeneratorItem(Transform? par)
    {
    }

    /// <summary>Removes the pool, which is not filled again.</summary>
    public void ClearData() => PoolUtil.RemovePool(Path);

    private IEnumerator Fill()
    {
        while (Sum < MaxNum)
        {
            AddOne();
            AddOne();
            yield return new WaitForEndOfFrame();
        }
    }

    private void AddOne()
    {
        var item = XT.AddComponentIfNotExist<PoolItemObject>(PrefabCacheUtil.CreateObjectFromPrefabPathWithParent(Path, null));
        item.poolItemName = Path;
        // Asked for first: a group that has ended is replaced by it, and the pool has to be in the new one.
        var pools = PoolUtil.GetDefault();
        if (!PoolUtil.IsPoolExist(Path))
            PoolUtil.CreatePool(Path);
        pools.DeSpawn(item);
        Sum++;
    }
}
