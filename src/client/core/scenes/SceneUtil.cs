/*
 * Changes a stack of entries and then loads the scene for its top. Push, pop and replace end in
 * ReplaceSceneAsync, which sets status, makes the target current and starts the engine's load.
 * Update, run from the LateUpate schedule, polls that load, clears status and hands over to
 * SceneLoaded, which settles the script controller and tells listeners and scripts. While status
 * is inLoading, push, pop and replace are refused. ScheduleUtil.LateUpate must exist before the
 * first load.
 */
using Brenn.Basic;
using Orlith;
using Vexa;

namespace XKit;

/// <summary>
/// The player's way through the game as a stack of scene names, and the loading of one scene at a time. Names that are no
/// engine scene load the common one, with a script controller of that name in it.
/// </summary>
public static class SceneUtil
{
    public const int inLoading = 1;
    public const string DefaultSceneName = "CommonScene";
    public const string ControllerName = "[Controller]";
    public const string LuaControllerName = "[LuaController]";

    public static Seq<SceneItem> list = [];

    /// <summary>So many entries at the bottom are never popped.</summary>
    public const int defalutCount = 1;

    public static int status { get; private set; }
    public static ScheduleItem? scheduleItem { get; private set; }
    public static SceneLoad? loadingAsync { get; private set; }
    /// <summary>
    /// Becomes the target as soon as its load starts, so during a load this and GetCurrentSceneName
    /// already name the scene to come.
    /// </summary>
    public static SceneItem? currentSceneItem;

    /// <summary>Where the player was when the last push or pop began.</summary>
    public static string lastSceneName = "";

    public static SceneObject? luaControllerObj { get; private set; }

    public static bool IsInLoading() => status == inLoading;

    public static bool IsInGame() => currentSceneItem is { name: not (E_SceneName.InitScene or E_SceneName.UpdateScene) };

    public static string? GetCurrentSceneName() => currentSceneItem?.name;

    public static SceneObject? GetCurrentLuaControllerObj() => luaControllerObj;

    /// <param name="name">The scene to go to.</param>
    /// <param name="needCheckExist">Go back to below the nearest entry of that name first.</param>
    public static void PushScene(string name, bool needCheckExist)
    {
        if (RefusePush(name))
            return;
        if (currentSceneItem is not null)
            lastSceneName = currentSceneItem.name;
        LogMgr.LogDebug("pushScene: ", name, needCheckExist);
        if (needCheckExist && list.Exists(item => item.name == name))
        {
            // With [InitScene, A, B, C] and A pushed, the loop drops C and B, the call after it
            // drops A, and the new entry gives [InitScene, A]. A match at the very bottom stays,
            // so [A, B] becomes [A, A].
            while (list.Count > defalutCount && list.Last.name != name)
                PopSceneWithNoReplace();
            PopSceneWithNoReplace();
        }
        var added = new SceneItem(name);
        list.Add(added);
        ReplaceSceneAsync(added);
    }

    public static void PopScene()
    {
        if (IsInLoading())
        {
            LogMgr.LogError("in loading");
            return;
        }
        if (currentSceneItem is not null)
            lastSceneName = currentSceneItem.name;
        if (list.Count <= defalutCount)
        {
            LogMgr.LogDebug("popScene err , count : " + list.Count);
            return;
        }
        list.QueuePop();
        var below = list.Last;
        ReplaceSceneAsync(below);
        LogMgr.LogDebug("popScene " + below.name);
    }

    public static void ReplaceScene(string name, bool needCheckExist)
    {
        // Checked here too, because PushScene would refuse only after the old entry had been
        // popped.
        if (RefusePush(name))
            return;
        // [InitScene, A] replaced by B gives [InitScene, B]; a lone bottom entry stays and B goes
        // on top of it.
        PopSceneWithNoReplace();
        PushScene(name, needCheckExist);
    }

    public static void PopSceneWithNoReplace()
    {
        if (list.Count > defalutCount)
            LogMgr.LogDebug("popScene " + list.QueuePop()!.name);
        else
            LogMgr.LogDebug("popScene err , count : " + list.Count);
    }

