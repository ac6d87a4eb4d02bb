/*
 * Turns the members of a C# type into calls on Lua's stack, found by reflection and compiled when
 * first asked for. The constructor settles whose members count (surfaces) and which names exist
 * (names); Find then answers by name, side and direction, and keeps what it learns in found.
 * Constructors, items and counts have their own ways in beside Find. Where several methods share a
 * name, Group makes one call of them. An Invoker returns how many results it pushed, and the stack
 * index of its first argument is fixed when it is compiled.
 */
using System.Collections;
using System.Reflection;

namespace LuaBinding;

/// <summary>What a name stands for in a type.</summary>
/// <param name="Call">Runs the method, or reads or writes the field or property; none for a constant.</param>
/// <param name="Constant">A constant or nested type.</param>
internal sealed record Member(MemberKind Kind, Invoker? Call = null, object? Constant = null);

internal enum MemberKind { Method, Property, Constant }

/// <summary>Finds and compiles the members that scripts may use of one type, each when it is first asked for.</summary>
internal sealed class TypeMembers
{
    private const BindingFlags Instance = BindingFlags.Public | BindingFlags.Instance;
    /// <summary>
    /// FlattenHierarchy adds the public statics of base classes, so a static search needs the type
    /// alone and not its surfaces.
    /// </summary>
    private const BindingFlags Static = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    private readonly LuaExports exports;
    private readonly Type type;

    // The type itself when it is exported, otherwise its nearest exported base and interfaces.
    private readonly Type[] surfaces;

    /// <summary>
    /// Misses are kept as null, so a member that isn't offered is searched for once. Reading and
    /// writing have separate entries, since one may work where the other doesn't. Used under its
    /// own lock.
    /// </summary>
    private readonly Dictionary<(string Name, bool Static, bool Write), Member?> found = [];

    // Anything else is not worth a search: it may be one of very many keys of a map.
    private readonly HashSet<string> names;

    public TypeMembers(LuaExports exports, Type type)
    {
        this.exports = exports;
        this.type = type;
        // Comes before the rest, as Indexers and the list of names both go through the surfaces.
        surfaces = Surfaces();
        HasNamedEntries = Indexers(static property => property.GetMethod)
            .Any(static get => get.GetParameters()[0].ParameterType is var key && (key == typeof(string) || key == typeof(object)));
        // The type joins its surfaces here because statics are looked up on the type itself, even
        // when it has no surface.
        names = [.. surfaces.Append(type).SelectMany(surface => surface.GetMembers(Instance | Static)).Select(member => member.Name)];
    }

    public string Name => type.Name;

    /// <summary>What <c>#</c> reads, when the type is a collection.</summary>
    public Invoker? Count => field ??= !IsSequence ? null : Find(type.IsSZArray ? "Length" : "Count", false, false)?.Call;

    /// <summary>Whether scripts can go through the objects with <c>pairs</c>.</summary>
    public bool IsSequence => typeof(IEnumerable).IsAssignableFrom(type) && surfaces.Length > 0;

    /// <summary>
    /// Asks for the non-generic interface: Dictionary&lt;TKey, TValue&gt; has it, a class with
    /// nothing but IDictionary&lt;TKey, TValue&gt; doesn't.
    /// </summary>
    public bool IsMap => typeof(IDictionary).IsAssignableFrom(type);

    public bool IsStruct => type.IsValueType && !Value.HoldsReferences(type);

    /// <summary>Whether a name that is no member may be an entry's key.</summary>
    public bool HasNamedEntries { get; }

    /// <summary>The operators that the type declares, by their C# names.</summary>
    public IEnumerable<string> Operators => surfaces
        .SelectMany(static surface => surface.GetMethods(Static))
        .Where(static method => method.IsSpecialName && method.Name.StartsWith("op_", StringComparison.Ordinal))
        .Select(static method => method.Name).Distinct();

