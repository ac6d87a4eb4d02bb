using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>A Lua table held by C#. Reads and writes go through its metatable, as in a script.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaEnv env, nint state, int index) : base(env, state, index) { }

    /// <summary>How many items the table has as a list.</summary>
    public int Length
    {
        get
        {
            if (!TryPush(Env.State))
                return 0;
            var length = (int)lua_rawlen(Env.State, -1);
            Pop(Env.State, 1);
            return length;
        }
    }

    /// <summary>The value of the key as <typeparamref name="T"/>: a plain value, an object, a callback, a handle; the default when it is nil.</summary>
    public T? Get<T>(string key) => Get<string, T>(key);

    /// <summary>An item of a list, which begins at 1.</summary>
    public T? Get<T>(int index) => Get<int, T>(index);

    /// <summary>Writes the key; null removes it.</summary>
    public void Set<T>(string key, T value)
    {
        ArgumentNullException.ThrowIfNull(key);
        Set<string, T>(key, value);
    }

    public void Set<T>(int index, T value) => Set<int, T>(index, value);

    /// <summary>The table as a list, array or dictionary.</summary>
    public T? To<T>() where T : class
    {
        var state = Env.State;
        if (!TryPush(state))
            return null;
        var top = lua_gettop(state) - 1;
        try
        {
            return Value<T>.Get(Env, state, -1);
        }
        finally
        {
            lua_settop(state, top);
        }
    }

    /// <summary>Calls the function under the key with the table itself first; none when there is no such function.</summary>
    public object?[]? Invoke(string key, params ReadOnlySpan<object?> arguments)
    {
        using var function = Get<LuaFunction>(key);
        return function?.Call([this, .. arguments]);
    }

    private T? Get<TKey, T>(TKey key)
    {
        var state = Env.State;
        if (!TryPush(state))
            return default;
        var top = lua_gettop(state) - 1;
        try
        {
            Value<TKey>.Put(Env, state, key);
            if (lua_rawget(state, -2) == Nil && lua_getmetatable(state, top + 1) != 0)
            {
                lua_settop(state, top);
                Env.Begin(Env.GetField);
                TryPush(state);
                Value<TKey>.Put(Env, state, key);
                Env.Run(2, 1);
            }
            return lua_type(state, -1) == Nil ? default : Value<T>.Get(Env, state, -1);
        }
        finally
        {
            lua_settop(state, top);
        }
    }

    private void Set<TKey, T>(TKey key, T value)
    {
        var state = Env.State;
        if (!TryPush(state))
            return;
        var top = lua_gettop(state) - 1;
        try
        {
            if (lua_getmetatable(state, -1) == 0)
            {
                Value<TKey>.Put(Env, state, key);
                Value<T>.Put(Env, state, value);
                lua_rawset(state, -3);
                return;
            }
            lua_settop(state, top);
            Env.Begin(Env.SetField);
            TryPush(state);
            Value<TKey>.Put(Env, state, key);
            Value<T>.Put(Env, state, value);
            Env.Run(3, 0);
        }
        finally
        {
            lua_settop(state, top);
        }
    }
}
