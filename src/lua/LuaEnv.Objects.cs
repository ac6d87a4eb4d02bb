using System.Collections;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>C# objects and types in Lua, and Lua values held by C#.</summary>
public sealed unsafe partial class LuaEnv
{
    private ObjectTable objects = new();

    // Lua references by type id: the metatables of objects.
    private int[] classes = new int[256];

    private readonly Dictionary<Type, int> types = [];

    private readonly Dictionary<nint, Type> typesByTable = [];

    // The function behind each Lua-made callback, by its address in Lua.
    private readonly Dictionary<nint, WeakReference<LuaFunction>> callbacks = [];

    // Filled by finalizers.
    private readonly ConcurrentQueue<int> dropped = [];

    private int objectValues;

    /// <summary>How many C# objects Lua holds.</summary>
    public int HeldObjects => objects.Count;

    internal TextCache Texts { get; } = new();

    internal void PushObject(nint state, object value)
    {
        if (objects.TryGetNumber(value, out var number))
        {
            lua_rawgeti(state, Registry, objectValues);
            if (lua_rawgeti(state, -1, number) == Userdata)
            {
                Remove(state, -2);
                return;
            }
            Pop(state, 2);
        }
        number = objects.Add(value);
        var header = (Header*)lua_newuserdatauv(state, (nuint)sizeof(Header), 0);
        header->Mark = Header.Object;
        header->Id = number;
        SetMetatable(state, TypeId.Of(value.GetType()));
        lua_rawgeti(state, Registry, objectValues);
        lua_pushvalue(state, -2);
        lua_rawseti(state, -2, number);
        Pop(state, 1);
    }

    internal object? ObjectAt(nint state, int index)
    {
        var header = Header.At(state, index);
        return header == null || header->Mark != Header.Object ? null : objects[header->Id];
    }

    /// <summary>The object whose member is used.</summary>
    internal static object Self(LuaEnv env, nint state)
    {
        var value = env.ObjectAt(state, 1) ?? throw NoSelf(null);
        if (env.Exports.Missing?.Invoke(value) is { } error) throw error;
        return value;
    }

    internal static Exception NoSelf(Type? type) =>
        new InvalidCastException($"a member was used without its {type?.Name ?? "object"}: methods are called with ':'");

    internal void SetMetatable(nint state, int type)
    {
        if (type >= classes.Length || classes[type] == 0) MakeClass(type);
        lua_rawgeti(state, Registry, classes[type]);
        lua_setmetatable(state, -2);
    }

    internal void PushType(nint state, Type type)
    {
        if (!types.TryGetValue(type, out var reference))
        {
            var top = lua_gettop(State);
            Begin(newType);
            lua_pushinteger(State, TypeId.Of(type));
            Value<string>.Put(this, State, NameOf(type));
            Run(top, 2, 1);
            typesByTable[lua_topointer(State, -1)] = type;
            types[type] = reference = luaL_ref(State, Registry);
            lua_settop(State, top);
        }
        lua_rawgeti(state, Registry, reference);
    }

    internal Type? TypeAt(nint state, int index) =>
        lua_type(state, index) == Table && typesByTable.TryGetValue(lua_topointer(state, index), out var type) ? type : null;

    internal LuaFunction CallbackAt(nint state, int index)
    {
        ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(callbacks, lua_topointer(state, index), out _);
        if (known == null || !known.TryGetTarget(out var function)) known = new(function = new LuaFunction(this, state, index));
        return function;
    }

    internal void Release(int reference)
    {
        if (State != 0 && reference != 0) luaL_unref(State, Registry, reference);
    }

    internal void ReleaseLater(int reference)
    {
        if (State != 0 && reference != 0) dropped.Enqueue(reference);
    }

    private void ReleaseDropped(int reference)
    {
        if (lua_rawgeti(State, Registry, reference) == Function
            && lua_topointer(State, -1) is var function
            && callbacks.TryGetValue(function, out var known) && !known.TryGetTarget(out _))
        {
            callbacks.Remove(function);
        }
        Pop(State, 1);
        Release(reference);
    }

    private void RegisterTypes()
    {
        lua_createtable(State, 0, 0);
        lua_createtable(State, 0, 1);
        Value<string>.Put(this, State, "__mode");
        Value<string>.Put(this, State, "v");
        lua_rawset(State, -3);
        lua_setmetatable(State, -2);
        objectValues = luaL_ref(State, Registry);

        foreach (var type in Exports.Types)
        {
            // A nested type is a field of the one around it.
            if (!type.IsGenericTypeDefinition && !(type.DeclaringType is { } outer && Exports.IsExported(outer))) Register(NameOf(type), type);
        }
        foreach (var (name, type) in Exports.Names) Register(name, type);
    }