    /// <summary>
    /// Loads nothing: after adding B and pushing C on [A], the stack is [A, B, C] and PopScene
    /// leads to B.
    /// </summary>
    public static void AddScene(string name)
    {
        LogMgr.LogDebug("addScene : " + name);
        list.Add(new SceneItem(name));
    }

    private static bool RefusePush(string name)
    {
        if (IsInLoading())
            LogMgr.LogError("PushScene[" + name + "] in loading");
        return IsInLoading();
    }

    private static void ReplaceSceneAsync(SceneItem item)
    {
        // Listeners run before status and currentSceneItem change, so they still find the old
        // scene as current, though the stack has already changed.
        TriggerManager.Trigger(E_TriggerType.on_scene_replace_begin, null);
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_scene_replace_begin, lastSceneName, GetCurrentSceneName());

        status = inLoading;
        // Added once and kept for later loads, with no interval and no end; Update returns at once
        // when nothing is loading.
        scheduleItem ??= ScheduleUtil.LateUpate.AddSchedule(Update, null, 0, 0, 0);
        LogMgr.LogDebug("ReplaceSceneAsync", item.name, "stackCount:", list.Count);
        var previous = currentSceneItem;
        currentSceneItem = item;
        try
        {
            loadingAsync = Scenes.Load(E_SceneName.SceneNames.Contains(item.name) ? item.name : DefaultSceneName);
        }
        catch (Exception e)
        {
            // The player is still where he was and can go elsewhere.
            LogMgr.LogError("ReplaceSceneAsync", item.name, e.Message);
            status = 0;
            currentSceneItem = previous;
            throw;
        }
        PoolUtil.Default.ClearChilds(SoundDevice.Template);
    }

    /// <summary>Follows the running load; called after every frame.</summary>
    public static void Update(float dt)
    {
        if (!IsInLoading() || loadingAsync is not { } load)
            return;
        // The bar gets the load's progress times the weight of this step: 0.5 with a weight of 20
        // adds up to 10.
        if (lastSceneName == E_SceneName.UpdateScene && GameInitObject.Ins.PreLoader is { WaitsForScene: true } bar)
            bar.AddProgress(PreGameLoader.LoadType.SwithchScene, load.Progress * bar.ProgressWidget[PreGameLoader.LoadType.SwithchScene], false);
        if (LuaMgr.Inst.Step == ModeStep.EnterEnd)
            LuaMgr.Inst.ExcuteLuaFunction("Loading", load.Progress);
        if (!load.IsDone)
            return;
        // Cleared before SceneLoaded, so that listeners there may push or pop at once; clearing
        // later would wipe the state of the load they started.
        status = 0;
        loadingAsync = null;
        SceneLoaded(currentSceneItem!.name);
    }

    private static void SceneLoaded(string name)
    {
        // Settled before the triggers below, so their listeners get the new controller object, or
        // null in a scene with its own file.
        if (E_SceneName.SceneNames.Contains(name))
            luaControllerObj = null;
        else
            BindController(name);

        if (name == E_SceneName.UpdateScene && lastSceneName.Length > 0)
            GameInitObject.Ins.DoModuleOnExitGame();
        TriggerManager.Trigger(E_TriggerType.on_scene_replace_end, new[] { lastSceneName, name });
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_scene_replace_end, lastSceneName, name);
        if (LuaMgr.Inst.Step == ModeStep.EnterEnd)
            LuaMgr.Inst.ExcuteLuaFunction("EndLoad", lastSceneName, name);
    }

    private static void BindController(string name)
    {
        // Both objects are reused if the scene brings them and made if not.
        var controller = SceneObject.Find(ControllerName) ?? new SceneObject(ControllerName);
        var holder = controller.Transform.Find(LuaControllerName)?.SceneObject;
        if (holder is null)
        {
            holder = new SceneObject(LuaControllerName);
            holder.Transform.SetParent(controller.Transform, false);
        }
        // Off while the controller is made, so that its script object exists before it wakes.
        luaControllerObj = holder;
        holder.SetActive(false);
        LuaController.Create(holder, name);
        holder.SetActive(true);
    }
}
