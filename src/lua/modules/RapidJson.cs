/*
 * Converts between JSON text and values on Lua's stack. decode and load meet in Read, which walks
 * the tokens with PushValue; encode and dump meet in Write, where WriteValue goes down through
 * tables and IsArray decides between brackets and braces. Open makes one instance for an
 * environment, whose calls share its buffers and two metatables that mark a table as array or
 * object. Decoded arrays carry the array mark, which is what brings an empty one back as [].
 */
using System.Buffers;
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>The module "rapidjson": JSON to and from tables. Integers stay integers, and arrays know that they are, even when empty.</summary>
public sealed class RapidJson
{
    /// <summary>
    /// Limits reading and writing alike, so text that was written can be read again.
    /// </summary>
    private const int Deepest = 500;

    /// <summary>What JSON's null is in a table, where nil can't be.</summary>
    private sealed class Null
    {
        /// <summary>
        /// The module's null and each decoded null are this one object, and WriteValue knows it by
        /// its type.
        /// </summary>
        public static readonly Null Value = new();

        public override string ToString() => "null";
    }

    private readonly record struct Options(bool Pretty, bool SortKeys, bool EmptyAsArray);

    /// <summary>
    /// Used again by each Write, which returns a span into it: that span has to be used up before
    /// the next Write.
    /// </summary>
    private readonly ArrayBufferWriter<byte> output = new();
    /// <summary>
    /// Grows to the longest escaped string met and is kept for later ones.
    /// </summary>
    private byte[] unescaped = [];

    // Metatables, as references.
    private int arrays, objects;

    private RapidJson() { }

    public static object? Open(LuaEnv env)
    {
        var json = new RapidJson { arrays = Mark(env, "array"), objects = Mark(env, "object") };
        var module = env.NewModule(
            ("encode", json.Encode),
            ("decode", json.Decode),
            ("array", (env, state) => AsMarked(state, json.arrays)),
            ("object", (env, state) => AsMarked(state, json.objects)),
            ("load", json.Load),
            ("dump", json.Dump));
        module.Set("null", Null.Value);
        return module;
    }

    /// <summary>
    /// Builds { __jsontype = kind } and keeps it in the registry. luaL_ref pops the table, so the
    /// stack ends as it began.
    /// </summary>
    private static int Mark(LuaEnv env, string kind)
    {
        lua_createtable(env.State, 0, 1);
        Value<string>.Put(env, env.State, "__jsontype");
        Value<string>.Put(env, env.State, kind);
        lua_rawset(env.State, -3);
        return luaL_ref(env.State, Registry);
    }

    /// <summary>
    /// Marks the given table itself and not a copy, in place of any metatable it had. Anything but
    /// a table, or no argument, gives a new empty one.
    /// </summary>
    private static int AsMarked(nint state, int mark)
    {
        if (lua_type(state, 1) != Table)
        {
            // Emptying the stack first puts the new table at 1, where the steps below look for it.
            lua_settop(state, 0);
            lua_createtable(state, 0, 0);
        }
        lua_settop(state, 1);
        lua_rawgeti(state, Registry, mark);
        lua_setmetatable(state, 1);
        return 1;
    }

    /// <summary>encode(value[, { pretty, sort_keys, empty_table_as_array }])</summary>
    private int Encode(LuaEnv env, nint state)
    {
        BytesValue.PushBytes(state, Write(env, state, 2));
        return 1;
    }

    /// <summary>dump(value, path[, options])</summary>
    private int Dump(LuaEnv env, nint state)
    {
        var path = Value<string>.Get(env, state, 2);
        // The value is encoded in full before the file is opened, so one that can't be written
        // leaves an existing file as it was.
        File.WriteAllBytes(path, Write(env, state, 3));
        lua_pushboolean(state, 1);
        return 1;
    }

    /// <summary>decode(text): the value, or nil and what is wrong.</summary>
    private int Decode(LuaEnv env, nint state)
    {
        // Asks for the exact type, so a number isn't taken for its text.
        if (lua_type(state, 1) != Lua.String)
            throw new InvalidCastException("decode takes a string");
        return Read(env, state, BytesValue.At(state, 1));
    }

    /// <summary>
    /// The file is read outside the try in Read: a missing file throws, while bad JSON gives nil
    /// and a message.
    /// </summary>
    private int Load(LuaEnv env, nint state) => Read(env, state, File.ReadAllBytes(Value<string>.Get(env, state, 1)));

