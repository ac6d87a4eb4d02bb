/*
 * Carries class instances, values typed as object, and C# types. ObjectValue<T> hands objects to
 * the environment and gets the same ones back by their Lua value; for broad types such as
 * interfaces it turns to AnyValue, since a number or text may be meant. AnyValue chooses by the
 * runtime type when pushing and by the Lua type when reading, and passes the less common cases to
 * the converter that Value.Of finds. TypeValue gives exported types a form of their own and treats
 * the rest as plain objects.
 */
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>Objects of a class or interface: the same object is the same Lua value while that lives.</summary>
internal class ObjectValue<T> : Value<T?> where T : class
{
    // A boxed number or a text may hide behind these.
    private static readonly bool isBroad = typeof(T).IsInterface || typeof(T) == typeof(ValueType) || typeof(T) == typeof(Enum)
        || typeof(T) == typeof(Delegate) || typeof(T) == typeof(MulticastDelegate);

    /// <summary>
    /// Larger than the depth of ordinary class chains, yet below the 60 of AnyValue, so an
    /// interface parameter still beats one of type object.
    /// </summary>
    private const int BeyondClasses = 30;

    /// <summary>
    /// Distances already walked, by runtime type. One converter serves all environments, so access
    /// goes through the lock.
    /// </summary>
    private readonly Dictionary<Type, int> distances = [];

    public override void Push(LuaEnv env, nint state, T? value)
    {
        if (value == null)
            lua_pushnil(state);
        else if (isBroad)
            AnyValue.PushAny(env, state, value);
        else
            env.PushObject(state, value);
    }

    public override T? Read(LuaEnv env, nint state, int index)
    {
        if (env.ObjectAt(state, index) is T value)
            return value;
        if (lua_type(state, index) is Nil or None)
            return null;
        // A text given for IComparable arrives here as a string. The number 5 arrives as a long,
        // so IComparable<int> still refuses it.
        if (isBroad && AnyValue.ReadAny(env, state, index) is T other)
            return other;
        throw env.ObjectAt(state, index) is { } wrong
            ? new InvalidCastException($"{typeof(T).Name} expected, got {wrong.GetType().Name}")
            : Mismatch(state, index, typeof(T).Name);
    }

    public override int Cost(LuaEnv env, nint state, int index)
    {
        if (env.ObjectAt(state, index) is T value)
            return Distance(value.GetType());
        return lua_type(state, index) is Nil or None ? 1 : Impossible;
    }

    /// <summary>The nearest base class wins, as in C#; an interface comes after every class.</summary>
    private int Distance(Type type)
    {
        lock (distances)
        {
            if (distances.TryGetValue(type, out var known))
                return known;
            var steps = 0;
            // For T = A and a class C derived from B, derived from A, the walk takes two steps and
            // the cost is 2; an A itself costs 0.
            for (var at = type; at != typeof(T); at = at.BaseType)
            {
                // The walk went past object without meeting T, as it does when T is an interface.
                if (at == null)
                    return distances[type] = BeyondClasses;
                steps++;
            }
            return distances[type] = steps;
        }
    }
}

/// <summary>Parameters and list elements of type object: each Lua value as its natural C# value.</summary>
internal sealed unsafe class AnyValue : Value<object?>
{
    public override void Push(LuaEnv env, nint state, object? value) => PushAny(env, state, value);

    public override object? Read(LuaEnv env, nint state, int index) => ReadAny(env, state, index);

    /// <summary>
    /// Anything can be read as object, so the cost is flat and high enough to lose to closer fits.
    /// </summary>
    public override int Cost(LuaEnv env, nint state, int index) => 60;

    public static void PushAny(LuaEnv env, nint state, object? value)
    {
        switch (value)
        {
            case null: lua_pushnil(state); break;
            case string text: TextValue.PushText(state, text); break;
            case int number: lua_pushinteger(state, number); break;
            case long number: lua_pushinteger(state, number); break;
            case double number: lua_pushnumber(state, number); break;
            case float number: lua_pushnumber(state, number); break;
            case bool flag: lua_pushboolean(state, flag ? 1 : 0); break;
            // Value<Type> is named outright because the runtime type of a Type object is a class
            // derived from it, for which Of would find another converter.
            case Type type: Value<Type>.Put(env, state, type); break;
            // The converter of the runtime type decides: a boxed byte or enum goes out as a
            // number, and a byte[] as a string.
            case ValueType or Delegate or byte[] or LuaReference: Of(value.GetType()).PushObject(env, state, value); break;
            default: env.PushObject(state, value); break;
        }
    }

    public static object? ReadAny(LuaEnv env, nint state, int index)
    {
        switch (lua_type(state, index))
        {
            case Nil or None: return null;
            case Lua.Boolean: return lua_toboolean(state, index) != 0;
            // Without the cast to object, the conditional would widen the integer to double, and 5
            // would come back as a double.
            case Number: return lua_isinteger(state, index) != 0 ? (object)lua_tointegerx(state, index, null) : lua_tonumberx(state, index, null);
            case Lua.String: return Value<string>.Get(env, state, index);
            case Table: return new LuaTable(env, state, index);
            case Function: return new LuaFunction(env, state, index);
            // Userdata may belong to another library, so the mark must match before Id can be used
            // as a type number.
            case Userdata when Header.At(state, index) is var header && header != null && header->Mark == Header.Struct:
                return Of(TypeId.TypeOf(header->Id)).ReadObject(env, state, index);
            default: return env.ObjectAt(state, index) ?? new LuaReference(env, state, index);
        }
    }
}

/// <summary>A type is its own table of static members.</summary>
internal sealed class TypeValue : Value<Type?>
{
    public override void Push(LuaEnv env, nint state, Type? value)
    {
        if (value == null)
            lua_pushnil(state);
        else if (env.Exports.IsExported(value))
            env.PushType(state, value);
        else
            env.PushObject(state, value);
    }

    /// <summary>
    /// Both forms that Push produces are accepted: the type's own table and a plain object that is
    /// a Type.
    /// </summary>
    public override Type? Read(LuaEnv env, nint state, int index) =>
        env.TypeAt(state, index) ?? env.ObjectAt(state, index) as Type
        ?? (lua_type(state, index) is Nil or None ? null : throw Mismatch(state, index, "a type"));

    public override int Cost(LuaEnv env, nint state, int index) =>
        env.TypeAt(state, index) != null || env.ObjectAt(state, index) is Type ? 0 : lua_type(state, index) is Nil or None ? 1 : Impossible;
}
