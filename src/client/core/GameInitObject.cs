using System.Collections;
using Orlith;
using Vexa;
using XCommon;
using XKit;
using XNetwork;

/// <summary>
/// The boot object. It stands in the first scene, brings the client up when it wakes, drives every frame and lives until the
/// program ends; routines started on it go on whatever scene is loaded.
/// </summary>
public class GameInitObject : AppEntry
{
    public const double MB = 1048576.0;
    private const int MaxLoggedCosts = 20;
    private const float LongestDelta = 1;
    private static readonly string rule = new('=', 84);

    private Routine? enterGame;

    public static GameInitObject Ins { get; private set; } = null!;

    public List<IAppModule> ModuleList { get; private set; } = [];

    /// <summary>The bar of the running or last way into the game.</summary>
    public PreGameLoader? PreLoader { get; private set; }

    public override void Awake()
    {
        Ins = this;
        EngineLog.FilterLevel = ConstMgr.LogType;
        SynchronizationContext.SetSynchronizationContext(OneThreadSynchronizationContext.Instance);
        LogBanner();
        Application.TargetFrameRate = XT.frame60;
        Application.LowMemory += static () => LogMgr.LogError("内存不足");
        Application.ScreenMaySleep = false;
        WebRequest.CertificateHandler = new BypassCertificate();
        DefaultSceneObjectInfo.Init();
        SceneObject.KeepAcrossLoads(SceneObject);
        OnInit();
    }

    private static void LogBanner()
    {
        LogMgr.LogInfo(rule);
        LogMgr.LogInfo(XT.ParseStr("Application.platform = ##0##", Application.Platform));
        LogMgr.LogInfo(XT.ParseStr("Application.dataPath = ##0## , WritePermission: ##1##", Application.DataPath, CanWrite(Application.DataPath)));
        LogMgr.LogInfo($"Application.streamingAssetsPath = {Application.StreamingAssetsPath} , WritePermission: {CanWrite(Application.StreamingAssetsPath)}");
        LogMgr.LogInfo($"Application.persistentDataPath = {Application.PersistentDataPath} , WritePermission: {CanWrite(Application.PersistentDataPath)}");
        LogMgr.LogInfo($"Application.temporaryCachePath = {Application.TemporaryCachePath} , WritePermission: {CanWrite(Application.TemporaryCachePath)}");
        LogMgr.LogInfo($"Application.vexaVersion = {Application.EngineVersion}");
        LogMgr.LogInfo(rule);
    }

