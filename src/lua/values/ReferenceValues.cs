/*
 * Carries Lua tables and functions to C# and back. A table becomes a LuaTable; a function becomes
 * a LuaFunction, a routine or a delegate, depending on the type asked for. Tables, functions and
 * routines get a new C# object at each read, while delegates come from the function that the
 * environment keeps for callbacks. Nil reads as null throughout.
 */
using System.Collections;
using static LuaBinding.Lua;

namespace LuaBinding;

internal sealed class TableValue : Value<LuaTable?>
{
    public override void Push(LuaEnv env, nint state, LuaTable? value) => LuaReference.Push(env, state, value);

    public override LuaTable? Read(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Table => new LuaTable(env, state, index),
        Nil or None => null,
        _ => throw Mismatch(state, index, "a table"),
    };

    /// <summary>
    /// At 0 this beats a collection built from the same table, which costs 5.
    /// </summary>
    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Table => 0,
        Nil or None => 1,
        _ => Impossible,
    };
}

internal sealed class FunctionValue : Value<LuaFunction?>
{
    public override void Push(LuaEnv env, nint state, LuaFunction? value) => LuaReference.Push(env, state, value);

    public override LuaFunction? Read(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => new LuaFunction(env, state, index),
        Nil or None => null,
        _ => throw Mismatch(state, index, "a function"),
    };

    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => 0,
        Nil or None => 1,
        _ => Impossible,
    };
}

/// <summary>A routine of the client, or a Lua function that serves as one: what it yields is the wait.</summary>
internal sealed class RoutineValue : Value<IEnumerator?>
{
    public override void Push(LuaEnv env, nint state, IEnumerator? value)
    {
        if (value == null)
            lua_pushnil(state);
        else
            env.PushObject(state, value);
    }

    public override IEnumerator? Read(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => new LuaRoutine(env, state, index),
        Nil or None => null,
        _ => env.ObjectAt(state, index) as IEnumerator ?? throw Mismatch(state, index, "a routine"),
    };

    /// <summary>
    /// A function costs 2 here and 0 as a LuaFunction or callback, so those are preferred; a C#
    /// enumerator fits exactly.
    /// </summary>
    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => 2,
        Nil or None => 1,
        _ => env.ObjectAt(state, index) is IEnumerator ? 0 : Impossible,
    };
}

/// <summary>A Lua function as a callback: the same function always gives the same delegate, so that removing it works.</summary>
internal sealed class CallbackValue<T> : Value<T?> where T : Delegate
{
    public override void Push(LuaEnv env, nint state, T? value)
    {
        // A delegate that stands for one Lua function of this environment goes back as that
        // function. A combined delegate must not, since its Target shows only the last of its
        // parts.
        if (value == null)
            lua_pushnil(state);
        else if (value.HasSingleTarget && value.Target is LuaFunction function && function.Env == env)
            LuaReference.Push(env, state, function);
        else
            env.PushObject(state, value);
    }

    /// <summary>
    /// Removing a handler compares target and method. A fresh LuaFunction, as FunctionValue makes,
    /// would be a different target, so the function comes from CallbackAt.
    /// </summary>
    public override T? Read(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => env.CallbackAt(state, index).Callback<T>(),
        Nil or None => null,
        _ => env.ObjectAt(state, index) as T ?? throw Mismatch(state, index, "a function"),
    };

    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Function => 0,
        Nil or None => 1,
        _ => env.ObjectAt(state, index) is T ? 0 : Impossible,
    };
}
