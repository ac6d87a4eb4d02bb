using System.Reflection;
using System.Runtime.CompilerServices;

namespace LuaBinding;

/// <summary>
/// What scripts may reach of C#, as data. Members are compiled when a script first uses them and kept here,
/// so environments made one after the other should share one instance.
/// </summary>
public sealed class LuaExports
{
    private readonly HashSet<Type> exported;
    private readonly ILookup<string, MethodInfo> extensions;
    private readonly Dictionary<Type, TypeMembers> members = [];

    /// <param name="types">
    /// The types whose public members scripts may use, each under its own name and namespace. An open generic type
    /// stands for all its forms, which scripts can hold but not make. The extension methods of static classes
    /// become methods of what they extend.
    /// </param>
    public LuaExports(params IEnumerable<Type> types)
    {
        Types = [.. types.Distinct()];
        exported = [.. Types];
        extensions = Types.Where(type => type.IsAbstract && type.IsSealed)
            .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Where(method => method.IsDefined(typeof(ExtensionAttribute)) && MemberCompiler.CanCompile(method))
            .ToLookup(method => method.Name);
    }

    public IReadOnlyList<Type> Types { get; }

    /// <summary>Further types under names of the host's choice, such as a generic type with its arguments.</summary>
    public IReadOnlyDictionary<string, Type> Names
    {
        get;
        init
        {
            field = value;
            exported.UnionWith(value.Values);
        }
    } = new Dictionary<string, Type>();

    /// <summary>
    /// Members kept from scripts, in derived types too: the full type name, the member's name and, for one overload, its
    /// full parameter types. Hiding "set_X" makes the property X read-only.
    /// </summary>
    public IReadOnlyCollection<IReadOnlyList<string>> Hidden { get; init; } = [];

    /// <summary>The delegate types that a Lua function may become, open generic types included; any when none are given.</summary>
    public IReadOnlyCollection<Type>? Callbacks { get; init; }

    /// <summary>The error to raise when a script uses an object that was destroyed, none while the object is alive.</summary>
    public Func<object, Exception?>? Missing { get; init; }

    public bool IsExported(Type type) =>
        exported.Contains(type) || (type.IsGenericType && exported.Contains(type.GetGenericTypeDefinition()))
        || (type.DeclaringType is { } outer && type.IsNestedPublic && IsExported(outer));

    public bool CanBeCallback(Type type) =>
        Callbacks == null || Callbacks.Contains(type) || (type.IsGenericType && Callbacks.Contains(type.GetGenericTypeDefinition()));

    /// <summary>Whether scripts see this public member of an exported type.</summary>
    public bool IsOffered(MemberInfo member) => !IsHidden(member) && member switch
    {
        MethodBase method => MemberCompiler.CanCompile(method) && !IsAccessor(method),
        PropertyInfo property => Value.CanCross(property.PropertyType),
        FieldInfo field => Value.CanCross(field.FieldType),
        _ => true,
    };

    /// <summary>Whether the method reads or writes a property, which has a name of its own.</summary>
    private static bool IsAccessor(MethodBase method) => method.IsSpecialName
        && (method.Name.StartsWith("get_", StringComparison.Ordinal) || method.Name.StartsWith("set_", StringComparison.Ordinal));

    /// <summary>Whether scripts may write a property that they see.</summary>
    internal bool IsWritable(PropertyInfo property) => property.SetMethod is { IsPublic: true } set && !IsHidden(set);

    private bool IsHidden(MemberInfo member) => Hidden.Any(entry =>
        entry[1] == member.Name && IsOrDerivesFrom(member.ReflectedType, entry[0])
        && (entry.Count == 2 || (member is MethodBase method
            && method.GetParameters().Select(parameter => parameter.ParameterType.FullName).SequenceEqual(entry.Skip(2)))));

    private static bool IsOrDerivesFrom(Type? type, string name) => type != null && (type.FullName == name || IsOrDerivesFrom(type.BaseType, name));

    internal MethodBase[] Extensions(string name, Type type) => [.. extensions[name]
        .Where(method => method.GetParameters()[0].ParameterType.IsAssignableFrom(type) && !IsHidden(method))];

    internal TypeMembers MembersOf(Type type)
    {
        lock (members)
        {
            if (!members.TryGetValue(type, out var found))
                members[type] = found = new TypeMembers(this, type);
            return found;
        }
    }
}
