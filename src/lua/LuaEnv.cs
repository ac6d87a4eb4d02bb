using System.Runtime.InteropServices;
using System.Text;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// One Lua environment. It is used and disposed on one thread; its handles and callbacks may outlive it and
/// then do nothing.
/// </summary>
public sealed unsafe partial class LuaEnv : IDisposable
{
    private readonly GCHandle self;
    private readonly List<Func<string, byte[]?>> loaders = [];

    // How many calls into Lua are under way.
    private int depth;

    public LuaEnv(LuaExports? exports = null)
    {
        Exports = exports ?? new LuaExports();
        State = luaL_newstate();
        if (State == 0)
            throw new OutOfMemoryException("no memory for a Lua environment");
        self = GCHandle.Alloc(this);
        *ExtraSpace(State) = GCHandle.ToIntPtr(self);
        luaL_openlibs(State);
        ListenForWarnings();
        lua_rawgeti(State, Registry, GlobalsKey);
        Globals = new LuaTable(this, State, -1);
        Pop(State, 1);
        RunPrelude();
        RegisterTypes();
    }

    public LuaTable Globals { get; }
    internal LuaExports Exports { get; }

    /// <summary>The native state, 0 once the environment has ended.</summary>
    internal nint State;

    /// <summary>Registers a module that C# provides: <c>require(name)</c> gives what <paramref name="open"/> returns.</summary>
    public void Preload(string name, Func<LuaEnv, object?> open) => Preload(name, (env, state) =>
    {
        AnyValue.PushAny(env, state, open(env));
        return 1;
    });

    /// <summary>Adds a source of modules for <c>require</c>: the module's name in, its text out, or nothing to let the next one try.</summary>
    public void AddLoader(Func<string, byte[]?> loader) => loaders.Add(loader);

    /// <summary>Runs a text as a chunk and gives what it returns.</summary>
    /// <param name="code">The Lua text.</param>
    /// <param name="chunk">The name under which errors report the text.</param>
    /// <param name="environment">The table that holds the chunk's globals, if not the environment's own.</param>
    /// <param name="arguments">What the text finds in <c>...</c>.</param>
    public object?[] Run(string code, string chunk = "chunk", LuaTable? environment = null, params ReadOnlySpan<object?> arguments)
    {
        if (State == 0)
            return [];
        var top = lua_gettop(State);
        try
        {
            Begin();
            if (!Load(State, Encoding.UTF8.GetBytes(code), chunk))
                throw ErrorOf(State);
            if (environment != null)
            {
                LuaReference.Push(this, State, environment);
                if (lua_setupvalue(State, -2, 1) == null)
                    Pop(State, 1);
            }
            Reserve(State, arguments.Length + 10);
            foreach (var argument in arguments)
                AnyValue.PushAny(this, State, argument);
            Run(arguments.Length, AllResults);
            return Results(top);
        }
        finally
        {
            lua_settop(State, top);
        }
    }

    /// <summary>Lets go of the Lua values that C# has dropped; to be called now and then.</summary>
    public void Tick()
    {
        // An argument that could not be handed over leaves those before it behind.
        if (State != 0 && depth == 0)
            lua_settop(State, 0);
        while (State != 0 && dropped.TryDequeue(out var reference))
            ReleaseDropped(reference);
    }

    /// <summary>A full collection of the Lua side.</summary>
    public void Collect()
    {
        const int collect = 2;
        Tick();
        if (State != 0)
            _ = lua_gc(State, collect);
    }

    public void Dispose()
    {
        if (State == 0)
            return;
        // A finalizer may run outside of any call.
        if (depth > 0 || IsInFinalizer(State))
            throw new InvalidOperationException("a Lua environment can't be disposed while it runs");
        var state = State;
        // From here on every handle finds the environment ended, and closing finalizers find no way into C#.
        State = 0;
        functions.Clear();
        scopes.Clear();
        lua_close(state);
        self.Free();
        objects = new ObjectTable();
        callbacks.Clear();
        dropped.Clear();
    }

    /// <summary>Leaves the chunk's function, or the message of its error, on the stack.</summary>
    private static bool Load(nint state, ReadOnlySpan<byte> text, string chunk)
    {
        if (text.StartsWith("\uFEFF"u8))
            text = text[3..];
        fixed (byte* code = text, name = Encoding.UTF8.GetBytes(chunk + '\0'), mode = "t\0"u8)
            return luaL_loadbufferx(state, code, (nuint)text.Length, name, mode) == Ok;
    }

    /// <summary>What <c>require</c> asks after the preloaded modules.</summary>
    private static int LoadModule(LuaEnv env, nint state)
    {
        var name = Value<string>.Get(env, state, 1);
        foreach (var loader in env.loaders)
        {
            if (loader(name) is not { } text)
                continue;
            if (!Load(state, text, "@" + name))
                throw env.ErrorOf(state);
            Value<string>.Put(env, state, name);
            return 2;
        }
        Value<string>.Put(env, state, $"no module '{name}'");
        return 1;
    }
}
