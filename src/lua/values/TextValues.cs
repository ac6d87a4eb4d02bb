/*
 * Carries strings, single characters and byte arrays, all of which are strings in Lua. Text is
 * encoded as UTF-8 by PushText and decoded through the environment's text cache; bytes pass
 * unchanged through PushBytes and At. CharacterValue builds on the string converter and adds the
 * demand for a length of one. Numbers are accepted as text but not as characters or bytes.
 */
using System.Buffers;
using System.Globalization;
using System.Text;
using static LuaBinding.Lua;

namespace LuaBinding;

internal sealed unsafe class TextValue : Value<string?>
{
    public override void Push(LuaEnv env, nint state, string? value)
    {
        if (value == null)
            lua_pushnil(state);
        else
            PushText(state, value);
    }

    public override string? Read(LuaEnv env, nint state, int index)
    {
        switch (lua_type(state, index))
        {
            case Lua.String:
                nuint length;
                var bytes = lua_tolstring(state, index, &length);
                return env.Texts.Read(new ReadOnlySpan<byte>(bytes, (int)length), (nint)bytes);
            case Nil or None:
                return null;
            // lua_tolstring would turn the number on the stack into a string in place, which
            // confuses lua_next when it is a table key. So numbers are formatted here.
            case Number when lua_isinteger(state, index) != 0:
                return lua_tointegerx(state, index, null).ToString(CultureInfo.InvariantCulture);
            case Number:
                // Fifteen digits hide rounding noise: 0.1 + 0.2 gives "0.3", and 3.0 gives "3".
                return lua_tonumberx(state, index, null).ToString("G15", CultureInfo.InvariantCulture);
            default:
                throw Mismatch(state, index, "a string");
        }
    }

    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Lua.String => 0,
        Nil or None => 1,
        Number => 50,
        _ => Impossible,
    };

    public static void PushText(nint state, ReadOnlySpan<char> text)
    {
        const int small = 256;
        // An upper bound of three bytes for each char plus one more char: 84 chars give 255 and
        // use the stack, 85 give 258 and rent.
        var most = Encoding.UTF8.GetMaxByteCount(text.Length);
        if (most <= small)
        {
            var room = stackalloc byte[small];
            var length = Encoding.UTF8.GetBytes(text, new Span<byte>(room, small));
            lua_pushlstring(state, room, (nuint)length);
        }
        else
        {
            var room = ArrayPool<byte>.Shared.Rent(most);
            // The rented array may be longer than asked, so only the written part is pushed. Lua
            // copies it, so the array can go back at once.
            BytesValue.PushBytes(state, room.AsSpan(0, Encoding.UTF8.GetBytes(text, room)));
            ArrayPool<byte>.Shared.Return(room);
        }
    }
}

internal sealed unsafe class CharacterValue : Value<char>
{
    public override void Push(LuaEnv env, nint state, char value) => TextValue.PushText(state, [value]);

    /// <summary>
    /// The length counts UTF-16 units: "é" passes although it is two bytes, while an emoji made of
    /// a surrogate pair is refused.
    /// </summary>
    public override char Read(LuaEnv env, nint state, int index) =>
        lua_type(state, index) == Lua.String && Value<string>.Get(env, state, index) is [var character]
            ? character
            : throw new InvalidCastException("a string of one character expected");

    public override int Cost(LuaEnv env, nint state, int index) =>
        lua_type(state, index) == Lua.String && Value<string>.Get(env, state, index).Length == 1 ? 5 : Impossible;
}

/// <summary>Raw bytes, which Lua holds as a string.</summary>
internal sealed unsafe class BytesValue : Value<byte[]?>
{
    public override void Push(LuaEnv env, nint state, byte[]? value)
    {
        if (value == null)
            lua_pushnil(state);
        else
            PushBytes(state, value);
    }

    /// <summary>
    /// ToArray is needed because the span points into memory that Lua owns.
    /// </summary>
    public override byte[]? Read(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Lua.String => At(state, index).ToArray(),
        Nil or None => null,
        _ => throw Mismatch(state, index, "a string of bytes"),
    };

    public override int Cost(LuaEnv env, nint state, int index) => lua_type(state, index) switch
    {
        Lua.String => 2,
        Nil or None => 1,
        _ => Impossible,
    };

    public static void PushBytes(nint state, ReadOnlySpan<byte> bytes)
    {
        // An empty span pins to a null pointer, which is fine with a length of 0.
        fixed (byte* first = bytes)
            lua_pushlstring(state, first, (nuint)bytes.Length);
    }

    /// <summary>The bytes of a Lua string, valid while the string is on the stack.</summary>
    public static ReadOnlySpan<byte> At(nint state, int index)
    {
        // Call this only for a string, since lua_tolstring changes a number in place. A length
        // beyond int throws instead of wrapping.
        nuint length;
        var bytes = lua_tolstring(state, index, &length);
        return new ReadOnlySpan<byte>(bytes, checked((int)length));
    }
}
