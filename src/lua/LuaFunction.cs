using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>A Lua function held by C#.</summary>
public sealed class LuaFunction : LuaReference
{
    // They refer to this object and it to them, so all live as long as any is held.
    private readonly List<Delegate> callbacks = [];

    internal LuaFunction(LuaEnv env, nint state, int index) : base(env, state, index) { }

    /// <summary>Calls the function with the values and gives its results, possibly none at all.</summary>
    public object?[] Call(params ReadOnlySpan<object?> arguments)
    {
        if (!Begin(out var top)) return [];
        var state = Env.State;
        try
        {
            lua_checkstack(state, arguments.Length + 10);
            foreach (var argument in arguments) AnyValue.PushAny(Env, state, argument);
            Env.Run(top, arguments.Length, AllResults);
            return Env.Results(top);
        }
        finally
        {
            End(top);
        }
    }

    /// <summary>The function as a callback. It calls nothing and gives the default once the environment has ended.</summary>
    public T As<T>() where T : Delegate
    {
        foreach (var known in callbacks)
        {
            if (known is T callback) return callback;
        }
        if (!Env.Exports.CanBeCallback(typeof(T))) throw new NotSupportedException($"a Lua function can't serve as {typeof(T)}");
        var made = (T)CallbackCompiler.Bind(this, typeof(T));
        callbacks.Add(made);
        return made;
    }

    internal bool Begin(out int top)
    {
        top = Env.State == 0 ? 0 : lua_gettop(Env.State);
        if (Env.State == 0) return false;
        Env.Begin();
        if (TryPush(Env.State)) return true;
        End(top);
        return false;
    }

    internal void Run(int top, int arguments, int results) => Env.Run(top, arguments, results);

    internal void End(int top)
    {
        if (Env.State != 0) lua_settop(Env.State, top);
    }
}
