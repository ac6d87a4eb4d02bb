using System.Collections;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>A Lua function run as a routine of the client: each step resumes it, and what it yields is the wait.</summary>
internal sealed unsafe class LuaRoutine : IEnumerator
{
    private readonly LuaEnv env;
    private readonly LuaReference thread;
    private bool finished;

    public LuaRoutine(LuaEnv env, nint state, int function)
    {
        this.env = env;
        Reserve(state, 4);
        lua_pushvalue(state, function);
        var coroutine = lua_newthread(state);
        thread = new LuaReference(env, state, -1);
        Pop(state, 1);
        lua_xmove(state, coroutine, 1);
    }

    public object? Current { get; private set; }

    public bool MoveNext()
    {
        Current = null;
        if (finished || !thread.TryPush(env.State))
            return false;
        var coroutine = lua_tothread(env.State, -1);
        Pop(env.State, 1);
        int results;
        switch (env.Resume(coroutine, 0, &results))
        {
            case Yield:
                if (results > 0)
                    Current = ReadWait(coroutine, -results);
                Pop(coroutine, results);
                return true;
            case Ok:
                Finish();
                return false;
            default:
                var error = env.ErrorOf(coroutine);
                // One that runs already has refused to, and Lua must not close it.
                if (lua_status(coroutine) != Ok)
                {
                    _ = lua_closethread(coroutine, env.State);
                    Finish();
                }
                throw error;
        }
    }

    public void Reset() => throw new NotSupportedException();

    private object? ReadWait(nint coroutine, int index) =>
        lua_type(coroutine, index) == Function ? new LuaRoutine(env, coroutine, index) : Value<object>.Get(env, coroutine, index);

    private void Finish()
    {
        finished = true;
        thread.Dispose();
    }
}
