using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// Calls in both directions. Errors travel through Lua by jumps that must never cross a C# frame: C# calls Lua
/// only protected, and what Lua calls catches everything and leaves the raising to Lua (see <see cref="Fail"/>).
/// </summary>
public sealed unsafe partial class LuaEnv
{
    private const int DeepestCalls = 200;

    // What Lua's C functions run, by the number that each carries.
    private readonly List<Invoker> functions = [];

    private int errorHandler, textOf, listPairs, nextEntry, raiseOnClose;

    // The C# exception that became a Lua error last, for when that error comes back.
    private Exception? raised;

    private string raisedText = "", trace = "";

    // The last error that left its calls behind, in a coroutine or a callback, and travels on without them.
    private (string Text, string Trace)? origin;

    internal int GetField { get; private set; }
    internal int SetField { get; private set; }

    /// <summary>Begins a call: the function and its arguments follow on the stack.</summary>
    internal void Begin() => lua_rawgeti(State, Registry, errorHandler);

    internal void Begin(int function)
    {
        Begin();
        lua_rawgeti(State, Registry, function);
    }

    /// <summary>Calls what <see cref="Begin()"/> prepared; the results follow the error handler, which is left for the caller to take off.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Run(int arguments, int results)
    {
        depth++;
        var status = lua_pcallk(State, arguments, results, -arguments - 2, 0, 0);
        depth--;
        if (status != Ok)
            throw Failure();
    }

    private LuaException Failure()
    {
        var error = ErrorOf(State);
        Pop(State, 1);
        return error;
    }

    internal object?[] Results(int top)
    {
        var first = top + 2;
        var count = lua_gettop(State) - first + 1;
        if (count == 0)
            return [];
        Reserve(State, 10);
        var results = new object?[count];
        for (var i = 0; i < count; i++)
            results[i] = AnyValue.ReadAny(this, State, first + i);
        return results;
    }

    internal int Resume(nint coroutine, int arguments, int* results)
    {
        // Lua counts the calls within each coroutine, not those that lead from one routine into the next.
        if (depth >= DeepestCalls)
            throw new InsufficientExecutionStackException("too many routines within one another");
        depth++;
        var status = lua_resume(coroutine, State, arguments, results);
        if (status > Yield)
        {
            TurnErrorToText(coroutine);
            trace = TraceOf(State, coroutine);
        }
        depth--;
        return status;
    }

    /// <summary>No error handler does it for a coroutine, and one that has failed can't run the error's <c>__tostring</c> itself.</summary>
    private void TurnErrorToText(nint coroutine)
    {
        lua_rawgeti(State, Registry, textOf);
        lua_xmove(coroutine, State, 1);
        _ = lua_pcallk(State, 1, 1, 0, 0, 0);
        lua_xmove(State, coroutine, 1);
    }

    private string TraceOf(nint state, nint coroutine)
    {
        luaL_traceback(state, coroutine, null, 0);
        var text = Value<string>.Get(this, state, -1);
        Pop(state, 1);
        return text;
    }

    /// <summary>Takes the error off the stack.</summary>
    internal LuaException ErrorOf(nint state)
    {
        var text = lua_type(state, -1) is Lua.String or Number ? Value<string>.Get(this, state, -1) : "an error without a text";
        Pop(state, 1);
        if (origin is { } first && StemsFrom(text, first.Text))
            trace = $"{first.Trace}\n{trace}";
        var error = new LuaException(text, trace, raised != null && StemsFrom(text, raisedText) ? raised : null);
        raised = null;
        origin = null;
        trace = "";
        return error;
    }

    /// <summary>Whether an error is an earlier one on its way: each coroutine that it leaves puts a "file:line: " before the text.</summary>
    private static bool StemsFrom(string text, string earlier) =>
        text.EndsWith(earlier, StringComparison.Ordinal) && text.AsSpan()[..^earlier.Length] is [] or [.., >= '0' and <= '9', ':', ' '];

    /// <summary>Pushes a Lua function that runs the invoker.</summary>
    internal void PushFunction(nint state, Invoker invoker)
    {
        lua_pushinteger(state, functions.Count);
        functions.Add(invoker);
        lua_pushcclosure(state, (delegate* unmanaged[Cdecl]<nint, int>)&Enter, 1);
    }

