using System.Runtime.CompilerServices;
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
        var state = Env.State;
        if (!Begin())
            return [];
        var top = lua_gettop(state) - 2;
        try
        {
            Reserve(state, arguments.Length + 10);
            foreach (var argument in arguments)
                AnyValue.PushAny(Env, state, argument);
            Env.Run(arguments.Length, AllResults);
            return Env.Results(top);
        }
        finally
        {
            lua_settop(state, top);
        }
    }

    /// <summary>
    /// The function as a callback, which does not end with this handle. It calls nothing and gives the default
    /// once the environment has ended.
    /// </summary>
    public T As<T>() where T : Delegate
    {
        if (!TryPush(Env.State))
            return Callback<T>();
        var shared = Env.CallbackAt(Env.State, -1);
        Pop(Env.State, 1);
        return shared.Callback<T>();
    }

    internal T Callback<T>() where T : Delegate
    {
        foreach (var known in callbacks)
        {
            // One that would only fit can't be added to others or removed.
            if (known.GetType() == typeof(T))
                return (T)known;
        }
        if (!Env.Exports.CanBeCallback(typeof(T)))
            throw new NotSupportedException($"a Lua function can't serve as {typeof(T)}");
        var made = (T)CallbackCompiler.Bind(this, typeof(T));
        callbacks.Add(made);
        return made;
    }

    /// <summary>Begins a call: the arguments follow on the stack.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal bool Begin()
    {
        if (Env.State == 0)
            return false;
        Env.Begin();
        if (TryPush(Env.State))
            return true;
        Pop(Env.State, 1);
        return false;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Run(int arguments, int results) => Env.Run(arguments, results);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void End(int results) => Pop(Env.State, results + 1);
}
