using System.Runtime.InteropServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>The module "lpeg" (parsing expression grammars), which is the system's own library.</summary>
public static unsafe class Lpeg
{
    public static object? Open(LuaEnv env)
    {
        // The library takes Lua's functions from the process, where .NET keeps them to itself.
        const int now = 2, notYetLoaded = 4, global = 0x100;
        fixed (byte* lua = "liblua54.so\0"u8)
            dlopen(lua, now | notYetLoaded | global);
        if (!NativeLibrary.TryLoad("liblua5.4-lpeg.so.2", out var library))
            throw new DllNotFoundException("module 'lpeg' needs the system's library for it (package lua-lpeg)");

        var state = env.State;
        var top = lua_gettop(state);
        env.Begin();
        lua_pushcclosure(state, (void*)NativeLibrary.GetExport(library, "luaopen_lpeg"), 0);
        env.Run(0, 1);
        var module = new LuaTable(env, state, -1);
        lua_settop(state, top);
        return module;
    }

    [DllImport("libc")] private static extern nint dlopen(byte* name, int how);
}