    /// <summary>Only a file that was really written tells; rights alone don't.</summary>
    private static bool CanWrite(string folder)
    {
        try
        {
            var file = Path.Combine(folder, Path.GetRandomFileName());
            File.WriteAllText(file, "write test");
            File.Delete(file);
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    public override void OnInit()
    {
        ScheduleUtil.Default = new ScheduleUtil();
        ScheduleUtil.LateUpate = new ScheduleUtil();
        TriggerManager.AddTrigger(E_TriggerType.on_scene_replace_end, OnTriggerSceneReplaceEnd);
        AddModule();
        OnAfterModuleAppStart();
    }

    /// <summary>The order counts. Each module but the Lua host gives the pre-game bar one of its six units.</summary>
    public override void AddModule() => ModuleList =
    [
        ThirdLibMgr.Ins,
        AssetsModule.Ins,
        InputManager.Ins,
        SoundManager.Ins,
        LuaMgr.Inst,
        OtherModule.Ins,
        WebAssetsModule.Instance,
    ];

    public override void OnAfterModuleAppStart()
    {
        VersionMgr.Ins.CheckVersion(true);
        StartModules();
        LoginHelper.Init();
        SceneUtil.PushScene(E_SceneName.UpdateScene, false);
    }

    /// <summary>Only the update screen can fetch a mended file. So patched files that bar the way there are dropped.</summary>
    public void StartModules()
    {
        try
        {
            ModuleList.ForEach(static module => module.OnAppStart());
        }
        catch (Exception e) when (VersionMgr.Ins.HasPatchedFiles)
        {
            EngineLog.Exception(e, "the start from the patched files, which are dropped");
            VersionMgr.Ins.RemoveDownloadCache(true);
            ModuleList.ForEach(static module => module.OnAppStart());
        }
    }

    /// <summary>The update screen is done: into the game.</summary>
    public void DoOnEnterGame()
    {
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtGetServerList, "1");
        PlatformHelper.NotifyInfo(PlatformNotifyType.NtOpenServerLogin, "1");
        enterGame = StartRoutine(DoModuleOnEnterGame());
    }

    public IEnumerator DoModuleOnEnterGame()
    {
        PreLoader = PreGameLoader.Creator();
        foreach (var module in ModuleList)
        {
            var startedAt = Time.RealtimeSinceStartup;
            var memoryBefore = Application.IsDevelopmentBuild ? GC.GetTotalMemory(false) : 0;
            yield return StartRoutine(module.OnEnterGame());
            if (!Application.IsDevelopmentBuild)
                continue;
            var memory = GC.GetTotalMemory(false);
            LogMgr.LogDebug($"Module OnEnterGame: [{module.GetType().FullName}] Time:{Time.RealtimeSinceStartup - startedAt}, "
                + $"DiffMem:{(float)((memory - memoryBefore) / MB)}mb, NowMem:{(float)(memory / MB)}mb");
        }
    }

    /// <summary>All modules have entered: on to the login, with a look back at what took the time.</summary>
    public override void OnAfterModuleEnterGame()
    {
        const string push = "push LoginController";
        ProfilerMgr.Ins.Start(push);
        SceneUtil.PushScene("LoginController", false);
        ProfilerMgr.Ins.End(push);

        ProfilerMgr.Ins.Sort();
        var items = ProfilerMgr.Ins.items;
        LogMgr.LogWarning("Profiler Count", items.Count);
        var total = 0L;
        foreach (var item in items.Take(MaxLoggedCosts))
        {
            LogMgr.LogWarning("load cost", item);
            total += item.costMilliSec;
        }
        LogMgr.LogWarning("Profiler Total Cost", total);
    }

    /// <summary>Back on the update screen.</summary>
    public void DoModuleOnExitGame()
    {
        // A logout may come while the modules are still entering.
        enterGame?.StopWithWaits();
        enterGame = null;
        PreLoader?.EndLoad();
        foreach (var module in ModuleList)
        {
            // The scripts run code of their own here. Its failure must not keep the others in the game.
            Guard.Run(module, static m => m.OnExitGame(), nameof(module.OnExitGame));
        }
        VersionMgr.Ins.OnExitGame();
        OnAfterModuleExitGame();
    }

    public override void OnAfterModuleExitGame() => DoFullGC();

    public void OnTriggerSceneReplaceEnd(object? argument) => DoFullGC();

    public void DoFullGC()
    {
        LuaMgr.Inst.TryGC();
        PrefabCacheUtil.Clear(false);
        // Collects the whole heap on the way.
        Resources.UnloadUnused();
    }

    public override void Update()
    {
        TimeUtil.currentFrame++;
        InputManager.Ins.OnUpdate();
        var now = TimeUtil.NowMilliSecond;
        var dt = Math.Min(TimeUtil.GetLastTimeDelta(), LongestDelta);
        ScheduleUtil.Default.Update(dt);
        LuaMgr.Inst.Update(dt, true, now);
        if (!Input.KeyDown(KeyCode.Escape))
            return;
        TriggerManager.Trigger(E_TriggerType.on_phoneBack, null);
        LuaMgr.Inst.CallTrigger(E_TriggerType.on_phoneBack);
    }

    public override void LateUpdate()
    {
        var now = TimeUtil.NowMilliSecond;
        var dt = Math.Min(TimeUtil.GetLastTimeDelta(), LongestDelta);
        ScheduleUtil.LateUpate.Update(dt);
        LuaMgr.Inst.LateUpdate(dt, true, now);
        OneThreadSynchronizationContext.Instance.Update();
    }

    public override void OnPause(bool paused)
    {
        if (paused)
        {
            LoginHelper.PauseDown();
            DoFullGC();
        }
        else
        {
            LoginHelper.WakeUp();
        }
    }

    public override void OnQuit()
    {
        DefaultSceneObjectInfo.IsApplicationQuit = true;
        OnAppExit();
    }

    public override void OnAppExit()
    {
        LoginHelper.Close(true);
        TriggerManager.RemoveTrigger(E_TriggerType.on_scene_replace_end, OnTriggerSceneReplaceEnd);
    }

    /// <summary>A routine that does something, waits, and does something else.</summary>
    public static IEnumerator InvokeRoutine(object? wait, Action? first, Action? after)
    {
        first?.Invoke();
        yield return wait;
        after?.Invoke();
    }
}
