using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static LuaBinding.Lua;

namespace LuaBinding;

// Lua tells of an error in a finalizer by a warning, since there is no caller to raise it to.
public sealed unsafe partial class LuaEnv
{
    private readonly StringBuilder warning = new();

    /// <summary>An error in a <c>__gc</c> function, or a script's own <c>warn</c>. Handlers must not call into the environment.</summary>
    public event Action<string>? Warned;

    /// <summary>The collector answers no question while a finalizer runs.</summary>
    private static bool IsInFinalizer(nint state)
    {
        const int isRunning = 9;
        return lua_gc(state, isRunning) < 0;
    }

    private void ListenForWarnings() => lua_setwarnf(State, (delegate* unmanaged[Cdecl]<nint, nint, int, void>)&Warn, GCHandle.ToIntPtr(self));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Warn(nint handle, nint piece, int goesOn)
    {
        var env = (LuaEnv)GCHandle.FromIntPtr(handle).Target!;
        env.warning.Append(Marshal.PtrToStringUTF8(piece));
        if (goesOn != 0)
            return;
        var text = env.warning.ToString();
        env.warning.Clear();
        // "@on" and "@off" are switches. And while the environment ends, every finalizer that calls C# fails.
        if (text.StartsWith('@') || env.State == 0)
            return;
        if (env.origin is { } origin && text.Contains(origin.Text, StringComparison.Ordinal))
            (text, env.origin) = ($"{text}\n{origin.Trace}", null);
        try
        {
            env.Warned?.Invoke(text);
        }
        catch (Exception)
        {
            // It has no way through Lua, and would end the process.
        }
    }
}