    /// <summary>
    /// A name outside the known ones is worked out anew at each call and not kept, so a script that
    /// looks up a map's keys doesn't make found grow. For a static name or a write that answer is
    /// null.
    /// </summary>
    public Member? Find(string name, bool isStatic, bool write)
    {
        // AddOrRemove calls Find again with the lock held, which works because a thread may enter
        // a lock that it already has.
        lock (found)
        {
            if (found.TryGetValue((name, isStatic, write), out var member))
                return member;
            if (names.Contains(name))
                return found[(name, isStatic, write)] = write ? FindSetter(name, isStatic) : FindGetter(name, isStatic);
            return isStatic || write ? null : Extension(name) ?? AddOrRemove(name);
        }
    }

    /// <summary>
    /// Null means that scripts can't create the type: it is abstract, an interface, or a class with
    /// no offered constructor. Nothing is cached here, so another call compiles again.
    /// </summary>
    public Invoker? Constructor()
    {
        const int first = 2; // The type's table comes first.
        if (type.IsAbstract || type.IsInterface)
            return null;
        var options = type.GetConstructors(Instance).Where(exports.IsOffered).Cast<MethodBase>().ToArray();
        if (!type.IsValueType)
            return Group(options, first)?.Call;
        // Reflection lists no parameterless constructor for a struct that doesn't declare one, so
        // default(T) joins the options under no arguments. A struct with just S(int, int) can thus
        // be made from none or two.
        var empty = Generic(nameof(PushDefault), type);
        var all = options.Select(option => Overloads.Option.Of(option, MemberCompiler.Call(option, type, first)))
            .Append(new Overloads.Option(empty, [], 0, null)).ToArray();
        return new Overloads(type.Name, first, all).Call;
    }

    /// <summary>Reads the item whose index or key follows the object.</summary>
    public Invoker? ItemGetter => field ??=
        type.IsSZArray ? Generic(nameof(GetArrayItem), type.GetElementType()!)
        : surfaces.Length > 0 && CollectionShape.Arguments(type, typeof(IDictionary<,>)) is { } entry ? Generic(nameof(GetEntry), entry)
        : Group(Indexers(static property => property.GetMethod), 2)?.Call;

    /// <summary>
    /// Dictionaries have no case of their own here, unlike in ItemGetter: a write goes through the
    /// setter of their indexer.
    /// </summary>
    public Invoker? ItemSetter => field ??=
        type.IsSZArray ? Generic(nameof(SetArrayItem), type.GetElementType()!)
        : Group(Indexers(static property => property.SetMethod), 2)?.Call;

    /// <summary>
    /// C# notes the name of a type's indexer in DefaultMemberAttribute, which is how it is told
    /// from other properties. Among indexers with the same key type the deepest declaration stays,
    /// and its getter or setter is taken after that choice: where it lacks the accessor, the key
    /// type drops out.
    /// </summary>
    private MethodBase[] Indexers(Func<PropertyInfo, MethodInfo?> accessor) => [.. surfaces
        .SelectMany(static surface => surface.GetProperties(Instance))
        .Where(property => property.GetIndexParameters().Length == 1 && exports.IsOffered(property)
            && property.Name == property.DeclaringType!.GetCustomAttribute<DefaultMemberAttribute>()?.MemberName)
        .GroupBy(static property => property.GetIndexParameters()[0].ParameterType)
        .Select(same => accessor(same.MaxBy(static property => Depth(property.DeclaringType!))!))
        .OfType<MethodInfo>().Where(static method => method.IsPublic && MemberCompiler.CanCompile(method))];

    /// <summary>
    /// Extensions come last, so they can't take the place of an offered member of the object. A
    /// static name ends with the public nested types instead.
    /// </summary>
    private Member? FindGetter(string name, bool isStatic)
    {
        var methods = Methods(name, isStatic);
        // A static method's arguments start at 1. An object's method has the object at 1 and its
        // arguments from 2.
        if (methods.Length > 0)
            return Group(methods, isStatic ? 1 : 2);

        if (Property(name, isStatic) is { GetMethod: { IsPublic: true } get })
            return new Member(MemberKind.Property, MemberCompiler.Call(get, type, 2));
        if (Field(name, isStatic) is { } field)
        {
            // The value of a const can't change, so it is fetched now and no call is compiled.
            return field.IsLiteral
                ? new Member(MemberKind.Constant, Constant: field.GetValue(null))
                : new Member(MemberKind.Property, MemberCompiler.GetField(field, type));
        }
        if (isStatic)
            return type.GetNestedType(name) is { } nested ? new Member(MemberKind.Constant, Constant: nested) : null;
        return Extension(name);
    }

