/*
 * Gives each test its own environment over one static set of exports that all environments share.
 * Derived classes run scripts through Run, which names the chunk "test" and returns null both for
 * a nil first result and for none. Dispose ends the environment.
 */
using LuaBinding;
using Zoo;

namespace Tests;

/// <summary>An environment that knows the zoo.</summary>
public abstract class LuaFixture : IDisposable
{
    /// <summary>
    /// Stranger is left out of the types, and MemberTests relies on that.
    /// </summary>
    private static readonly LuaExports exports = new(
        typeof(Animal), typeof(Thing), typeof(Point), typeof(Solid), typeof(Mood), typeof(AnimalExtensions), typeof(Runner), typeof(Globe), typeof(object))
    {
        Names = new Dictionary<string, Type> { ["Zoo.Numbers"] = typeof(List<int>) },
        Hidden = [["Zoo.Animal", "Secret"]],
        Missing = value => value is Thing { Destroyed: true } ? new InvalidOperationException("the thing is gone") : null,
    };

    protected LuaEnv Lua { get; private set; } = NewEnvironment();

    public static LuaEnv NewEnvironment() => new(exports);

    public void Dispose()
    {
        Lua.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>The first value that the script returns.</summary>
    protected object? Run(string script, params ReadOnlySpan<object?> arguments) =>
        Lua.Run(script, "test", null, arguments) is [var first, ..] ? first : null;
}
