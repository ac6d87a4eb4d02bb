using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// A Lua value kept alive by C#. It belongs to its environment; once that has ended, everything done with it
/// does nothing and gives none.
/// </summary>
public class LuaReference : IDisposable
{
    internal readonly LuaEnv Env;
    private int reference;

    internal LuaReference(LuaEnv env, nint state, int index)
    {
        Env = env;
        Reserve(state, 2);
        lua_pushvalue(state, index);
        reference = luaL_ref(state, Registry);
    }

    /// <summary>Only leaves the value for the next tick, since a finalizer runs beside the scripts.</summary>
    ~LuaReference() => Env.ReleaseLater(reference);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Env.Release(reference);
        reference = 0;
    }

    /// <summary>Puts the value on the stack, unless it has been released or its environment has ended.</summary>
    internal bool TryPush(nint state)
    {
        if (Env.State == 0 || reference == 0)
            return false;
        lua_rawgeti(state, Registry, reference);
        return true;
    }

    internal static void Push(LuaEnv env, nint state, LuaReference? value)
    {
        if (value == null || value.Env != env || !value.TryPush(state))
            lua_pushnil(state);
    }
}
