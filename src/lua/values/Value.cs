/*
 * Chooses one converter for each C# type and gives access to it. Value<T>.Kind calls Create when
 * first needed and keeps the result; code that knows T uses Put and Get, while code with only a
 * Type goes through Of to the same instance and uses PushObject and ReadObject. Cost rates a Lua
 * value without converting it for the caller, and Read throws where the value does not fit.
 * Converters are shared by all environments, so any state they keep needs its own lock.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>How values of one C# type cross the border, without the type being known at compile time.</summary>
internal abstract class Value
{
    /// <summary>The price of reading the Lua value as this type: 0 fits exactly, <see cref="Impossible"/> not at all.</summary>
    public abstract int Cost(LuaEnv env, nint state, int index);

    /// <summary>
    /// Being negative, it would win a plain search for the lowest cost and must be tested for
    /// before comparing or adding.
    /// </summary>
    public const int Impossible = -1;

    public abstract void PushObject(LuaEnv env, nint state, object value);

    public abstract object? ReadObject(LuaEnv env, nint state, int index);

    private static readonly ConditionalWeakTable<Type, Value> known = [];

    /// <summary>
    /// The int in nameof only supplies the name "Kind". Should two threads run the lookup at once,
    /// both get the same instance from the static field.
    /// </summary>
    public static Value Of(Type type) => known.GetValue(type, static type =>
        (Value)typeof(Value<>).MakeGenericType(type).GetField(nameof(Value<int>.Kind))!.GetValue(null)!);

    /// <summary>Whether values of the type can cross at all: references, pointers and spans can't.</summary>
    public static bool CanCross(Type type) =>
        !type.IsByRef && !type.IsPointer && !type.IsFunctionPointer && !type.IsByRefLike && !type.ContainsGenericParameters;

    /// <summary>
    /// The tests run from special to general. A byte[] would otherwise become an array shape, and
    /// an IEnumerator an ordinary object.
    /// </summary>
    internal static object Create(Type type)
    {
        if (type == typeof(string))
            return new TextValue();
        if (type == typeof(bool))
            return new BooleanValue();
        if (type == typeof(float))
            return new FloatValue();
        if (type == typeof(double))
            return new DoubleValue();
        if (type == typeof(char))
            return new CharacterValue();
        if (type == typeof(byte[]))
            return new BytesValue();
        if (type == typeof(object))
            return new AnyValue();
        if (type == typeof(Type))
            return new TypeValue();
        if (type == typeof(LuaTable))
            return new TableValue();
        if (type == typeof(LuaFunction))
            return new FunctionValue();
        if (type == typeof(IEnumerator))
            return new RoutineValue();
        if (type.IsEnum)
            return Make(typeof(EnumValue<,>), type, type.GetEnumUnderlyingType());
        // What remains here are integers: bool, char, float and double are primitive too, but were
        // taken above and would break IntegerValue's constraint.
        if (type.IsPrimitive)
            return Make(typeof(IntegerValue<>), type);
        // Must come before the test for value types, since int? is one as well.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return Make(typeof(NullableValue<>), inner);
        // Delegate and MulticastDelegate are abstract, so no callback can be made for them; they
        // end as ObjectValue<T>.
        if (typeof(Delegate).IsAssignableFrom(type) && !type.IsAbstract)
            return Make(typeof(CallbackValue<>), type);
        if (type.IsValueType)
            return Make(HoldsReferences(type) ? typeof(BoxedValue<>) : typeof(StructValue<>), type);
        return CollectionShape.Of(type) is { } shape
            ? Make(typeof(CollectionValue<>), [type], shape)
            : Make(typeof(ObjectValue<>), type);
    }

    /// <summary>
    /// The method is generic and the type is known only at run time, hence the reflection. A struct
    /// with a string field gives true.
    /// </summary>
    public static bool HoldsReferences(Type type) => (bool)typeof(RuntimeHelpers)
        .GetMethod(nameof(RuntimeHelpers.IsReferenceOrContainsReferences))!.MakeGenericMethod(type).Invoke(null, null)!;

    private static object Make(Type definition, params Type[] arguments) => Make(definition, arguments, []);

    private static object Make(Type definition, Type[] arguments, params object[] values) =>
        Activator.CreateInstance(definition.MakeGenericType(arguments), values)!;

    protected static Exception Mismatch(nint state, int index, string wanted) =>
        new InvalidCastException($"{wanted} expected, got {TypeName(lua_type(state, index))}");
}

/// <summary>How values of type <typeparamref name="T"/> cross the border.</summary>
internal abstract class Value<T> : Value
{
    public static readonly Value<T> Kind = (Value<T>)Create(typeof(T));

    public abstract void Push(LuaEnv env, nint state, T value);

    /// <summary>
    /// Must work with negative indexes and leave the stack as it was: DictionaryShape reads the key
    /// at -2 and then the value at -1.
    /// </summary>
    public abstract T Read(LuaEnv env, nint state, int index);

    public override void PushObject(LuaEnv env, nint state, object value) => Push(env, state, (T)value);

    public override object? ReadObject(LuaEnv env, nint state, int index) => Read(env, state, index);

    // What compiled members and callbacks call.

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Put(LuaEnv env, nint state, T value) => Kind.Push(env, state, value);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T Get(LuaEnv env, nint state, int index) => Kind.Read(env, state, index);

    /// <summary>An argument with a default, which also stands in for nil where the type has none.</summary>
    public static T GetOptional(LuaEnv env, nint state, int index, T fallback)
    {
        var type = lua_type(state, index);
        // A missing argument takes the fallback for any type. An explicit nil does so only where T
        // has no null: for int it gives the fallback, for string or int? it reads as null.
        return type == None || (type == Nil && default(T) is not null) ? fallback : Kind.Read(env, state, index);
    }

    /// <summary>An open argument list: every remaining argument, nils included.</summary>
    public static T[] GetRest(LuaEnv env, nint state, int index)
    {
        // With five values on the stack and index 3, three arguments remain.
        var count = lua_gettop(state) - index + 1;
        if (count <= 0)
            return [];
        // As with params in C#, a lone array can be the whole list. The table {1, 2} becomes an
        // int[] because an int cannot take it; for object elements it stays one element, since
        // object accepts a table and the array costs 5, while a real object[] costs 0 and passes
        // whole. Nil is excluded because an array would accept it as null.
        if (count == 1 && Value<T[]>.Kind.Cost(env, state, index) is >= 0 and var whole && lua_type(state, index) != Nil
            && (Kind.Cost(env, state, index) is Impossible || whole == 0))
        {
            return Value<T[]>.Get(env, state, index);
        }
        var rest = new T[count];
        for (var i = 0; i < count; i++)
            rest[i] = Kind.Read(env, state, index + i);
        return rest;
    }
}
