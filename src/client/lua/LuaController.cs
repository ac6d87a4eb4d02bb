using LuaBinding;
using Vexa;

namespace XKit;

/// <summary>
/// Binds a scene object to a script object, which is made by class name and hears of each step in the component's life. The
/// class may become known only after the component woke; the script object then catches up.
/// </summary>
public class LuaController : ScriptComponent
{
    /// <summary>For the scripts: what they call when the player goes back.</summary>
    public string AndroidBackEvent = "OnBack";

    public string LuaClassName = "";

    /// <summary>The references for the script object; without one, those on the same scene object.</summary>
    public UILuaOutlet? LuaOutLet;

    private LuaTable? _cacheTable;
    private bool _isSelfAwakeCalled;
    private bool _isSelfStartCalled;
    private bool _isLuaCreated;
    private bool _isLuaAwakeCalled;
    private bool _isLuaStartCalled;
    private bool isExceptionReported;

    /// <summary>The script object, made when it is first asked for.</summary>
    public LuaTable? CacheTable
    {
        get
        {
            TryNewLuaObj();
            return _cacheTable;
        }
    }

    /// <summary>The object's controller of that class, made when missing.</summary>
    public static LuaController Create(SceneObject attach, string luaClassName)
    {
        foreach (var controller in attach.GetComponents<LuaController>())
        {
            if (controller.LuaClassName == luaClassName)
                return controller;
        }
        var added = attach.AddComponent<LuaController>();
        added.TrySetLuaClassName(luaClassName);
        return added;
    }

    /// <summary>Names the class and makes the script object; false when there is one already.</summary>
    public bool TrySetLuaClassName(string? className)
    {
        if (string.IsNullOrEmpty(className))
            return false;
        LuaClassName = className;
        if (!TryNewLuaObj())
            return false;
        if (TryLuaAwake())
        {
            if (Enabled)
                TryLuaOnEnable();
            TryLuaStart();
        }
        return true;
    }

    /// <summary>Makes and fills the script object. It is tried once, whether or not the scripts know the class.</summary>
    public bool TryNewLuaObj()
    {
        if (_isLuaCreated || string.IsNullOrEmpty(LuaClassName))
            return false;
        _isLuaCreated = true;
        _cacheTable = LuaMgr.Inst.New(LuaClassName);
        if (_cacheTable is null)
            return true;
        _cacheTable.Set("gameObject", SceneObject);
        var outlet = LuaOutLet ? LuaOutLet : GetComponent<UILuaOutlet>();
        if (outlet is null)
            return true;
        _cacheTable.Set("rootObj", outlet.SceneObject);
        _cacheTable.Set("rootTran", outlet.Transform);
        outlet.FillInto(_cacheTable, "comp == null");
        return true;
    }

    /// <summary>Calls a function of the script object, if it has one of that name.</summary>
    public object?[]? CallLuaFunction(string functionName, params object?[] args)
    {
        if (CacheTable is { } script)
            return script.Invoke(functionName, args);
        if (!isExceptionReported)
        {
            isExceptionReported = true;
            throw new InvalidOperationException(XT.StrCombine("cannot get table!", LuaClassName, ".", functionName));
        }
        LogMgr.LogError("LuaClassName: " + LuaClassName);
        return null;
    }

    public bool TryLuaAwake()
    {
        if (!_isSelfAwakeCalled || _isLuaAwakeCalled || string.IsNullOrEmpty(LuaClassName))
            return false;
        _isLuaAwakeCalled = true;
        TryNewLuaObj();
        CallLuaFunction("Awake");
        return true;
    }

    public bool TryLuaOnEnable()
    {
        if (string.IsNullOrEmpty(LuaClassName))
            return false;
        CallLuaFunction("OnEnable");
        return true;
    }

    public bool TryLuaStart()
    {
        if (!_isSelfStartCalled || _isLuaStartCalled || string.IsNullOrEmpty(LuaClassName))
            return false;
        _isLuaStartCalled = true;
        CallLuaFunction("Start");
        return true;
    }

    public override void Awake()
    {
        if (string.IsNullOrEmpty(LuaClassName))
            EngineLog.Error($"[LuaController]{Name}:Awake");
        _isSelfAwakeCalled = true;
        TryLuaAwake();
    }

    public override void OnEnable() => TryLuaOnEnable();

    public override void Start()
    {
        _isSelfStartCalled = true;
        TryLuaStart();
    }

    public override void OnDisable()
    {
        if (!DefaultSceneObjectInfo.IsApplicationQuit && !string.IsNullOrEmpty(LuaClassName))
            CallLuaFunction("OnDisable");
    }

    public override void OnDestroy()
    {
        if (DefaultSceneObjectInfo.IsApplicationQuit)
            return;
        if (string.IsNullOrEmpty(LuaClassName))
        {
            EngineLog.Error($"[LuaController]{Name}:OnDestroy IsNullOrEmpty");
            return;
        }
        CallLuaFunction("OnDestroy");
        _cacheTable?.Dispose();
        _cacheTable = null;
    }
}
