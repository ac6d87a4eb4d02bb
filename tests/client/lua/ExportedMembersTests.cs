/*
 * Checks by reflection that scripts can use the values of the members exported to them, and that
 * the hide list names members that exist. The first test spreads the exported types into members,
 * Crossing turns a member into pairs of a type and a direction, and Lacks turns a pair into the
 * configuration lines still needed. Those lines, grouped with the members that need them, become
 * the failure message. The second test goes the other way, from hide entries back to members.
 */
using System.Collections;
using System.Reflection;
using LuaBinding;
using XKit;
using Xunit;

namespace Tests;

/// <summary>Walks the members that scripts see, to find those that they can do nothing with.</summary>
public class ExportedMembersTests
{
    /// <summary>
    /// Without FlattenHierarchy, static members of a base class are found only on the base class
    /// itself.
    /// </summary>
    private const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static;

    private static readonly LuaExports exports = GenWrapConfig.Exports;

    /// <summary>Besides numbers, what scripts have values of their own for.</summary>
    private static readonly Type[] plain =
        [typeof(void), typeof(string), typeof(object), typeof(Type), typeof(Array), typeof(IEnumerator), typeof(LuaFunction), typeof(Delegate)];

    [Fact]
    public void What_exported_members_hand_out_or_take_is_usable()
    {
        // The location check drops members declared outside the test's own folder, such as those
        // inherited from a shared runtime. Grouping by the advised line lets one missing type
        // appear once, with at most four members as examples.
        var advice = exports.Types.SelectMany(WithNested).SelectMany(type => type.GetMembers(Public))
            .Where(member => member.Module.Assembly.Location.StartsWith(AppContext.BaseDirectory, StringComparison.Ordinal) && exports.IsOffered(member))
            .SelectMany(member => Crossing(member).SelectMany(value => Lacks(value.Type, value.Taken)), (member, line) => (line, member))
            .GroupBy(found => found.line, found => $"{found.member.DeclaringType!.Name}.{found.member.Name}")
            .Select(same => $"  {same.Key}    for {string.Join(", ", same.Distinct().Take(4))}")
            .Order().ToList();

        Assert.True(advice.Count == 0, $"""
            Scripts can't use these members. Add the lines to their lists in src/client/lua/GenWrapConfig.cs; or, where a
            member is not meant for scripts, make it internal or add ["Full.Type.Name", "Member"] to the list "inner" there.
            {string.Join('\n', advice)}
            """);
    }

    /// <summary>An entry whose member was renamed hides nothing, and nobody would notice.</summary>
    [Fact]
    public void Hidden_members_exist()
    {
        // An entry is a full type name and a member name. It counts as found when an exported type
        // has the member and it is not offered; accessors and other special names pass without
        // that second check.
        var lost = exports.Hidden.Where(entry => entry is not ["XKit.XT", "Log"] && !exports.Types
            .SelectMany(type => type.GetMember(entry[1], Public))
            .Any(member => BaseOf(member).FullName == entry[0] && (member is MethodInfo { IsSpecialName: true } || !exports.IsOffered(member))));
        Assert.Empty(lost.Select(entry => string.Join(' ', entry)));

        // An override is traced to the class that first declared it, because entries name that
        // class.
        static Type BaseOf(MemberInfo member) => ((member as MethodInfo)?.GetBaseDefinition() ?? member).DeclaringType!;
    }

    private static IEnumerable<Type> WithNested(Type type) => type.GetNestedTypes().SelectMany(WithNested).Prepend(type);

    /// <summary>
    /// Taken is true where a script supplies the value. For example, bool TryGet(string key, out
    /// int n) gives string taken, then int&amp; and bool handed out.
    /// </summary>
    private static IEnumerable<(Type Type, bool Taken)> Crossing(MemberInfo member) => member switch
    {
        FieldInfo field => [(field.FieldType, !field.IsInitOnly)],
        PropertyInfo property => [(property.PropertyType, property.SetMethod is { IsPublic: true })],
        EventInfo happening => [(happening.EventHandlerType!, true)],
        MethodBase method => method.GetParameters().Select(parameter => (parameter.ParameterType, !parameter.IsOut))
            .Append(((method as MethodInfo)?.ReturnType ?? typeof(void), false)),
        _ => [],
    };

    /// <summary>The lines that the lists lack for a value of the type.</summary>
    private static IEnumerable<string> Lacks(Type type, bool taken)
    {
        if (type.IsPrimitive || type.IsGenericParameter || plain.Contains(type))
            return [];
        // Arrays and by-ref types are peeled layer by layer, so Foo[]& ends at Foo.
        if (type.HasElementType)
            return Lacks(type.GetElementType()!, taken);
        var within = type.GetGenericArguments().SelectMany(argument => Lacks(argument, taken));
        if (typeof(Delegate).IsAssignableFrom(type))
        {
            // The direction turns round inside a callback: its parameters reach the script, and
            // its result comes from the script.
            var values = Crossing(type.GetMethod("Invoke")!).SelectMany(value => Lacks(value.Type, !value.Taken));
            return taken && !type.ContainsGenericParameters && !exports.CanBeCallback(type) ? values.Append($"moreCallbacks: typeof({NameOf(type)}),") : values;
        }
        // A standard collection or a nullable needs no entry of its own, only its type arguments
        // do: List<Foo> asks for Foo.
        var isCollection = typeof(IEnumerable).IsAssignableFrom(type) && type.Namespace!.StartsWith("System.Collections", StringComparison.Ordinal);
        return isCollection || Nullable.GetUnderlyingType(type) != null || exports.IsExported(type) ? within : within.Append($"Passed: typeof({NameOf(type)}),");
    }

    /// <summary>
    /// Gives C# spelling instead of reflection's, so that the line compiles: a nested A.B+C becomes
    /// A.B.C, and List`1 of it becomes List&lt;A.B.C&gt;.
    /// </summary>
    private static string NameOf(Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GetGenericArguments().Select(NameOf))}>"
        : type.FullName?.Replace('+', '.') ?? type.Name;
}
