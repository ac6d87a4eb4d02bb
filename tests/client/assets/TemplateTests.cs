/*
 * Tests three layers that build on each other: bundles loaded with their dependencies, prefab
 * templates cached from them, and pools that hand out instances of the templates. The constructor
 * lays out a small bundle tree for each test. The caches and the default pool group are static, so
 * Dispose empties the pools and the sets of kept paths before the bundles go. Several checks read
 * client.Log, which is cleared at the start for that reason.
 */
using Vexa;
using XKit;
using Xunit;

namespace Tests;

/// <summary>Bundles, the templates in them and the pools over those.</summary>
public sealed class TemplateTests : IDisposable
{
    private readonly RunningClient client;
    private readonly BundleTree bundles;
    private readonly PoolMgr pools = new("test", false);

    public TemplateTests(RunningClient client)
    {
        this.client = client;
        client.Log.Clear();
        // The manifest names a bundle and then what it needs. Here a.ab and b.ab need each other,
        // so loading must cope with a circle, and a.ab also needs gone.ab, which is never written.
        bundles = new(client, "bundleresources/a.ab: bundleresources/b.ab, bundleresources/gone.ab\nbundleresources/b.ab: bundleresources/a.ab",
            ("a.ab", [("elf.tree", "- Elf"), ("house.tree", "- House")]),
            ("b.ab", [("tree.tree", "- Tree"), ("sign.tree", "- Sign\n  LuaEnvoy\n    luaClassName: Sign")]),
            ("shaders/ui.ab", [("plain.shader", "uniform vec4 _Tint;")]));
    }

    public void Dispose()
    {
        pools.ClearContainer();
        PrefabCacheUtil.durableSet.Clear();
        PrefabCacheUtil.decorateSet.Clear();
        bundles.Dispose();
    }

    private int Logged(string text) => client.Log.Count(line => line.Contains(text));

    [Fact]
    public void A_bundle_brings_what_it_needs_and_a_missing_one_is_asked_for_once()
    {
        // Initialising has loaded the shader bundle alone; the others wait until a template is
        // asked for.
        Assert.Equal(["bundleresources/shaders/ui.ab"], AssetBundleUtil.bundleMap!.Keys);
        Assert.NotNull(PrefabCacheUtil.GetPrefabFromMap("A/elf.prefab"));
        Assert.NotNull(PrefabCacheUtil.GetPrefabFromMap("a\\Elf"));
        Assert.Null(AssetBundleUtil.LoadBundle("BundleResources/gone.ab"));
        // The fourth entry is the missing bundle, which stays in the map after the failed load. So
        // it is logged once, though it was wanted as a dependency and then asked for directly.
        Assert.Equal(4, AssetBundleUtil.bundleMap.Count);
        Assert.Equal(1, Logged("AssetBundle not found bundleresources/gone.ab"));

        var bundle = AssetBundleUtil.LoadBundle("bundleresources/a.ab");
        AssetBundleUtil.Clear();
        // The variable still holds a reference; the engine object converts to false because it has
        // been destroyed.
        Assert.False(bundle);
        Assert.Null(AssetBundleUtil.LoadBundle("bundleresources/a.ab"));
    }

    [Fact]
    public void Durable_templates_and_those_of_the_decoration_outlast_a_scene()
    {
        PrefabCacheUtil.AddDurable("a/elf");
        foreach (var path in (string[])["a/elf", "a/house", "b/tree"])
            PrefabCacheUtil.LoadPrepare(path);
        PrefabCacheUtil.ResetDecorate(["a/house", "a/elf"]);
        // An empty list changes nothing: a/house is durable only through the decoration, yet it
        // outlasts the Clear that drops b/tree.
        PrefabCacheUtil.ResetDecorate([]);
        PrefabCacheUtil.Clear(false);
        Assert.Equal(["a/elf", "a/house"], PrefabCacheUtil.durablePrefabsMap.Keys.Order());

        // What leaves the decoration may go, though it was durable once.
        PrefabCacheUtil.ResetDecorate(["b/tree"]);
        Assert.Equal(["a/elf", "a/house"], PrefabCacheUtil.prefabsMap.Keys.Order());
        // The earlier Clear dropped this template, so it has to be loaded again to show up among
        // the durable ones.
        PrefabCacheUtil.GetPrefabFromMap("b/tree");
        PrefabCacheUtil.Clear(false);
        Assert.Equal((0, "b/tree"), (PrefabCacheUtil.prefabsMap.Count, Assert.Single(PrefabCacheUtil.durablePrefabsMap.Keys)));
    }