    /// <summary>A table of functions that work on the stack themselves.</summary>
    internal LuaTable NewModule(params ReadOnlySpan<(string Name, Invoker Run)> members)
    {
        lua_createtable(State, 0, members.Length);
        foreach (var (name, run) in members)
        {
            Value<string>.Put(this, State, name);
            PushFunction(State, run);
            lua_rawset(State, -3);
        }
        var module = new LuaTable(this, State, -1);
        Pop(State, 1);
        return module;
    }

    internal void Preload(string name, Invoker open)
    {
        if (State == 0)
            return;
        var top = lua_gettop(State);
        using var package = Globals.Get<LuaTable>("package");
        using var preload = package!.Get<LuaTable>("preload");
        preload!.TryPush(State);
        Value<string>.Put(this, State, name);
        PushFunction(State, open);
        lua_rawset(State, top + 1);
        lua_settop(State, top);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static LuaEnv Of(nint state) => Unsafe.As<LuaEnv>(GCHandle.FromIntPtr(*ExtraSpace(state)).Target!);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Enter(nint state)
    {
        var env = Of(state);
        try
        {
            return CallFunction(env, state);
        }
        catch (Exception error)
        {
            return env.Fail(state, error);
        }
    }

    // Apart from the try block, in which the compiler would send each call of Lua through a stub.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int CallFunction(LuaEnv env, nint state) =>
        CollectionsMarshal.AsSpan(env.functions)[(int)lua_tointegerx(state, Upvalue(1), null)](env, state);

    /// <summary>Returns with a to-be-closed table on the stack, whose closing raises the error once the C# frame is gone.</summary>
    private int Fail(nint state, Exception error)
    {
        raisedText = error.Message.Length > 0 ? error.Message : error.GetType().Name;
        raised = error is LuaException { InnerException: { } original } ? original : error;
        origin = error is LuaException { Trace.Length: > 0 } inner ? (raisedText, inner.Trace) : null;
        lua_settop(state, 0);
        // Finalizers run without our error handler, and this text names no line.
        if (origin is null && IsInFinalizer(state))
            origin = (raisedText, TraceOf(state, state));
        lua_createtable(state, 1, 0);
        TextValue.PushText(state, raisedText);
        lua_rawseti(state, 1, 1);
        lua_rawgeti(state, Registry, raiseOnClose);
        lua_setmetatable(state, 1);
        lua_toclose(state, 1);
        return 0;
    }

    /// <summary>Takes the text and the trace of an error that ends a coroutine.</summary>
    private static int KeepOrigin(LuaEnv env, nint state)
    {
        var (text, trace) = (Value<string>.Get(env, state, 1), Value<string>.Get(env, state, 2));
        if (env.origin is not { } first || !StemsFrom(text, first.Text))
            env.origin = (text, trace);
        return 0;
    }

    private void RunPrelude()
    {
        var top = lua_gettop(State);
        using var source = typeof(LuaEnv).Assembly.GetManifestResourceStream("prelude.lua")!;
        var text = new byte[source.Length];
        source.ReadExactly(text);
        if (!Load(State, text, "=prelude"))
            throw ErrorOf(State);
        PushFunction(State, static (env, state) => { env.trace = Value<string>.Get(env, state, 1); return 0; });
        PushFunction(State, KeepOrigin);
        PushFunction(State, LoadModule);
        // There is no handler yet to keep a trace.
        if (lua_pcallk(State, 3, AllResults, 0, 0, 0) != Ok)
            throw ErrorOf(State);
        raiseOnClose = luaL_ref(State, Registry);
        listPairs = luaL_ref(State, Registry);
        SetField = luaL_ref(State, Registry);
        GetField = luaL_ref(State, Registry);
        textOf = luaL_ref(State, Registry);
        errorHandler = luaL_ref(State, Registry);
        PushFunction(State, NextEntry);
        nextEntry = luaL_ref(State, Registry);
        lua_settop(State, top);
    }
}
