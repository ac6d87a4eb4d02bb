using LuaBinding;
using Vexa;
using XKit;

/// <summary>One reference that a template gives to its script object.</summary>
[Setting]
public class OutletInfo
{
    /// <summary>The script object's key for it.</summary>
    public string Name = "";

    /// <summary>The component that is wanted of a scene object.</summary>
    public string ComponentType = "";

    /// <summary>A scene object, component or asset.</summary>
    public EngineObject? Object;

    /// <summary>Kept for the templates that carry it.</summary>
    public EngineObject? _Object;

    /// <summary>The engine's own types go by their plain names.</summary>
    internal string TypeName => ComponentType.Replace("Vexa.UI.", "").Replace("Vexa.", "");
}

/// <summary>Named references that the script object beside it receives.</summary>
public class UILuaOutlet : ScriptComponent
{
    public List<OutletInfo> OutletInfos = [];

    /// <summary>Sets the references in a script object; <paramref name="missing"/> begins the log entry of one that isn't there.</summary>
    internal void FillInto(LuaTable script, params object[] missing)
    {
        foreach (var info in OutletInfos)
        {
            if (info.Name.Length == 0)
                continue;
            object? value = info.Object;
            if (info.Object is SceneObject target && target)
            {
                value = target.GetComponent(info.TypeName);
                if (value is null)
                    LogMgr.LogError([.. missing, info.Name, info.ComponentType, info.TypeName]);
            }
            script.Set(info.Name, value);
        }
    }

    /// <summary>For the author of a script: the references as annotated lines, on the clipboard.</summary>
    public void CopyLuaApi()
    {
        var lines = OutletInfos.Select(static (info, index) =>
            XT.ParseStr("##0##---@type ##1##\n\tself.##2## = nil\n", index == 0 ? "" : "\t", info.ComponentType, info.Name));
        Engine.Host!.Clipboard = string.Concat(lines);
    }
}
