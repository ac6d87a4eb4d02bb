using System.Collections;
using System.Runtime.ExceptionServices;
using CfgGen;
using LuaBinding;
using Orlith;
using Vexa;

namespace XKit;

/// <summary>
/// The host of the game's scripts: it loads and starts them when the game is entered, calls their global functions, and ends
/// them when the game is left. What the scripts don't define is not called; their errors go to whoever asked for the call.
/// </summary>
public partial class LuaMgr : IAppModule
{
    /// <summary>Seconds between two rounds of letting go of what C# has dropped.</summary>
    private const float GCInterval = 1;

    /// <summary>The schemas that scripts can use without loading a file. Building them takes as long as the update screen, so it is done meanwhile.</summary>
    private static readonly Task<Func<LuaEnv, object?>> openProtobuf = Task.Run(static () => Protobuf.Open(
        ClientStaticReflection.Descriptor, CommonReflection.Descriptor, ClientCommonReflection.Descriptor, ClientReflection.Descriptor,
        CfgMsgReflection.Descriptor, ManagerCommonReflection.Descriptor, ServerCommonReflection.Descriptor, ServerReflection.Descriptor,
        ManagerReflection.Descriptor, LogReflection.Descriptor));

    private static float lastGCTime;

    private LuaEnv? luaEnv;

    // The scripts' functions that are called often, each kept once it has been found.
    private Func<string, LuaTable?>? _NewLuaObjByClassName;
    private Action<float, long>? __LuaUpdate;
    private Action<float, long>? __LuaLateUpdate;
    private Action<ushort, byte[]>? _LuaNetworkMessage;
    private Action<bool>? _LuaWaitBlock;
    private Action<int>? _LuaMessageError;
    private Action<SceneObject>? _LuaInputClick;

    public static LuaMgr Inst { get; } = new();

    public ModeStep Step { get; private set; }

    /// <summary>The scripts, once they have entered the game and until they leave it.</summary>
    private LuaEnv? Running => Step == ModeStep.EnterEnd ? luaEnv : null;

    public void OnAppStart()
    {
    }

    public IEnumerator OnEnterGame()
    {
        LogMgr.LogDebug("do LuaMgr Init");
        Step = ModeStep.EnterStart;
        luaEnv = new LuaEnv(GenWrapConfig.Exports);
        luaEnv.Warned += static text => LogMgr.LogError(text);
        luaEnv.Preload("rapidjson", RapidJson.Open);
        luaEnv.Preload("lpeg", Lpeg.Open);
        luaEnv.Preload("pb", openProtobuf.Result);
        luaEnv.AddLoader(CustomLoaderMethod);
        LogMgr.LogDebug("start load lua");
        yield return GameInitObject.Ins.StartRoutine(_DoLoadLua());
        ExcuteLuaFunction("main");
        ExcuteLuaFunction("OnEnterGame");
        yield return null;
        Step = ModeStep.EnterEnd;
    }

    /// <summary>Whatever fails on the way, the scripts end; the first error is passed on afterwards.</summary>
    public void OnExitGame()
    {
        if (luaEnv is null)
            return;
        ExceptionDispatchInfo? failure = null;
        Try(() => ExcuteLuaFunction("OnExitGame"));
        Try(static () => TriggerManager.Trigger(E_TriggerType.on_lua_mgr_clear_begin, null));
        DropCallbacks();
        Try(luaEnv.Dispose);
        luaEnv = null;
        Step = ModeStep.OutGame;
        Try(static () => TriggerManager.Trigger(E_TriggerType.on_lua_mgr_clear_end, null));
        failure?.Throw();

        void Try(Action step)
        {
            try
            {
                step();
            }
            catch (Exception e)
            {
                failure ??= ExceptionDispatchInfo.Capture(e);
            }
        }
    }

    private void DropCallbacks()
    {
        _NewLuaObjByClassName = null;
        __LuaUpdate = null;
        __LuaLateUpdate = null;
        _LuaNetworkMessage = null;
        _LuaWaitBlock = null;
        _LuaMessageError = null;
        _LuaInputClick = null;
        LuaDelegate.Clear();
    }

