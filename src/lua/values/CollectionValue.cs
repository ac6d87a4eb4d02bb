/*
 * Makes C# arrays, lists and dictionaries out of plain Lua tables. CollectionShape.Of settles the
 * concrete class from the type alone and returns null where it finds none to build; the shape then
 * copies the table at each read, so later changes to the table do not reach the collection.
 * Elements, keys and values go through Value<T>, which lets nested tables become nested
 * collections. Values other than tables take the path of ObjectValue<T>.
 */
using System.Collections;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>Lists, arrays and dictionaries are objects to scripts; a plain table is turned into one where it is wanted.</summary>
internal sealed class CollectionValue<T>(CollectionShape shape) : ObjectValue<T> where T : class
{
    public override T? Read(LuaEnv env, nint state, int index) =>
        lua_type(state, index) == Table ? (T)shape.FromTable(env, state, index) : base.Read(env, state, index);

    public override int Cost(LuaEnv env, nint state, int index) =>
        lua_type(state, index) == Table ? 5 : base.Cost(env, state, index);
}

/// <summary>How a collection of one type is built from a table.</summary>
internal abstract class CollectionShape
{
    public abstract object FromTable(LuaEnv env, nint state, int table);

    /// <summary>
    /// The order matters: a Dictionary&lt;string, int&gt; is also an ICollection of pairs, so the
    /// dictionary test must come before the list test at the end.
    /// </summary>
    public static CollectionShape? Of(Type type)
    {
        if (type.IsSZArray)
            return Make(typeof(ArrayShape<>), type.GetElementType()!);
        if (type == typeof(IDictionary))
            return Of(typeof(Dictionary<object, object>));
        if (type == typeof(IList) || type == typeof(ICollection) || type == typeof(IEnumerable))
            return Of(typeof(List<object>));
        if (Arguments(type, typeof(IDictionary<,>)) is { } entry)
        {
            if (type.IsInterface)
                type = typeof(Dictionary<,>).MakeGenericType(entry);
            return CanMake(type) ? Make(typeof(DictionaryShape<,,>), [type, .. entry]) : null;
        }
        // IReadOnlyList<int> and IEnumerable<int> accept a List<int> and become one. ISet<int>
        // does not, so it stays an interface and ends as null through CanMake.
        if (type.IsInterface && type.IsGenericType && type.GetGenericArguments() is [var element]
            && typeof(List<>).MakeGenericType(element) is var list && type.IsAssignableFrom(list)) type = list;
        return Arguments(type, typeof(ICollection<>)) is { } item && CanMake(type) ? Make(typeof(ListShape<,>), [type, .. item]) : null;
    }

    private static bool CanMake(Type type) => !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) != null;

    /// <summary>
    /// GetInterfaces leaves out the type itself, so an IDictionary&lt;,&gt; asked about directly is
    /// found only through Prepend.
    /// </summary>
    public static Type[]? Arguments(Type type, Type definition) => type.GetInterfaces().Prepend(type)
        .FirstOrDefault(face => face.IsGenericType && face.GetGenericTypeDefinition() == definition)?.GetGenericArguments();

    private static CollectionShape Make(Type definition, params Type[] arguments) =>
        (CollectionShape)Activator.CreateInstance(definition.MakeGenericType(arguments))!;

    private sealed class ArrayShape<T> : CollectionShape
    {
        public override object FromTable(LuaEnv env, nint state, int table)
        {
            var items = new T[lua_rawlen(state, table)];
            for (var i = 0; i < items.Length; i++)
                items[i] = Item<T>(env, state, table, i);
            return items;
        }
    }

    private sealed class ListShape<TList, T> : CollectionShape where TList : ICollection<T>, new()
    {
        public override object FromTable(LuaEnv env, nint state, int table)
        {
            var items = new TList();
            var count = (int)lua_rawlen(state, table);
            for (var i = 0; i < count; i++)
                items.Add(Item<T>(env, state, table, i));
            return items;
        }
    }

    private sealed class DictionaryShape<TMap, TKey, T> : CollectionShape where TMap : IDictionary<TKey, T>, new()
    {
        public override object FromTable(LuaEnv env, nint state, int table)
        {
            var entries = new TMap();
            Reserve(state, 4);
            // The copy puts the table just under the key, so -2 finds it whatever index the caller
            // gave.
            lua_pushvalue(state, table);
            lua_pushnil(state);
            while (lua_next(state, -2) != 0)
            {
                // The indexer lets a later entry replace an earlier one: with string keys, 1 and
                // "1" both read as "1", which Add would refuse.
                entries[Value<TKey>.Get(env, state, -2)] = Value<T>.Get(env, state, -1);
                // Only the value goes, since lua_next needs the key to find the following entry;
                // at the end it takes the key away itself.
                Pop(state, 1);
            }
            Pop(state, 1);
            return entries;
        }
    }

    private static T Item<T>(LuaEnv env, nint state, int table, int position)
    {
        Reserve(state, 4);
        // Position 0 is Lua's index 1. A hole arrives as nil, which gives null for a string and
        // throws for an int.
        lua_rawgeti(state, table, position + 1);
        var item = Value<T>.Get(env, state, -1);
        Pop(state, 1);
        return item;
    }
}
