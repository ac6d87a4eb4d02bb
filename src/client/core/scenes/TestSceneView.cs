using Brenn.Vexa5;
using LuaBinding;
using Vexa;
using XKit;

/// <summary>
/// For a developer's own scene: hands its life to an object of the script class "TestCube", and makes "Canvas/btnExit" leave
/// the scene. The scripts must have entered the game.
/// </summary>
public class TestSceneView : BetterBehavior
{
    private LuaTable? scriptEnv;
    private Action<LuaTable>? luaStart;
    private Action<LuaTable>? luaUpdate;
    private Action<LuaTable>? luaOnDestroy;

    public override void Awake()
    {
        var results = LuaMgr.Inst.ExcuteLuaFunction("CreateByClass", "TestCube")!;
        scriptEnv = (LuaTable)results.FirstOrDefault()!;
        LogMgr.LogDebug(results.Length);
        scriptEnv.Set("this", this);
        luaStart = scriptEnv.Get<Action<LuaTable>>("Start");
        luaUpdate = scriptEnv.Get<Action<LuaTable>>("Update");
        luaOnDestroy = scriptEnv.Get<Action<LuaTable>>("OnDestory");
        SceneObject.Find("Canvas/btnExit")!.AddComponent<UIEventListener>().OnClick += static _ => SceneUtil.PopScene();
    }

    public override void Start() => luaStart?.Invoke(scriptEnv!);
    public override void Update() => luaUpdate?.Invoke(scriptEnv!);

    public override void OnDestroy()
    {
        using var released = scriptEnv;
        luaOnDestroy?.Invoke(scriptEnv!);
        (luaStart, luaUpdate, luaOnDestroy, scriptEnv) = (null, null, null, null);
    }
}