    private int Read(LuaEnv env, nint state, ReadOnlySpan<byte> text)
    {
        var top = lua_gettop(state);
        // The byte order mark takes three bytes in UTF-8, and Utf8JsonReader would refuse it.
        if (text.StartsWith("\uFEFF"u8))
            text = text[3..];
        var reader = new Utf8JsonReader(text, new JsonReaderOptions { MaxDepth = Deepest });
        try
        {
            reader.Read();
            PushValue(env, state, ref reader);
            // Looks for the end of the text. "1 2" fails here and gives nil and a message, not 1.
            reader.Read();
            return 1;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException) // The latter for half characters.
        {
            // Drops the tables that were half built when the error came.
            lua_settop(state, top);
            lua_pushnil(state);
            Value<string>.Put(env, state, error.Message);
            return 2;
        }
    }

    private void PushValue(LuaEnv env, nint state, ref Utf8JsonReader reader)
    {
        // Each level of nesting keeps its table and key on the stack, so room is asked for level
        // by level.
        Reserve(state, 6);
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                // Objects get no mark: an empty one is written back as {} unless
                // empty_table_as_array is set. Of a name that comes twice the later value stays.
                lua_createtable(state, 0, 4);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    PushText(state, ref reader);
                    reader.Read();
                    PushValue(env, state, ref reader);
                    lua_rawset(state, -3);
                }
                break;
            case JsonTokenType.StartArray:
                // A null element is pushed as an object and not as nil, so the list has no holes
                // and keeps its length.
                lua_createtable(state, 4, 0);
                for (var i = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; i++)
                {
                    PushValue(env, state, ref reader);
                    lua_rawseti(state, -2, i);
                }
                lua_rawgeti(state, Registry, arrays);
                lua_setmetatable(state, -2);
                break;
            case JsonTokenType.String:
                PushText(state, ref reader);
                break;
            case JsonTokenType.Number:
                // 1 becomes an integer, while 1.0 and 1e2 fail both integer tests and become
                // floats. Numbers from 2^63 up to 2^64 - 1 keep their bits and show as negative:
                // 18446744073709551615 gives -1. Larger ones become floats.
                if (reader.TryGetInt64(out var integer))
                    lua_pushinteger(state, integer);
                else if (reader.TryGetUInt64(out var large))
                    lua_pushinteger(state, (long)large);
                else
                    lua_pushnumber(state, reader.GetDouble());
                break;
            case JsonTokenType.True or JsonTokenType.False:
                lua_pushboolean(state, reader.TokenType == JsonTokenType.True ? 1 : 0);
                break;
            // Null is the one kind of value left.
            default:
                env.PushObject(state, Null.Value);
                break;
        }
    }

    private void PushText(nint state, ref Utf8JsonReader reader)
    {
        if (!reader.ValueIsEscaped)
        {
            BytesValue.PushBytes(state, reader.ValueSpan);
            return;
        }
        if (unescaped.Length < reader.ValueSpan.Length)
            unescaped = new byte[reader.ValueSpan.Length * 2];
        BytesValue.PushBytes(state, unescaped.AsSpan(0, reader.CopyString(unescaped)));
    }

    private ReadOnlySpan<byte> Write(LuaEnv env, nint state, int options)
    {
        // Without an options table every option is off.
        using var table = Value<LuaTable>.Get(env, state, options);
        var chosen = table == null ? default : new Options(table.Get<bool>("pretty"), table.Get<bool>("sort_keys"), table.Get<bool>("empty_table_as_array"));
        // Forgets the last text, or what a failed call left, but keeps the memory.
        output.ResetWrittenCount();
        using var writer = new Utf8JsonWriter(output, new JsonWriterOptions
        {
            Indented = chosen.Pretty,
            MaxDepth = Deepest,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        });
        // WriteValue works on the top of the stack, so the value is copied there and the copy
        // dropped afterwards.
        lua_pushvalue(state, 1);
        WriteValue(env, state, writer, chosen);
        lua_settop(state, -2);
        // The writer holds bytes back until it is flushed; before that the span would lack the end
        // of the text.
        writer.Flush();
        return output.WrittenSpan;
    }

    /// <summary>Writes the value on top of the stack and leaves it there.</summary>
    private unsafe void WriteValue(LuaEnv env, nint state, Utf8JsonWriter writer, Options options)
    {
        switch (lua_type(state, -1))
        {
            case Nil:
                writer.WriteNullValue();
                break;
            case Lua.Boolean:
                writer.WriteBooleanValue(lua_toboolean(state, -1) != 0);
                break;
            // Lua has one type for both sorts of number, so this case must stand before the one
            // for floats.
            case Number when lua_isinteger(state, -1) != 0:
                writer.WriteNumberValue(lua_tointegerx(state, -1, null));
                break;
            case Number:
                WriteFloat(writer, lua_tonumberx(state, -1, null));
                break;
            case Lua.String:
                writer.WriteStringValue(BytesValue.At(state, -1));
                break;
            case Table:
                // A table that contains itself would go on without end; it stops here with a
                // message that says so.
                if (writer.CurrentDepth >= Deepest)
                    throw new InvalidOperationException("the table is too deep for JSON, or contains itself");
                Reserve(state, 8);
                if (IsArray(state, options))
                    WriteArray(env, state, writer, options);
                else
                    WriteObject(env, state, writer, options);
                break;
            case Userdata when env.ObjectAt(state, -1) is Null:
                writer.WriteNullValue();
                break;
            case var type:
                throw new InvalidCastException($"JSON can't hold {TypeName(type)}");
        }
    }

    /// <summary>A float keeps its point, so that it comes back as one.</summary>
    private static void WriteFloat(Utf8JsonWriter writer, double number)
    {
        // JSON has no notation for infinity or NaN.
        if (!double.IsFinite(number))
            throw new InvalidCastException($"JSON can't hold the number {number}");
        // The invariant culture ensures a point and not a comma. 3 gives "3" and is written 3.0;
        // 0.5 and 1E+20 already read back as floats and stay as they are.
        var text = number.ToString("R", CultureInfo.InvariantCulture);
        writer.WriteRawValue(text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text);
    }

    private unsafe bool IsArray(nint state, Options options)
    {
        // A mark decides at once, whatever the table holds. Any other metatable is ignored and the
        // keys are looked at.
        if (lua_getmetatable(state, -1) != 0)
        {
            lua_rawgeti(state, Registry, arrays);
            lua_rawgeti(state, Registry, objects);
            var (isArray, isObject) = (lua_rawequal(state, -3, -2) != 0, lua_rawequal(state, -3, -1) != 0);
            Pop(state, 3);
            if (isArray || isObject)
                return isArray;
        }
        // A table is an array if all its keys are integers from 1 to its length and there are as
        // many as that. {10, 20} has two keys for length 2; {10, 20, x = 1} fails at x, and a list
        // with a hole has a key too few or one beyond the length.
        var length = (long)lua_rawlen(state, -1);
        var count = 0L;
        lua_pushnil(state);
        while (lua_next(state, -2) != 0)
        {
            Pop(state, 1);
            count++;
            if (lua_isinteger(state, -1) != 0 && lua_tointegerx(state, -1, null) is >= 1 and var key && key <= length)
                continue;
            // Leaving early, the key that lua_next would have taken must be popped by hand.
            Pop(state, 1);
            return false;
        }
        return count == length && (count > 0 || options.EmptyAsArray);
    }

    private void WriteArray(LuaEnv env, nint state, Utf8JsonWriter writer, Options options)
    {
        writer.WriteStartArray();
        // In a marked table a hole below this length is written as null, and keys outside 1 to
        // length are left out.
        var length = (long)lua_rawlen(state, -1);
        for (var i = 1L; i <= length; i++)
        {
            lua_rawgeti(state, -1, i);
            WriteValue(env, state, writer, options);
            Pop(state, 1);
        }
        writer.WriteEndArray();
    }

    private void WriteObject(LuaEnv env, nint state, Utf8JsonWriter writer, Options options)
    {
        writer.WriteStartObject();
        if (options.SortKeys)
        {
            // lua_next has no order to rely on, so the keys are gathered, sorted and looked up
            // again.
            var keys = new List<(string Name, object Key)>();
            lua_pushnil(state);
            while (lua_next(state, -2) != 0)
            {
                keys.Add((KeyText(env, state, -2), AnyValue.ReadAny(env, state, -2)!));
                Pop(state, 1);
            }
            // Compares characters and not numbers: "10" comes before "9".
            keys.Sort((a, b) => string.CompareOrdinal(a.Name, b.Name));
            foreach (var (name, key) in keys)
            {
                writer.WritePropertyName(name);
                AnyValue.PushAny(env, state, key);
                lua_rawget(state, -2);
                WriteValue(env, state, writer, options);
                Pop(state, 1);
            }
        }
        else
        {
            lua_pushnil(state);
            while (lua_next(state, -2) != 0)
            {
                // A string key goes out as its bytes, without a C# string in between.
                if (lua_type(state, -2) == Lua.String)
                    writer.WritePropertyName(BytesValue.At(state, -2));
                else
                    writer.WritePropertyName(KeyText(env, state, -2));
                WriteValue(env, state, writer, options);
                Pop(state, 1);
            }
        }
        writer.WriteEndObject();
    }

    /// <summary>
    /// Names in JSON are text, so the key 5 is written as "5" and comes back as a string. Booleans,
    /// tables and other keys are refused.
    /// </summary>
    private static string KeyText(LuaEnv env, nint state, int index) => lua_type(state, index) is Lua.String or Number
        ? Value<string>.Get(env, state, index)
        : throw new InvalidCastException($"JSON can't hold {TypeName(lua_type(state, index))} as a key");
}
