/*
 * Carries integers, enums, floating-point numbers, booleans and their nullable forms between C#
 * and Lua. Enums lean on the converter of their underlying integer, float reads through double,
 * and a nullable hands anything but nil to the converter of its inner type. Read is more lenient
 * than Cost for numbers: the text "10" can be read as one, yet its cost is Impossible. The costs
 * are tuned against each other, so changing one shifts which type fits best.
 */
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// Every integer type. A text that reads as a number serves too, as everywhere in Lua. 64 bits are kept, so a large
/// unsigned number may look negative to scripts and comes back whole.
/// </summary>
internal sealed unsafe class IntegerValue<T> : Value<T> where T : unmanaged, IBinaryInteger<T>
{
    /// <summary>
    /// For the Lua integer 5 this ranks int first, long second and the other integer types last.
    /// </summary>
    private static readonly int fitting = typeof(T) == typeof(int) ? 0 : typeof(T) == typeof(long) ? 1 : 2;

    /// <summary>
    /// Truncation keeps the low 64 bits: ulong.MaxValue goes out as -1, and Read turns -1 back into
    /// ulong.MaxValue.
    /// </summary>
    public override void Push(LuaEnv env, nint state, T value) => lua_pushinteger(state, long.CreateTruncating(value));

    public override T Read(LuaEnv env, nint state, int index)
    {
        int whole;
        var number = lua_tointegerx(state, index, &whole);
        if (whole == 0)
            throw NotWhole(state, index);
        var value = T.CreateTruncating(number);
        // The way back exposes lost bits: 300 read as a byte becomes 44, and 44 is not 300.
        if (long.CreateTruncating(value) != number)
            throw new OverflowException($"{number} does not fit {typeof(T).Name}");
        return value;
    }

    public override int Cost(LuaEnv env, nint state, int index)
    {
        if (lua_type(state, index) != Number)
            return Impossible;
        int whole;
        var number = lua_tointegerx(state, index, &whole);
        if (whole == 0 || long.CreateTruncating(T.CreateTruncating(number)) != number)
            return Impossible;
        // A float with a whole value, such as 3.0, can still be read but costs 100, more than the
        // 60 of a plain object.
        return lua_isinteger(state, index) != 0 ? fitting : 100;
    }

    private static Exception NotWhole(nint state, int index) => lua_type(state, index) == Number
        ? new InvalidCastException($"a whole number expected, got {lua_tonumberx(state, index, null).ToString("G15", CultureInfo.InvariantCulture)}")
        : Mismatch(state, index, "a whole number");
}

/// <summary>Enums are plain integers to scripts, so they compare and serve as table keys.</summary>
internal sealed class EnumValue<T, TNumber> : Value<T>
    where T : unmanaged, Enum
    where TNumber : unmanaged, IBinaryInteger<TNumber>
{
    /// <summary>
    /// BitCast needs both types to be of one size, which holds because Value.Create passes the
    /// enum's own underlying type.
    /// </summary>
    public override void Push(LuaEnv env, nint state, T value) => Value<TNumber>.Put(env, state, Unsafe.BitCast<T, TNumber>(value));

    public override T Read(LuaEnv env, nint state, int index) => Unsafe.BitCast<TNumber, T>(Value<TNumber>.Get(env, state, index));

    /// <summary>
    /// The test for &gt;= 0 keeps Impossible, which is -1, from turning into a valid cost of 2. The
    /// added 3 lets a plain int win over an enum.
    /// </summary>
    public override int Cost(LuaEnv env, nint state, int index) =>
        Value<TNumber>.Kind.Cost(env, state, index) is >= 0 and var cost ? cost + 3 : Impossible;
}

internal sealed unsafe class DoubleValue : Value<double>
{
    public override void Push(LuaEnv env, nint state, double value) => lua_pushnumber(state, value);

    public override double Read(LuaEnv env, nint state, int index)
    {
        int isNumber;
        var number = lua_tonumberx(state, index, &isNumber);
        return isNumber != 0 ? number : throw Mismatch(state, index, "a number");
    }

    /// <summary>
    /// The integer 5 fits int at 0, float at 10 and double at 11, while 2.5 fits float at 0 and
    /// double at 1.
    /// </summary>
    public override int Cost(LuaEnv env, nint state, int index) =>
        lua_type(state, index) != Number ? Impossible : lua_isinteger(state, index) != 0 ? 11 : 1;
}

internal sealed class FloatValue : Value<float>
{
    public override void Push(LuaEnv env, nint state, float value) => lua_pushnumber(state, value);

    public override float Read(LuaEnv env, nint state, int index) => (float)Value<double>.Get(env, state, index);

    public override int Cost(LuaEnv env, nint state, int index) =>
        lua_type(state, index) != Number ? Impossible : lua_isinteger(state, index) != 0 ? 10 : 0;
}

internal sealed class BooleanValue : Value<bool>
{
    public override void Push(LuaEnv env, nint state, bool value) => lua_pushboolean(state, value ? 1 : 0);

    /// <summary>
    /// Nil and a missing argument count as false. Numbers and texts are refused, although Lua
    /// itself would take them as true.
    /// </summary>
    public override bool Read(LuaEnv env, nint state, int index) =>
        lua_type(state, index) is Lua.Boolean or Nil or None ? lua_toboolean(state, index) != 0 : throw Mismatch(state, index, "a boolean");

    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Lua.Boolean => 0,
        Nil or None => 10,
        _ => Impossible,
    };
}

internal sealed class NullableValue<T> : Value<T?> where T : struct
{
    public override void Push(LuaEnv env, nint state, T? value)
    {
        if (value is { } present)
            Value<T>.Put(env, state, present);
        else
            lua_pushnil(state);
    }

    /// <summary>
    /// Nil must be caught here, because the inner converter would throw for a number and give false
    /// for a bool.
    /// </summary>
    public override T? Read(LuaEnv env, nint state, int index) =>
        lua_type(state, index) is Nil or None ? null : Value<T>.Get(env, state, index);

    public override int Cost(LuaEnv env, nint state, int index) =>
        lua_type(state, index) is Nil or None ? 0 : Value<T>.Kind.Cost(env, state, index);
}
