using System.Reflection;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>Picks among methods of one name by the arguments: by count, then exact kind, then conversion.</summary>
internal sealed class Overloads(string name, int first, Overloads.Option[] options)
{
    private const int PerMissing = 1000, OpenList = 200;

    // Where the count alone decides there is no need to look at the arguments.
    private readonly Option?[] byCount = [.. Enumerable.Range(0, 10).Select(count =>
        options.Count(option => option.Takes(count)) == 1 ? options.Single(option => option.Takes(count)) : null)];

    /// <param name="Call">The compiled method.</param>
    /// <param name="Parameters">The kinds of the fixed parameters.</param>
    /// <param name="Required">How many of them have no default.</param>
    /// <param name="Rest">The kind of each further argument of an open list.</param>
    internal sealed record Option(Invoker Call, Value[] Parameters, int Required, Value? Rest)
    {
        public static Option Of(MethodBase method, Invoker call)
        {
            var taken = method.GetParameters().Where(parameter => !parameter.IsOut).ToArray();
            var open = taken.Length > 0 && MemberCompiler.IsOpen(taken[^1]);
            var plain = open ? taken[..^1] : taken;
            return new Option(
                call,
                [.. plain.Select(parameter => Value.Of(parameter.ParameterType.IsByRef ? parameter.ParameterType.GetElementType()! : parameter.ParameterType))],
                plain.Count(parameter => !parameter.HasDefaultValue),
                open ? Value.Of(taken[^1].ParameterType.GetElementType()!) : null);
        }

        public bool Takes(int count) => count >= Required && (count <= Parameters.Length || Rest != null);

        public int Cost(LuaEnv env, nint state, int first, int count)
        {
            var total = 0;
            for (var i = 0; i < Math.Max(count, Parameters.Length); i++)
            {
                if (i >= count && i >= Required)
                {
                    total++;
                    continue;
                }
                var kind = i < Parameters.Length ? Parameters[i] : Rest;
                // Surplus arguments are dropped and missing ones are nil, as between Lua functions.
                var cost = kind == null ? 0 : kind.Cost(env, state, first + i);
                if (cost == Value.Impossible)
                {
                    if (i < Required || lua_type(state, first + i) != Nil)
                        return Value.Impossible;
                    cost = 1;
                }
                total += cost + (kind == null || i >= count ? PerMissing : 0);
            }
            return total + (Rest == null ? 0 : OpenList);
        }
    }

    public int Call(LuaEnv env, nint state)
    {
        var count = lua_gettop(state) - first + 1;
        if ((uint)count < (uint)byCount.Length && byCount[count] is { } only)
            return only.Call(env, state);
        Option? best = null;
        var least = int.MaxValue;
        foreach (var option in options)
        {
            var cost = option.Cost(env, state, first, count);
            if (cost == Value.Impossible || cost >= least)
                continue;
            best = option;
            least = cost;
            if (cost == 0)
                break;
        }
        return (best ?? throw NoMatch(state, count)).Call(env, state);
    }

    private InvalidCastException NoMatch(nint state, int count) => new($"no {name} takes ("
        + string.Join(", ", Enumerable.Range(first, Math.Max(count, 0)).Select(index => TypeName(lua_type(state, index)))) + ")");
}