    public void Update(float dt, bool isLastUpdate, long localMilliSecond)
    {
        if (Running is not { } lua)
            return;
        if (Time.RealtimeSinceStartup - lastGCTime > GCInterval)
        {
            lua.Tick();
            lastGCTime = Time.RealtimeSinceStartup;
        }
        (__LuaUpdate ??= Global<Action<float, long>>("update"))?.Invoke(dt, localMilliSecond);
    }

    public void LateUpdate(float dt, bool isLastUpdate, long localMilliSecond)
    {
        if (Running is not null)
            (__LuaLateUpdate ??= Global<Action<float, long>>("late_update"))?.Invoke(dt, localMilliSecond);
    }

    /// <summary>Hands a message to the scripts as the bytes that arrived.</summary>
    public void ReceiveMessage(ushort opcode, byte[] msg)
    {
        if (Running is not null)
            (_LuaNetworkMessage ??= Global<Action<ushort, byte[]>>("receive_message"))?.Invoke(opcode, msg);
    }

    /// <summary>Tells the scripts to keep the player waiting, or no longer.</summary>
    public void WaitBlock(bool show)
    {
        if (Running is not null)
            (_LuaWaitBlock ??= Global<Action<bool>>("wait_block"))?.Invoke(show);
    }

    public void MessageError(int errorSign)
    {
        if (Running is not null)
            (_LuaMessageError ??= Global<Action<int>>("message_error"))?.Invoke(errorSign);
    }

    public void InputClick(SceneObject obj)
    {
        if (Running is not null)
            (_LuaInputClick ??= Global<Action<SceneObject>>("input_click"))?.Invoke(obj);
    }

    /// <summary>Tells the scripts of an event.</summary>
    public void CallTrigger(E_TriggerType type, params object?[] arguments)
    {
        if (Running is not null)
            ExcuteLuaFunction("call_trigger", [(int)type, .. arguments]);
    }

    private T? Global<T>(string name) where T : Delegate => luaEnv!.Globals.Get<T>(name);

    /// <summary>Calls a global function of the scripts; null when there is none.</summary>
    public object?[]? ExcuteLuaFunction(string funcName, params object?[] args)
    {
        if (Step == ModeStep.OutGame)
            return null;
        using var function = GetFunction(funcName);
        return function?.Call(args);
    }

    /// <summary>A global function of the scripts, which the caller disposes; null when there is none.</summary>
    public LuaFunction? GetFunction(string funcName)
    {
        if (luaEnv is not null)
            return luaEnv.Globals.Get<LuaFunction>(funcName);
        LogMgr.LogError("[GetFunction] Inst.lua is null");
        return null;
    }

    /// <summary>A script object of that class, as the scripts make it; null while there are no scripts.</summary>
    public LuaTable? New(string className)
    {
        if (luaEnv is null)
            return null;
        _NewLuaObjByClassName ??= Global<Func<string, LuaTable?>>("CreateByClass")
            ?? throw new MissingMethodException($"The scripts define no \"CreateByClass\" to make a \"{className}\" with.");
        return _NewLuaObjByClassName(className);
    }

    /// <summary>A full collection of the scripts' memory.</summary>
    public void TryGC() => Running?.Collect();

    /// <summary>Writes down a call without making it; true when the scripts define the function.</summary>
    public bool TryCallLuaFunction(Transform me, string funcName, params object?[] args)
    {
        try
        {
            using var function = GetFunction(funcName);
            if (function is null)
                return false;
            LogMgr.LogDebug(string.Format("Call Lua Func of <{0}>.{1}[{2}]({3})", me, function.GetType(), function, args));
            return true;
        }
        catch (Exception e)
        {
            LogMgr.LogDebug(string.Format(
                "[LuaMgr TryCallLuaFunction]Call Lua Func error, of <{0}>.{1}({2})\nError:{3}\n{4}", me, funcName, args, e.Message, e.StackTrace));
            return false;
        }
    }
}
