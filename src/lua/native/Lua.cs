using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

[assembly: DisableRuntimeMarshalling]

namespace LuaBinding;

/// <summary>
/// The functions of the Lua library that the binding uses, declared here because they carry every call:
/// those that neither allocate nor run Lua code skip the garbage collector's transition.
/// </summary>
internal static unsafe class Lua
{
    public const int None = -1, Nil = 0, Boolean = 1, Number = 3, String = 4, Table = 5, Function = 6, Userdata = 7, Thread = 8;
    public const int Ok = 0, Yield = 1;
    public const int AllResults = -1;
    public const int Registry = -1_001_000;

    /// <summary>Where the registry keeps the table of globals.</summary>
    public const int GlobalsKey = 2;

    private const string Library = "lua54";

    public static int Upvalue(int number) => Registry - number;

    /// <summary>Makes sure of room on the stack. A C function finds room for 20 values anyway.</summary>
    public static void Reserve(nint state, int count)
    {
        if (lua_checkstack(state, count) == 0)
            throw new InsufficientExecutionStackException("the Lua stack is full");
    }

    public static void Pop(nint state, int count) => lua_settop(state, -count - 1);

    public static void Remove(nint state, int index)
    {
        lua_rotate(state, index, -1);
        lua_settop(state, -2);
    }

    /// <summary>A pointer's room before each state, which new coroutines inherit.</summary>
    public static nint* ExtraSpace(nint state) => (nint*)state - 1;

    public static string TypeName(int type) => type switch
    {
        None or Nil => "nil",
        Boolean => "a boolean",
        Number => "a number",
        String => "a string",
        Table => "a table",
        Function => "a function",
        Thread => "a coroutine",
        _ => "an object",
    };

    [DllImport(Library), SuppressGCTransition] public static extern int lua_type(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint state);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_copy(nint state, int from, int to);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rotate(nint state, int index, int count);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_isinteger(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern long lua_tointegerx(nint state, int index, int* isNumber);
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumberx(nint state, int index, int* isNumber);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void* lua_touserdata(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern ulong lua_rawlen(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_rawequal(nint state, int first, int second);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_rawget(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_rawgeti(nint state, int index, long key);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint state);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushinteger(nint state, long value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint state, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint state, int value);

    /// <summary>Only for values that are strings already: a number would be changed in place.</summary>
    [DllImport(Library), SuppressGCTransition] public static extern byte* lua_tolstring(nint state, int index, nuint* length);

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void luaL_openlibs(nint state);
    [DllImport(Library)] public static extern void lua_close(nint state);
    [DllImport(Library)] public static extern void lua_setwarnf(nint state, void* function, nint argument);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_checkstack(nint state, int count);
    [DllImport(Library)] public static extern byte* lua_pushlstring(nint state, byte* text, nuint length);
    [DllImport(Library)] public static extern void lua_pushcclosure(nint state, void* function, int upvalues);
    [DllImport(Library)] public static extern void lua_createtable(nint state, int items, int fields);
    [DllImport(Library)] public static extern void lua_rawset(nint state, int index);
    [DllImport(Library)] public static extern void lua_rawseti(nint state, int index, long key);
    [DllImport(Library)] public static extern void lua_toclose(nint state, int index);
    [DllImport(Library)] public static extern int lua_next(nint state, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_setmetatable(nint state, int index);
    [DllImport(Library)] public static extern void* lua_newuserdatauv(nint state, nuint size, int userValues);
    [DllImport(Library)] public static extern byte* lua_setupvalue(nint state, int function, int number);
    [DllImport(Library)] public static extern int luaL_loadbufferx(nint state, byte* text, nuint length, byte* name, byte* mode);
    [DllImport(Library)] public static extern int lua_pcallk(nint state, int arguments, int results, int handler, nint context, nint continuation);
    [DllImport(Library)] public static extern int luaL_ref(nint state, int table);
    [DllImport(Library)] public static extern void luaL_unref(nint state, int table, int reference);
    [DllImport(Library)] public static extern int lua_gc(nint state, int what);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_tothread(nint state, int index);
    [DllImport(Library)] public static extern nint lua_newthread(nint state);
    [DllImport(Library)] public static extern int lua_resume(nint state, nint from, int arguments, int* results);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_status(nint state);
    [DllImport(Library)] public static extern int lua_closethread(nint state, nint from);
    [DllImport(Library)] public static extern void lua_xmove(nint from, nint to, int count);
    [DllImport(Library)] public static extern void luaL_traceback(nint state, nint of, byte* message, int level);
}
