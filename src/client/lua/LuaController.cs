using Vexa;

namespace XKit;

/// <summary>Binds a scene object to a script object by class name.</summary>
public class LuaController : ScriptComponent
{
    public string LuaClassName = "";

    /// <summary>The object's controller of that class, made when missing.</summary>
    public static LuaController Create(SceneObject attach, string luaClassName)
    {
        foreach (var controller in attach.GetComponents<LuaController>())
        {
            if (controller.LuaClassName == luaClassName)
                return controller;
        }
        var added = attach.AddComponent<LuaController>();
        added.LuaClassName = luaClassName;
        return added;
    }
}