    /// <summary>Writes find the object and the name before the value.</summary>
    private Member? FindSetter(string name, bool isStatic)
    {
        if (Property(name, isStatic) is { } property && exports.IsWritable(property))
            return new Member(MemberKind.Property, MemberCompiler.Call(property.SetMethod!, type, 3));
        // A readonly or const field can be read but has no setter.
        return Field(name, isStatic) is { IsInitOnly: false, IsLiteral: false } field
            ? new Member(MemberKind.Property, MemberCompiler.SetField(field, type, 3))
            : null;
    }

    /// <summary>
    /// The object is the first parameter of an extension method, so the arguments start at 1 and
    /// include it.
    /// </summary>
    private Member? Extension(string name) => Group(exports.Extensions(name, type), 1);

    /// <summary>
    /// If a base class has M(int) and M(string) and a derived one a new M(int), the groups are
    /// "System.Int32" and "System.String". The first keeps the derived method, whose Depth is
    /// greater, and both go on to Group as overloads.
    /// </summary>
    private MethodBase[] Methods(string name, bool isStatic)
    {
        // Of a delegate nothing but Invoke passes the last filter, which keeps out DynamicInvoke
        // and the like.
        var all = (isStatic ? [type] : surfaces)
            .SelectMany(surface => surface.GetMember(name, MemberTypes.Method, isStatic ? Static : Instance))
            .Cast<MethodInfo>()
            .Where(exports.IsOffered)
            .Where(method => !typeof(Delegate).IsAssignableFrom(type) || name == "Invoke");
        // A method that hides one of the same parameters takes its place.
        return [.. all.GroupBy(method => string.Join(',', method.GetParameters().Select(parameter => parameter.ParameterType.ToString())))
            .Select(same => same.MaxBy(method => Depth(method.DeclaringType!))!)];
    }

    /// <summary>
    /// A property declared again in a derived class wins by Depth. Without a candidate MaxBy gives
    /// null, as PropertyInfo is a class.
    /// </summary>
    private PropertyInfo? Property(string name, bool isStatic) => (isStatic ? [type] : surfaces)
        .SelectMany(surface => surface.GetMember(name, MemberTypes.Property, isStatic ? Static : Instance))
        .Cast<PropertyInfo>()
        .Where(property => property.GetIndexParameters().Length == 0 && exports.IsOffered(property))
        .Where(_ => !typeof(Delegate).IsAssignableFrom(type))
        .MaxBy(property => Depth(property.DeclaringType!));

    /// <summary>
    /// Serves reads and writes alike, so an event with such a private field can be read and
    /// assigned by its name if exports offers the field. An event with hand-written accessors has
    /// no such field and gives null.
    /// </summary>
    private FieldInfo? Field(string name, bool isStatic)
    {
        var places = isStatic ? [type] : surfaces;
        var field = places.Select(place => place.GetField(name, isStatic ? Static : Instance)).FirstOrDefault(field => field != null);
        // An event of C#'s own making keeps its callbacks in a private field of its name.
        if (field == null && places.Select(place => place.GetEvent(name, isStatic ? Static : Instance)).FirstOrDefault(found => found != null) is { } happening)
            field = happening.DeclaringType!.GetField(name, BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static);
        return field != null && exports.IsOffered(field) ? field : null;
    }

    /// <summary><c>add_X</c> and <c>remove_X</c> of a callback held in a plain field or property; events have their own.</summary>
    private Member? AddOrRemove(string name)
    {
        var add = name.StartsWith("add_", StringComparison.Ordinal);
        if (!add && !name.StartsWith("remove_", StringComparison.Ordinal))
            return null;
        // Cut at the first underscore, so add_on_hit asks for on_hit.
        name = name[(name.IndexOf('_') + 1)..];
        var callback = Property(name, false)?.PropertyType ?? Field(name, false)?.FieldType;
        if (callback == null || !typeof(Delegate).IsAssignableFrom(callback))
            return null;
        // The change is a read, a combination and a write, so both directions must exist.
        var (get, set) = (Find(name, false, false), Find(name, false, true));
        if (get?.Call == null || set?.Call == null)
            return null;
        return new Member(MemberKind.Method, (env, state) =>
        {
            // The change is read before settop drops it. The getter then leaves the present
            // callbacks at 2, in the slot of a name, so that the new value is pushed to 3, where
            // FindSetter's calls take it.
            var change = (Delegate?)Value.Of(callback).ReadObject(env, state, 2);
            Lua.lua_settop(state, 1);
            get.Call(env, state);
            var now = (Delegate?)Value.Of(callback).ReadObject(env, state, 2);
            // Delegate.Remove gives null once the last callback is gone.
            now = add ? Delegate.Combine(now, change) : Delegate.Remove(now, change);
            AnyValue.PushAny(env, state, now);
            return set.Call(env, state);
        });
    }