    [Fact]
    public void Objects_are_made_from_templates_or_else_as_a_cube_at_the_root()
    {
        var parent = PrefabCacheUtil.CreateEmptyGameObject(null);
        parent.Transform.Position = new(5, 0, 0);
        // Without a position of its own the object stands where its parent is. The position in the
        // next case is in world space: as an offset from the parent it would come out as (6, 2,
        // 3).
        Assert.Equal(new Vector3(5, 0, 0), PrefabCacheUtil.CreateObjectFromPrefabPathWithParent("a/elf", parent.Transform).Transform.Position);
        Assert.Equal(new Vector3(1, 2, 3), PrefabCacheUtil.CreateObjectFromPrefabPathWithPosition("a/elf", 1, 2, 3, parent.Transform).Transform.Position);
        // The component is missing, so the result is null, but the object has been made and stays
        // under the parent. That is why three children are counted.
        Assert.Null(PrefabCacheUtil.CreateAndGetComFromPath(typeof(Camera), "a/elf", parent.Transform));
        Assert.Equal((3, 1), (parent.Transform.ChildCount, Logged("改物体，a/elf; component: Camera")));

        var cube = PrefabCacheUtil.CreateObjectFromPrefabPathWithParent("a/none", parent.Transform);
        Assert.True(cube.GetComponent<MeshFilter>() is not null && cube.Transform.Parent is null);
        // The cube has no parent, so destroying the parent would leave it behind.
        EngineObject.DestroyImmediate(cube);
        EngineObject.DestroyImmediate(parent);
    }

    [Fact]
    public void An_object_stands_in_its_place_when_it_wakes()
    {
        // The script notes its x while waking. It reads 7.0 only if the position is set before
        // Awake runs.
        using var game = new ScriptedGame(client, "Sign = { Awake = function(self) note(self.transform.Position.x) end }");
        EngineObject.DestroyImmediate(PrefabCacheUtil.CreateObjectFromPrefabPathWithPosition("b/sign", 7, 0, 0, null));
        Assert.Equal("7.0", ScriptedGame.TakeCalls());
    }

    [Fact]
    public void A_pool_grows_by_steps_hands_out_the_last_first_and_keeps_only_so_many()
    {
        var first = pools.Spawn("a/elf")!;
        var pool = pools.GetPoolItems("a/elf")!;
        // The first Spawn makes three instances, hands one out and keeps two.
        Assert.Equal((2, true, false), (pool.poolItemObjects.Count, first.SceneObject.ActiveInHierarchy, first.isPooled));
        var next = pool.poolItemObjects.Last;
        Assert.Same(next, pools.Spawn("a/elf"));

        pools.DeSpawn(first);
        // The second return of the same object is refused and logged. The count goes from 2 to 1
        // with the second Spawn, to 2 with the first return, and stays there.
        pools.DeSpawn(first);
        Assert.Equal((2, 1), (pool.poolItemObjects.Count, Logged("DeSpawn error False")));
        Assert.False(first.SceneObject.ActiveInHierarchy);
        Assert.Same(first, pools.Spawn("a/elf"));

        // One object is already waiting, so with a limit of 1 the returned one is destroyed
        // instead of kept.
        pool.maxCacheCount = 1;
        pools.DeSpawn(first);
        Assert.False(first);
        pools.DeSpawn(first);
        Assert.Equal(1, Logged("DeSpawn pio not found"));

        // For a pool that exists the numbers are added: the step goes from 3 to 5 and the limit
        // from 1 to 11.
        pools.DoCache("a/elf", 0, 2, 10);
        Assert.Equal((5, 11), (pool.addCountPerTime, pool.maxCacheCount));
        // Five are asked for, but the limit of 2 given with them wins.
        pools.DoCache("a/house", 5, 1, 2);
        Assert.Equal(2, pools.GetPoolItems("a/house")!.poolItemObjects.Count);
    }

    [Fact]
    public void What_is_out_of_a_cleared_pool_stays_with_its_owner_and_an_ended_group_gives_nothing()
    {
        var kept = pools.Spawn("a/elf")!;
        // Taken out of the pool's container, so that clearing the pool does not take the object
        // along.
        kept.Transform.SetParent(null);
        pools.ClearChilds("a/elf");
        // A frame passes so that destruction put off to its end would show in the checks below.
        client.Host.Step();
        pools.DeSpawn(kept);
        Assert.True(kept && kept.SceneObject.ActiveInHierarchy);
        Assert.Equal(1, Logged("DeSpawn pool not found"));
        EngineObject.DestroyImmediate(kept.SceneObject);

        var shared = PoolUtil.Default;
        shared.ClearContainer();
        // A cleared group stays unusable and returns null, while the next read of Default supplies
        // a new group.
        Assert.Null(shared.Spawn("a/elf"));
        Assert.False(PoolUtil.IsPoolExist("a/elf"));
        Assert.NotSame(shared, PoolUtil.Default);
    }

    [Fact]
    public void Pools_by_component_give_it_with_the_instance()
    {
        var group = new PoolMgrWithT<LineRenderer>("lines");
        var line = group.Spawn("a/elf", false)!;
        // The template's text names no LineRenderer, so the pool has to provide the component
        // itself. False leaves the instance inactive.
        Assert.True(line.val && !line.gameObject.ActiveSelf);
        group.DeSpawn(line);
        Assert.Same(group.containerObject.Transform, line.transform.Parent);
        group.DoCache("a/elf", 0, 2, 10);
        var pool = group.GetPoolItems("a/elf")!;
        Assert.Equal((3, 310), (pool.addCountPerTime, pool.maxCacheCount));
        group.Clear();
        Assert.Null(group.Spawn("a/elf", true));

        var lists = new GeneralPoolWithT<List<int>>();
        lists.DoCache(2);
        var list = lists.GetItem()!;
        lists.Recycle(list);
        Assert.Same(list, lists.GetItem());
        // A string has no constructor without parameters, so the pool can make none and returns
        // null instead of throwing.
        Assert.Null(new GeneralPoolWithT<string>().GetItem());
    }
}