    private void Register(string path, Type type)
    {
        var top = lua_gettop(State);
        lua_rawgeti(State, Registry, GlobalsKey);
        var names = path.Split('.');
        foreach (var name in names[..^1])
        {
            Value<string>.Put(this, State, name);
            if (lua_rawget(State, -2) == Table) continue;
            Pop(State, 1);
            lua_createtable(State, 0, 0);
            Value<string>.Put(this, State, name);
            lua_pushvalue(State, -2);
            lua_rawset(State, -4);
        }
        Value<string>.Put(this, State, names[^1]);
        PushType(State, type);
        lua_rawset(State, -3);
        lua_settop(State, top);
    }

    private static string NameOf(Type type)
    {
        var name = type.IsGenericType ? type.GetGenericTypeDefinition().FullName! : type.FullName!;
        return type.IsGenericType
            ? $"{name[..name.IndexOf('`')]}_{string.Join('_', type.GetGenericArguments().Select(argument => argument.Name))}"
            : name.Replace('+', '.');
    }

    private void MakeClass(int id)
    {
        if (id >= classes.Length) Array.Resize(ref classes, id * 2);
        var type = TypeId.TypeOf(id);
        var members = Exports.MembersOf(type);
        var top = lua_gettop(State);
        var operators = members.Operators.ToArray();
        Begin(newClass);
        lua_checkstack(State, operators.Length + 20);
        lua_pushinteger(State, id);
        Value<string>.Put(this, State, members.Name);
        Value<string?>.Put(this, State, members.CountName);
        Value<bool>.Put(this, State, members.IsMap);
        Value<bool>.Put(this, State, members.IsCollection);
        Value<bool>.Put(this, State, members.IsStruct);
        if (members.IsStruct) lua_pushnil(State);
        else lua_pushcclosure(State, (delegate* unmanaged[Cdecl]<nint, int>)&Forget, 0);
        foreach (var name in operators) Value<string>.Put(this, State, name);
        Run(top, 7 + operators.Length, 1);
        classes[id] = luaL_ref(State, Registry);
        lua_settop(State, top);
    }

    /// <summary>Lua has collected an object value.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Forget(nint state)
    {
        var header = Header.At(state, 1);
        var env = Of(state);
        if (env.State == 0 || header == null || header->Mark != Header.Object) return 0;
        env.objects.Remove(header->Id);
        header->Mark = 0;
        return 0;
    }

    private TypeMembers MembersAt(nint state) => Exports.MembersOf(TypeId.TypeOf((int)lua_tointegerx(state, 1, null)));

    private int PushMember(nint state, Member member)
    {
        lua_pushinteger(state, (int)member.Kind);
        if (member.Call != null) PushFunction(state, member.Call);
        else AnyValue.PushAny(this, state, member.Constant);
        lua_pushinteger(state, member.Arity);
        return 3;
    }

    private static int Find(LuaEnv env, nint state) => env.PushMember(
        state, env.MembersAt(state).Find(Value<string>.Get(env, state, 2), lua_toboolean(state, 3) != 0, write: false));

    private static int FindSetter(LuaEnv env, nint state)
    {
        var member = env.MembersAt(state).Find(Value<string>.Get(env, state, 2), lua_toboolean(state, 3) != 0, write: true);
        if (member.Call == null) return 0;
        env.PushFunction(state, member.Call);
        return 1;
    }

    private static int FindItem(LuaEnv env, nint state)
    {
        var members = env.MembersAt(state);
        foreach (var item in new[] { members.ItemGetter(), members.ItemSetter() })
        {
            if (item.Call != null) env.PushWrapped(state, item.Call, item.Arity);
            else lua_pushnil(state);
        }
        return 2;
    }

    private static int FindOperator(LuaEnv env, nint state)
    {
        var member = env.MembersAt(state).Find(Value<string>.Get(env, state, 2), isStatic: true, write: false);
        env.PushWrapped(state, member.Call!, member.Arity);
        return 1;
    }

    private static int TextOf(LuaEnv env, nint state)
    {
        Value<string?>.Put(env, state, AnyValue.ReadAny(env, state, 1)?.ToString());
        return 1;
    }

    private static int AreEqual(LuaEnv env, nint state)
    {
        lua_pushboolean(state, Equals(AnyValue.ReadAny(env, state, 1), AnyValue.ReadAny(env, state, 2)) ? 1 : 0);
        return 1;
    }

    private static int Entries(LuaEnv env, nint state)
    {
        env.PushObject(state, ((IEnumerable)Self(env, state)).GetEnumerator());
        return 1;
    }

    /// <summary>Key and value of a dictionary's next entry; of a set or queue the element is both.</summary>
    private static int NextEntry(LuaEnv env, nint state)
    {
        var entries = (IEnumerator)Self(env, state);
        if (!entries.MoveNext())
        {
            lua_pushnil(state);
            return 1;
        }
        if (entries is IDictionaryEnumerator { Entry: var entry })
        {
            AnyValue.PushAny(env, state, entry.Key);
            AnyValue.PushAny(env, state, entry.Value);
        }
        else
        {
            AnyValue.PushAny(env, state, entries.Current);
            lua_pushvalue(state, -1);
        }
        return 2;
    }
}