    /// <summary>
    /// The index of the first argument is handed on to the compiled calls. One method is called
    /// directly, without the cost of choosing an overload.
    /// </summary>
    private Member? Group(MethodBase[] methods, int first)
    {
        if (methods.Length == 0)
            return null;
        if (methods.Length == 1)
            return new Member(MemberKind.Method, MemberCompiler.Call(methods[0], type, first));
        var options = methods.Select(method => Overloads.Option.Of(method, MemberCompiler.Call(method, type, first))).ToArray();
        return new Member(MemberKind.Method, new Overloads($"{type.Name}.{methods[0].Name}", first, options).Call);
    }

    /// <summary>
    /// An empty result shuts off the instance members. Types that may stand for themselves come
    /// next, and the rest show through what is exported above them: a hidden Circle with the
    /// exported base Shape and interface IDrawable gives these two.
    /// </summary>
    private Type[] Surfaces()
    {
        // Through these a script would reach every member of everything.
        if (typeof(MemberInfo).IsAssignableFrom(type))
            return [];
        if (exports.IsExported(type) || type.IsSZArray || typeof(Delegate).IsAssignableFrom(type))
            return [type];
        if (typeof(ICollection).IsAssignableFrom(type) && type.IsVisible)
            return [type];
        var nearest = type.BaseType;
        while (nearest != null && !exports.IsExported(nearest))
            nearest = nearest.BaseType;
        // No exported base leaves nearest null, which OfType drops.
        return [.. type.GetInterfaces().Where(exports.IsExported).Prepend(nearest).OfType<Type>()];
    }

    /// <summary>
    /// object has 1 and a class directly below it 2. An interface has no base type and so has 1,
    /// which lets a class's declaration win over that of its interface.
    /// </summary>
    private static int Depth(Type? type)
    {
        var depth = 0;
        for (; type != null; type = type.BaseType)
            depth++;
        return depth;
    }

    private static int PushDefault<T>(LuaEnv env, nint state)
    {
        Value<T>.Put(env, state, default!);
        return 1;
    }

    /// <summary>
    /// The name must be that of a non-public static method of this class with Invoker's signature;
    /// anything else throws here and not at the later call.
    /// </summary>
    private static Invoker Generic(string method, params Type[] arguments) => typeof(TypeMembers)
        .GetMethod(method, BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(arguments).CreateDelegate<Invoker>();

    /// <summary>A key that a map lacks gives nil, as in a table.</summary>
    private static int GetEntry<TKey, T>(LuaEnv env, nint state)
    {
        var found = ((IDictionary<TKey, T>)LuaEnv.Self(env, state)).TryGetValue(Value<TKey>.Get(env, state, 2), out var value);
        if (found)
            Value<T>.Put(env, state, value!);
        return found ? 1 : 0;
    }

    /// <summary>
    /// The index is C#'s own: 0 is the first item, and one outside the array throws instead of
    /// giving nil.
    /// </summary>
    private static int GetArrayItem<T>(LuaEnv env, nint state)
    {
        Value<T>.Put(env, state, ((T[])LuaEnv.Self(env, state))[Value<int>.Get(env, state, 2)]);
        return 1;
    }

    /// <summary>
    /// The value is at 3, after the array and the index, and there is no result.
    /// </summary>
    private static int SetArrayItem<T>(LuaEnv env, nint state)
    {
        ((T[])LuaEnv.Self(env, state))[Value<int>.Get(env, state, 2)] = Value<T>.Get(env, state, 3);
        return 0;
    }
}
