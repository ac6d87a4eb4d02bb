using LuaBinding;
using Vexa;
using XKit;

/// <summary>A number that a template gives to its script object.</summary>
[Setting]
public class NumberMessage
{
    public string name = "";
    public float value;
}

/// <summary>A text that a template gives to its script object.</summary>
[Setting]
public class StringMessage
{
    public string name = "";
    public string strVa = "";
}

/// <summary>
/// Gives a template's scene object a script object with the values and references that its author set, and forwards each step
/// of the component's life to it. One made before the scripts run the game stays without until they call its "Awake" again.
/// </summary>
public class LuaEnvoy : ScriptComponent
{
    public string LuaClassName = "";
    public UILuaOutlet? LuaOutLet;
    public List<UILuaOutlet> OutLetes = [];
    public List<NumberMessage> NumberArgs = [];
    public List<StringMessage> StrArgs = [];

    /// <summary>The script object's "Start" has run.</summary>
    protected bool startExcute;

    public LuaTable? LuaObj { get; private set; }

    /// <summary>Makes and fills the script object.</summary>
    public virtual void LuaCreate()
    {
        if (LuaMgr.Inst.Step != ModeStep.EnterEnd)
            return;
        if (string.IsNullOrEmpty(LuaClassName))
            throw new InvalidOperationException("luaClassName == empty; objName: " + Name);
        LuaObj = LuaMgr.Inst.New(LuaClassName) ?? throw new InvalidOperationException("LuaObj 无法创建！ luaClassName: " + LuaClassName);
        LuaObj.Set("gameObject", SceneObject);
        LuaObj.Set("transform", Transform);
        foreach (var argument in NumberArgs)
            LuaObj.Set(argument.name, argument.value);
        foreach (var argument in StrArgs)
            LuaObj.Set(argument.name, argument.strVa);

        var main = LuaOutLet ? LuaOutLet : GetComponent<UILuaOutlet>();
        if (main is not null && !OutLetes.Contains(main))
            OutLetes.Add(main);
        foreach (var outlet in OutLetes)
        {
            if (outlet)
                outlet.FillInto(LuaObj, "comp == null. Obj.name: ", Name);
        }
    }

    /// <summary>Calls a function of the script object, if it has one of that name.</summary>
    public object?[]? CallLuaFunction(string functionName, params object?[] args) => LuaObj is null
        ? throw new InvalidOperationException($"调用方法前: {functionName}; 请先创建lua实例; {LuaClassName}")
        : LuaObj.Invoke(functionName, args);

    public override void Awake()
    {
        if (string.IsNullOrEmpty(LuaClassName))
            EngineLog.Error($"[LuaEnvoy]{Name}:Awake");
        if (LuaClassName == "TransferDoor")
            EngineLog.Error($"name: {Name}; parent: {Transform.Parent?.Name}");
        if (LuaObj is null)
            LuaCreate();
        if (LuaObj is null)
            return;
        startExcute = false;
        CallLuaFunction("Awake");
    }

    public override void OnEnable()
    {
        if (LuaObj is not null)
            CallLuaFunction("OnEnable", startExcute);
    }

    public override void Start()
    {
        if (LuaObj is null)
            return;
        CallLuaFunction("Start");
        startExcute = true;
    }

    public override void OnDisable()
    {
        if (!DefaultSceneObjectInfo.IsApplicationQuit && LuaObj is not null)
            CallLuaFunction("OnDisable");
    }

    public override void OnDestroy()
    {
        if (DefaultSceneObjectInfo.IsApplicationQuit)
            return;
        if (string.IsNullOrEmpty(LuaClassName))
            EngineLog.Error($"[LuaEnvoy]{Name}:OnDestroy");
        if (LuaObj is null)
            return;
        LuaObj.Set<object?>("gameObject", null);
        CallLuaFunction("OnDestroy");
        LuaObj.Dispose();
        LuaObj = null;
    }
}
