namespace Vexa;

/// <summary>Component types by name: the plain class name, or the full one where two share it.</summary>
public static class ComponentTypes
{
    private static Dictionary<string, Type>? byName;

    static ComponentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => byName = null;

    /// <summary>The component type of that name, or null. The game's own types come before the engine's.</summary>
    public static Type? Find(string name)
    {
        var comma = name.IndexOf(',');
        if (comma >= 0)
            name = name[..comma];
        return (byName ??= Collect()).GetValueOrDefault(name);
    }

    private static Dictionary<string, Type> Collect()
    {
        var types = new Dictionary<string, Type>();
        var engine = typeof(Component).Assembly;
        var users = AppDomain.CurrentDomain.GetAssemblies()
            .Where(a => a != engine && !a.IsDynamic && a.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name));
        foreach (var assembly in users.Append(engine))
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsAbstract || !typeof(Component).IsAssignableFrom(type))
                    continue;
                types.TryAdd(type.Name, type);
                types.TryAdd(type.FullName!, type);
            }
        }
        return types;
    }
}
