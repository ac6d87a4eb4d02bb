/*
 * Finds by reflection which of Start, Update and LateUpdate a component type overrides, and keeps
 * the answer per type so that the search runs once for each.
 */
using System.Reflection;

namespace Vexa;

/// <summary>Which per-frame steps a component type really has, so that the others cost nothing.</summary>
internal struct StepList
{
    public bool Start;
    public bool Update;
    public bool LateUpdate;

    private static readonly Dictionary<Type, StepList> known = [];

    public static StepList Of(Type type)
    {
        if (!known.TryGetValue(type, out var steps))
        {
            steps = new()
            {
                Start = Overrides(type, nameof(Behaviour.Start)),
                Update = Overrides(type, nameof(Behaviour.Update)),
                LateUpdate = Overrides(type, nameof(Behaviour.LateUpdate)),
            };
            known[type] = steps;
        }
        return steps;
    }

    private static bool Overrides(Type type, string step)
    {
        // Climbs from the type to Behaviour, which it must derive from, so an override inherited
        // from a class between counts too.
        for (var t = type; t != typeof(Behaviour); t = t!.BaseType)
        {
            var method = t!.GetMethod(step, BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly, Type.EmptyTypes);
            // A method that hides the step with "new" has a different base definition and doesn't
            // count.
            if (method is { IsVirtual: true } && method.GetBaseDefinition().DeclaringType == typeof(Behaviour))
                return true;
        }
        return false;
    }
}
