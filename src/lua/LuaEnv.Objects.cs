/*
 * Hands C# objects and types to Lua and routes what scripts do with them back to C# members. An
 * object becomes a userdata with a mark and a number into the object table, a type becomes a
 * table; their metatables are built on first use and lead to Read and Write with the number of a
 * Scope. The first use of a member looks it up and remembers it by the address of its name's
 * string. In the other direction, registry references keep Lua values alive for C#, and finalizers
 * return them through a queue that Tick empties.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>C# objects and types in Lua, and Lua values held by C#.</summary>
public sealed unsafe partial class LuaEnv
{
    /// <summary>
    /// Operators that are not listed here are passed over by MakeClass. Greater-than needs no
    /// entry, since Lua turns a &gt; b into b &lt; a.
    /// </summary>
    private static readonly Dictionary<string, string> operators = new()
    {
        ["op_Addition"] = "__add",
        ["op_Subtraction"] = "__sub",
        ["op_Multiply"] = "__mul",
        ["op_Division"] = "__div",
        ["op_Modulus"] = "__mod",
        ["op_UnaryNegation"] = "__unm",
        ["op_LessThan"] = "__lt",
        ["op_LessThanOrEqual"] = "__le",
    };

    private ObjectTable objects = new();

    // The metatables of objects by type id, as references.
    private int[] classes = new int[256];

    /// <summary>
    /// The closures behind __index and __newindex carry a position in this list, so entries must
    /// keep their places as long as Lua can call them.
    /// </summary>
    private readonly List<Scope> scopes = [];
    private readonly Dictionary<Type, int> types = [];
    /// <summary>
    /// Keyed by the table's address in Lua. The reference kept in the types dictionary holds the
    /// table in the registry, so no other value can take over that address.
    /// </summary>
    private readonly Dictionary<nint, Type> typesByTable = [];

    // The function behind each Lua-made callback, by its address in Lua.
    private readonly Dictionary<nint, WeakReference<LuaFunction>> callbacks = [];

    // Filled by finalizers.
    private readonly ConcurrentQueue<int> dropped = [];

    /// <summary>
    /// Reference to a table with weak values, from an object's number to its userdata. It lets
    /// PushObject find the existing value without keeping it from being collected.
    /// </summary>
    private int objectValues;

    /// <summary>How many C# objects Lua holds.</summary>
    public int HeldObjects => objects.Count;

    internal TextCache Texts { get; } = new();

    /// <summary>
    /// Leaves exactly one value on the stack. An object that Lua still holds comes back as the same
    /// userdata, so scripts can compare it and use it as a table key.
    /// </summary>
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
            // The object has a number but no value: Lua clears a weak entry before it runs the
            // value's __gc, so Forget may still be due. The nil and the weak table go, and a new
            // value is made.
            Pop(state, 2);
        }
        number = objects.Add(value);
        var header = (Header*)lua_newuserdatauv(state, (nuint)sizeof(Header), 0);
        // The header is filled before the metatable is set, because from then on Forget may read
        // it.
        header->Mark = Header.Object;
        header->Id = number;
        SetMetatable(state, TypeId.Of(value.GetType()));
        lua_rawgeti(state, Registry, objectValues);
        lua_pushvalue(state, -2);
        lua_rawseti(state, -2, number);
        Pop(state, 1);
    }

    /// <summary>
    /// Null for a value without an object header, and for one whose mark Forget has cleared.
    /// </summary>
    internal object? ObjectAt(nint state, int index)
    {
        var header = Header.At(state, index);
        return header == null || header->Mark != Header.Object ? null : objects[header->Id];
    }

    /// <summary>The object whose member is used.</summary>
    internal static object Self(LuaEnv env, nint state)
    {
        var value = env.ObjectAt(state, 1) ?? throw NoSelf(null);
        // The exports can declare an object missing; their exception is then thrown before the
        // member touches it.
        if (env.Exports.Missing?.Invoke(value) is { } error)
            throw error;
        return value;
    }

    internal static Exception NoSelf(Type? type) =>
        new InvalidCastException($"a member was used without its {type?.Name ?? "object"}: methods are called with ':'");

    /// <summary>
    /// Works on the value on top of the stack. A 0 in classes means that the metatable isn't built
    /// yet; MakeClass builds it on the main state and leaves nothing behind there, even when the
    /// value itself sits on a coroutine's stack.
    /// </summary>
    internal void SetMetatable(nint state, int type)
    {
        if (type >= classes.Length || classes[type] == 0)
            MakeClass(type);
        lua_rawgeti(state, Registry, classes[type]);
        lua_setmetatable(state, -2);
    }

    internal void PushType(nint state, Type type)
    {
        if (!types.TryGetValue(type, out var reference))
            types[type] = reference = MakeTypeTable(type);
        lua_rawgeti(state, Registry, reference);
    }

    internal Type? TypeAt(nint state, int index) =>
        lua_type(state, index) == Table && typesByTable.TryGetValue(lua_topointer(state, index), out var type) ? type : null;

    /// <summary>
    /// Gives the same LuaFunction for the same Lua function as long as C# still holds it; after
    /// that a new one takes over the entry.
    /// </summary>
    internal LuaFunction CallbackAt(nint state, int index)
    {
        // This reference points into the dictionary, so nothing may be added to or removed from
        // callbacks until it has been written.
        ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(callbacks, lua_topointer(state, index), out _);
        if (known == null || !known.TryGetTarget(out var function))
            known = new(function = new LuaFunction(this, state, index));
        return function;
    }

    /// <summary>
    /// Frees the reference at once, so it belongs on the environment's own thread. Once the
    /// environment has ended it does nothing.
    /// </summary>
    internal void Release(int reference)
    {
        if (State != 0 && reference != 0)
            luaL_unref(State, Registry, reference);
    }

    /// <summary>
    /// For finalizers, which run on another thread and must not touch the Lua state: the reference
    /// only joins the queue until Tick takes it out.
    /// </summary>
    internal void ReleaseLater(int reference)
    {
        if (State != 0 && reference != 0)
            dropped.Enqueue(reference);
    }

    private void ReleaseDropped(int reference)
    {
        // The entry goes before the reference does, since Lua may give a collected function's
        // address to another one. It stays if its target is alive: CallbackAt may have made a new
        // wrapper for the same function in the meantime.
        if (lua_rawgeti(State, Registry, reference) == Function
            && lua_topointer(State, -1) is var function
            && callbacks.TryGetValue(function, out var known) && !known.TryGetTarget(out _))
        {
            callbacks.Remove(function);
        }
        Pop(State, 1);
        Release(reference);
    }

    /// <summary>
    /// Has to run after the prelude, whose listPairs goes into the metatables of lists.
    /// </summary>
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
            if (!type.IsGenericTypeDefinition && !(type.DeclaringType is { } outer && Exports.IsExported(outer)))
                Register(NameOf(type), type);
        }
        // A type listed above can get a further name here; both lead to one table, since PushType
        // makes it only once.
        foreach (var (name, type) in Exports.Names)
            Register(name, type);
    }

    /// <summary>
    /// For "A.B.C" it walks from the globals through A and B, making what is absent, and sets C in
    /// B. Each step leaves its table on the stack until the end.
    /// </summary>
    private void Register(string path, Type type)
    {
        var top = lua_gettop(State);
        lua_rawgeti(State, Registry, GlobalsKey);
        var names = path.Split('.');
        foreach (var name in names[..^1])
        {
            Value<string>.Put(this, State, name);
            if (lua_rawget(State, -2) == Table)
                continue;
            // Whatever stood under this name was no table and is replaced. The copy is consumed by
            // the assignment, so the new table stays on top as the parent of the next name.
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

    /// <summary>
    /// Dictionary&lt;string, int&gt; becomes "System.Collections.Generic.Dictionary_String_Int32",
    /// a name that Lua can write as plain fields; a nested "Outer+Inner" becomes "Outer.Inner".
    /// </summary>
    private static string NameOf(Type type)
    {
        var name = type.IsGenericType ? type.GetGenericTypeDefinition().FullName! : type.FullName!;
        return type.IsGenericType
            ? $"{name[..name.IndexOf('`')]}_{string.Join('_', type.GetGenericArguments().Select(argument => argument.Name))}"
            : name.Replace('+', '.');
    }

    /// <summary>
    /// Builds the metatable that the values of one type share. It must be complete before it is set
    /// on a value, because Lua finalizes only those whose metatable had __gc at that moment.
    /// </summary>
    private void MakeClass(int id)
    {
        // Grows to twice the id, not twice the length: id 300 with 256 slots gives 600.
        if (id >= classes.Length)
            Array.Resize(ref classes, id * 2);
        var members = Exports.MembersOf(TypeId.TypeOf(id));
        Reserve(State, 10);
        lua_createtable(State, 0, 12);
        SetMetaNames(members, isStatic: false);
        SetMeta("__tostring", TextOf);
        if (members.Count is { } count)
            SetMeta("__len", count);
        if (members.Find("Invoke", false, false) is { Call: { } invoke })
            SetMeta("__call", invoke);
        if (members.IsStruct)
        {
            // Structs are compared by content; for the rest Lua's own comparison of identity
            // applies.
            SetMeta("__eq", AreEqual);
        }
        else
        {
            Value<string>.Put(this, State, "__gc");
            // Pushed directly instead of through PushFunction: Dispose empties the functions list
            // before lua_close runs the last finalizers, and this one must still work then.
            lua_pushcclosure(State, (delegate* unmanaged[Cdecl]<nint, int>)&Forget, 0);
            lua_rawset(State, -3);
        }
        // Maps, and sequences without an item getter, are walked by a C# enumerator; other
        // sequences get the prelude's function.
        if (members.IsSequence && (members.IsMap || members.ItemGetter == null))
        {
            SetMeta("__pairs", Entries);
        }
        else if (members.IsSequence)
        {
            Value<string>.Put(this, State, "__pairs");
            lua_rawgeti(State, Registry, listPairs);
            lua_rawset(State, -3);
        }
        foreach (var name in members.Operators)
        {
            if (!operators.TryGetValue(name, out var key))
                continue;
            // Declared inside the loop, so each operator's closure keeps its own member, looked up
            // when it is first applied.
            Invoker? apply = null;
            SetMeta(key, (env, state) => (apply ??= members.Find(name, true, false)!.Call!)(env, state));
        }
        classes[id] = luaL_ref(State, Registry);
    }

    /// <summary>The table of a type: static members, constants and nested types; calling it constructs.</summary>
    private int MakeTypeTable(Type type)
    {
        var members = Exports.MembersOf(type);
        Reserve(State, 10);
        lua_createtable(State, 0, 4);
        typesByTable[lua_topointer(State, -1)] = type;
        lua_createtable(State, 0, 5);
        SetMetaNames(members, isStatic: true);
        // Looked up at the first call, so a type without a constructor can still be registered and
        // used for its static members. Lua passes the type's table as the first argument, ahead of
        // the script's own.
        Invoker? construct = null;
        SetMeta("__call", (env, state) => (construct ??= members.Constructor()
            ?? throw new InvalidOperationException($"{members.Name} can't be constructed"))(env, state));
        lua_setmetatable(State, -2);
        return luaL_ref(State, Registry);
    }

    /// <summary>
    /// Expects the metatable on top of the stack. With __metatable set, getmetatable gives a script
    /// the name instead of the table, and setmetatable refuses to replace it.
    /// </summary>
    private void SetMetaNames(TypeMembers members, bool isStatic)
    {
        foreach (var name in new[] { "__name", "__metatable" })
        {
            Value<string>.Put(this, State, name);
            Value<string>.Put(this, State, members.Name);
            lua_rawset(State, -3);
        }
        SetAccess("__index", &Read);
        SetAccess("__newindex", &Write);
        scopes.Add(new Scope(members, isStatic));

        void SetAccess(string name, delegate* unmanaged[Cdecl]<nint, int> access)
        {
            Value<string>.Put(this, State, name);
            // The count before the scope is added is the position it will get: with 4 scopes both
            // closures carry 4. So the Add must follow both calls, with no other scope added in
            // between.
            lua_pushinteger(State, scopes.Count);
            lua_pushcclosure(State, access, 1);
            lua_rawset(State, -3);
        }
    }

    private void SetMeta(string name, Invoker invoker)
    {
        Value<string>.Put(this, State, name);
        PushFunction(State, invoker);
        lua_rawset(State, -3);
    }

    /// <summary>Lua has collected an object value.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Forget(nint state)
    {
        var header = Header.At(state, 1);
        var env = Of(state);
        // While lua_close runs, State is already 0 and the object table is about to be replaced as
        // a whole, so there is nothing to take out.
        if (env.State == 0 || header == null || header->Mark != Header.Object)
            return 0;
        env.objects.Remove(header->Id);
        // Another finalizer may still reach this value; without its mark ObjectAt gives null
        // instead of whatever holds the number by then.
        header->Mark = 0;
        return 0;
    }

    /// <summary>Lua reads a name, or an index, of an object or type.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Read(nint state)
    {
        var env = Of(state);
        try
        {
            return ReadMember(env, state);
        }
        catch (Exception error)
        {
            return env.Fail(state, error);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Write(nint state)
    {
        var env = Of(state);
        try
        {
            return WriteMember(env, state);
        }
        catch (Exception error)
        {
            return env.Fail(state, error);
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int ReadMember(LuaEnv env, nint state)
    {
        var scope = CollectionsMarshal.AsSpan(env.scopes)[(int)lua_tointegerx(state, Upvalue(1), null)];
        // Lua keeps one copy of each short string, so equal names have equal addresses and no text
        // is compared. A number has no address and is never found here, so it goes on to
        // ReadFirst.
        ref readonly var known = ref scope.Readers.Find(lua_topointer(state, 2));
        if (known.Call != null)
            return known.Call(env, state);
        if (known.Function == 0)
            return env.ReadFirst(state, scope);
        lua_rawgeti(state, Registry, known.Function);
        return 1;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int WriteMember(LuaEnv env, nint state)
    {
        var scope = CollectionsMarshal.AsSpan(env.scopes)[(int)lua_tointegerx(state, Upvalue(1), null)];
        ref readonly var known = ref scope.Writers.Find(lua_topointer(state, 2));
        return known.Call != null ? known.Call(env, state) : env.WriteFirst(state, scope);
    }

    /// <summary>
    /// Finds the member by name and remembers how to read it, by kind: a property keeps its call,
    /// since its value can change, while a method or constant is kept as a finished Lua value.
    /// </summary>
    private int ReadFirst(nint state, Scope scope)
    {
        var member = lua_type(state, 2) == Lua.String ? scope.Members.Find(Value<string>.Get(this, state, 2), scope.IsStatic, write: false) : null;
        switch (member)
        {
            case null:
                // Numbers and other keys that are no strings go to the item getter, and strings
                // only if the type has named entries. Otherwise no result is returned, which a
                // script sees as nil. Nothing is remembered, as the key differs from use to use.
                var mayBeKey = !scope.IsStatic && (scope.Members.HasNamedEntries || lua_type(state, 2) != Lua.String);
                return mayBeKey && scope.Members.ItemGetter is { } item ? item(this, state) : 0;
            case { Kind: MemberKind.Property }:
                scope.Readers.Add(new(HoldName(state), member.Call, 0));
                return member.Call!(this, state);
            case { Kind: MemberKind.Method }:
                PushFunction(state, member.Call!);
                break;
            default:
                AnyValue.PushAny(this, state, member.Constant);
                break;
        }
        // Lua asks __index only for names absent from the table, so this ends the calls into C#
        // for the name. Properties have returned above; stored here, their value would freeze.
        if (scope.IsStatic && lua_type(state, 1) == Table)
        {
            // Next time Lua finds it in the type's table without asking.
            lua_pushvalue(state, 2);
            lua_pushvalue(state, -2);
            lua_rawset(state, 1);
        }
        else
        {
            // luaL_ref takes this copy for the registry, and the one below it remains as the
            // result.
            lua_pushvalue(state, -1);
            scope.Readers.Add(new(HoldName(state), null, luaL_ref(state, Registry)));
        }
        return 1;
    }

    /// <summary>
    /// A member of that name comes before the item setter. Unlike a read, which gives nil for an
    /// unknown name, a write that finds neither throws.
    /// </summary>
    private int WriteFirst(nint state, Scope scope)
    {
        var name = lua_type(state, 2) == Lua.String ? Value<string>.Get(this, state, 2) : null;
        if (name != null && scope.Members.Find(name, scope.IsStatic, write: true) is { Call: { } write })
        {
            scope.Writers.Add(new(HoldName(state), write, 0));
            return write(this, state);
        }
        if (!scope.IsStatic && (name == null || scope.Members.HasNamedEntries) && scope.Members.ItemSetter is { } item)
            return item(this, state);
        throw new MissingMemberException($"{scope.Members.Name} has no member '{name}' to write");
    }

    /// <summary>Keeps the name's string, so that its address stays its own.</summary>
    private static nint HoldName(nint state)
    {
        lua_pushvalue(state, 2);
        _ = luaL_ref(state, Registry);
        return lua_topointer(state, 2);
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

    /// <summary>
    /// Gives Lua's for loop its step function and, as the value passed to each step, a fresh
    /// enumerator, so loops within one another don't disturb each other.
    /// </summary>
    private static int Entries(LuaEnv env, nint state)
    {
        lua_rawgeti(state, Registry, env.nextEntry);
        env.PushObject(state, ((IEnumerable)Self(env, state)).GetEnumerator());
        return 2;
    }

    /// <summary>Key and value of a dictionary's next entry; of a set or queue the element is both.</summary>
    private static int NextEntry(LuaEnv env, nint state)
    {
        var entries = (IEnumerator)Self(env, state);
        // No results mean a nil key, at which Lua ends the loop.
        if (!entries.MoveNext())
            return 0;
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
