/*
 * Tests the two components that tie a scene object to a Lua table, LuaController and LuaEnvoy, and
 * script routines and destruction with them. The constructor starts a game whose View class notes
 * the life steps it receives, and a test switches, steps and destroys objects and then compares
 * the whole sequence of notes. AddOutlet supplies named references that the components must turn
 * into fields of the script object. The notes are emptied by TakeCalls, so the place of that call
 * decides which steps a check covers.
 */
using Vexa;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

/// <summary>Scene objects with a script object behind them.</summary>
public sealed class ScriptObjectTests : IDisposable
{
    private readonly RunningClient client;
    private readonly ScriptedGame game;

    public ScriptObjectTests(RunningClient client)
    {
        this.client = client;
        // A note holds the step, the object's name or "gone", and the first extra argument. The
        // inner parentheses in tostring((...)) make exactly one value of the arguments, nil if
        // there are none; without them tostring would fail on an empty list.
        game = new ScriptedGame(client, """
            View = {}
            for _, step in ipairs { 'Awake', 'OnEnable', 'Start', 'OnDisable', 'OnDestroy' } do
              View[step] = function(self, ...) note(step, self.gameObject and self.gameObject.Name or 'gone', tostring((...))) end
            end
            """);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Prepares four kinds of entry: one without a name, one that can be found, an Image that the
    /// test objects don't have, and one that points to the Transform instead of the scene object.
    /// Call it before the object becomes active, as the fields are made from this list.
    /// </summary>
    private static UILuaOutlet AddOutlet(SceneObject target)
    {
        var outlet = target.AddComponent<UILuaOutlet>();
        outlet.OutletInfos =
        [
            new() { Name = "" , Object = target },
            new() { Name = "group", ComponentType = "Vexa.CanvasGroup", Object = target },
            new() { Name = "image", ComponentType = "Vexa.UI.Image", Object = target },
            new() { Name = "place", ComponentType = "Vexa.RectTransform", Object = target.Transform },
        ];
        return outlet;
    }

    [Fact]
    public void A_controller_forwards_its_life_and_catches_up()
    {
        // Made while switched off, as for a scene.
        var holder = new SceneObject("holder", typeof(RectTransform), typeof(CanvasGroup));
        AddOutlet(holder);
        holder.SetActive(false);
        // While the object is off no life step may reach the script, but the table and its outlet
        // fields are there at once. The missing image is nil and leaves a line in the log.
        var controller = LuaController.Create(holder, "View");
        Assert.Empty(TakeCalls());
        Assert.Equal("CanvasGroup nil RectTransform", controller.CacheTable!.Get<CanvasGroup>("group")!.GetType().Name
            + " " + (controller.CacheTable.Get<object>("image") ?? "nil") + " " + controller.CacheTable.Get<object>("place")!.GetType().Name);
        Assert.Same(holder.Transform, controller.CacheTable.Get<Transform>("rootTran"));
        Assert.Contains(client.Log, line => line.Contains("comp == null image Vexa.UI.Image Image"));
        // Switching on brings Awake and OnEnable, and the following frame brings Start. Later
        // switches repeat just OnDisable and OnEnable.
        holder.SetActive(true);
        client.Host.Step();
        holder.SetActive(false);
        holder.SetActive(true);
        // An object keeps its one controller: a second Create returns the same one, and its class
        // can't be changed any more.
        Assert.Same(controller, LuaController.Create(holder, "View"));
        Assert.False(controller.TrySetLuaClassName("Other"));
        // Immediate destruction of an active object sends OnDisable and then OnDestroy before the
        // call returns, so no further step is needed.
        EngineObject.DestroyImmediate(holder);
        Assert.Equal("Awake holder nil, OnEnable holder nil, Start holder nil, OnDisable holder nil, OnEnable holder nil, OnDisable holder nil, OnDestroy holder nil", TakeCalls());

        // Made on an active object.
        var active = new SceneObject("active");
        // Here Awake and OnEnable must have reached the script by the time Create returns, and an
        // error line ending in :Awake is logged on the way. Start still waits for a frame.
        LuaController.Create(active, "View");
        Assert.Equal("Awake active nil, OnEnable active nil", TakeCalls());
        client.Host.Step();
        Assert.Equal("Start active nil", TakeCalls());
        Assert.Contains(client.Log, line => line.StartsWith("Error: [LuaController]") && line.EndsWith(":Awake"));
        EngineObject.DestroyImmediate(active);
    }

    [Fact]
    public void A_controller_of_an_unknown_class_fails_once()
    {
        var holder = new SceneObject("holder");
        holder.SetActive(false);
        // Create itself accepts the unknown name and logs it. The first call of a function throws,
        // and later calls quietly return null, so a broken object doesn't fail again and again.
        var controller = LuaController.Create(holder, "Nobody");
        Assert.Equal("cannot get table!Nobody.Open", Assert.Throws<InvalidOperationException>(() => controller.CallLuaFunction("Open")).Message);
        Assert.Null(controller.CallLuaFunction("Open"));
        Assert.Contains(client.Log, line => line.Contains("LuaClassName: Nobody"));
        EngineObject.DestroyImmediate(holder);
    }

    [Fact]
    public void An_envoy_gives_its_values_and_forwards_its_life()
    {
        var target = new SceneObject("envoy", typeof(RectTransform), typeof(CanvasGroup));
        // The object stays off until the class, the values and the outlets are set, since the
        // envoy makes its script object from them when it awakes.
        target.SetActive(false);
        var envoy = target.AddComponent<LuaEnvoy>();
        envoy.LuaClassName = "View";
        // The values are floats, so 2 reads as 2.0 in Lua. Naming one of them transform shows that
        // a given value wins over the field the object would have by that name.
        envoy.NumberArgs = [new() { name = "speed", value = 1.5f }, new() { name = "transform", value = 2 }];
        envoy.StrArgs = [new() { name = "title", strVa = "你好" }];
        AddOutlet(target);
        target.SetActive(true);
        // The hole {"{}"} puts a plain {} into the Lua text, as braces can't be written directly
        // in this kind of string. The call of the unknown function gives nil, so an empty table is
        // joined and adds nothing to the result.
        Assert.Equal("1.5 2.0 你好 true", Run($"""
            local e = Vexa.SceneObject.Find('envoy'):GetComponent('LuaEnvoy')
            return table.concat(e:CallLuaFunction('none') or {"{}"} , '') .. e.LuaObj.speed .. ' ' .. e.LuaObj.transform .. ' ' .. e.LuaObj.title .. ' ' .. tostring(e.LuaObj.group ~= nil)
            """));
        client.Host.Step();
        target.SetActive(false);
        target.SetActive(true);
        EngineObject.DestroyImmediate(target);
        // Unlike a controller, an envoy hands OnEnable a flag, false the first time and true after
        // that, and its script object no longer has its gameObject in OnDestroy.
        Assert.Equal("Awake envoy nil, OnEnable envoy false, Start envoy nil, OnDisable envoy nil, OnEnable envoy true, OnDisable envoy nil, OnDestroy gone nil", TakeCalls());
        Assert.Contains(client.Log, line => line.Contains("comp == null. Obj.name:  envoy image Vexa.UI.Image Image"));
    }

    [Fact]
    public void An_envoy_without_a_class_or_before_the_scripts_has_no_script_object()
    {
        var target = new SceneObject("early");
        target.SetActive(false);
        var envoy = target.AddComponent<LuaEnvoy>();
        // Three different mistakes have three messages: no class name, a class that scripts don't
        // define, and a call before the script object exists.
        Assert.Equal("luaClassName == empty; objName: early", Assert.Throws<InvalidOperationException>(envoy.LuaCreate).Message);
        envoy.LuaClassName = "Nobody";
        Assert.Equal("LuaObj 无法创建！ luaClassName: Nobody", Assert.Throws<InvalidOperationException>(envoy.LuaCreate).Message);
        Assert.Equal("调用方法前: Open; 请先创建lua实例; Nobody", Assert.Throws<InvalidOperationException>(() => envoy.CallLuaFunction("Open")).Message);

        envoy.LuaClassName = "View";
        // The object now awakes while no scripts are running. That must pass without an error and
        // leave LuaObj null.
        Leave();
        target.SetActive(true);
        client.Host.Step();
        Assert.Null(envoy.LuaObj);
        game.Enter();
        // Calling Awake again once scripts run makes the missing script object. OnEnable is not
        // repeated, so a single note follows.
        Run("Vexa.SceneObject.Find('early'):GetComponent('LuaEnvoy'):Awake()");
        Assert.Equal("Awake early nil", TakeCalls());
        Leave();
        // The envoy is destroyed after its scripts have ended, so its last steps have no script to
        // go to and must still not fail.
        EngineObject.DestroyImmediate(target);
        game.Enter();
    }

    [Fact]
    public void A_child_that_clears_its_parent_while_it_is_destroyed_takes_its_siblings_along()
    {
        // GetChild counts from 0, so the middle child of three is destroyed. Its OnDestroy clears
        // the parent: both siblings go, but the child itself still counts, giving 1. When the
        // outer call returns it is gone too, giving 0.
        Run("""
            parent = Vexa.SceneObject('parent').Transform
            for i = 1, 3 do Vexa.SceneObject('child').Transform:SetParent(parent) end
            Tidy = { OnDestroy = function() XKit.XT.DestroyAllChildImmediate(parent) note(parent.ChildCount) end }
            XKit.LuaController.Create(parent:GetChild(1).SceneObject, 'Tidy')
            Vexa.EngineObject.DestroyImmediate(parent:GetChild(1).SceneObject)
            note(parent.ChildCount)
            Vexa.EngineObject.DestroyImmediate(parent.SceneObject)
            """);
        Assert.Equal("1, 0", TakeCalls());
    }

    [Fact]
    public void A_routine_that_waits_for_itself_without_end_is_stopped()
    {
        // The routine yields its own function, which starts another routine that yields it again,
        // so none can ever finish. The host has to cut the chain instead of recursing without end.
        Run("""
            host = XKit.LuaController.Create(Vexa.SceneObject('host'), 'View')
            local function f() coroutine.yield(f) note('went on') end
            host:StartRoutine(f)
            """);
        // Three frames show that the error is logged once and not again in each frame, and that no
        // stopped routine resumes.
        client.Host.Step(3);
        Assert.Single(client.Log, line => line.Contains("too many routines"));
        Assert.DoesNotContain("went on", TakeCalls());
        Run("Vexa.EngineObject.DestroyImmediate(host.SceneObject)");
    }
}
