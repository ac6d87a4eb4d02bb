/*
 * Translates between protobuf's wire format and Lua tables, led by schemas that are given at the
 * start or loaded by scripts. A script names a type, Find gets its descriptor and ShapeOf the
 * prepared shape; Decode then runs through PushMessage and Merge, Encode through WriteMessage and
 * WriteField. Messages, lists and maps are worked on at the top of Lua's stack, so most helpers
 * count on finding their table there and on leaving it there. The output buffer and the depth are
 * shared by the calls of one module and are reset at the start of each.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>
/// The module "pb": protobuf messages to and from tables, by message and field name. Integers are exact to 64
/// bits. A decoded message shows the defaults of absent values and has a table for every list and map.
/// </summary>
public sealed unsafe class Protobuf
{
    /// <summary>
    /// Counts nested messages, in both directions.
    /// </summary>
    private const int Deepest = 100;

    private readonly LuaEnv env;
    private readonly IReadOnlyList<FileDescriptor> known;
    /// <summary>
    /// Holds full names and also the short ones that Find has resolved, so one type may be in it
    /// twice.
    /// </summary>
    private readonly Dictionary<string, IDescriptor> types = [];
    /// <summary>
    /// Keyed by descriptor and not by name: a type loaded anew under an old name gets a new shape.
    /// </summary>
    private readonly Dictionary<MessageDescriptor, MessageShape> shapes = [];
    private readonly WireWriter output = new();
    /// <summary>
    /// Changes what decoding gives; encoding takes names and numbers either way.
    /// </summary>
    private bool enumsAsNames;
    /// <summary>
    /// An exception skips the decrements, which is why Encode and Decode start it at 0.
    /// </summary>
    private int depth;

    private Protobuf(LuaEnv env, IReadOnlyList<FileDescriptor> known)
    {
        this.env = env;
        this.known = known;
        foreach (var file in known)
            Add(file);
    }

    /// <summary>The module for <see cref="LuaEnv.Preload(string, Func{LuaEnv, object?})"/>.</summary>
    /// <param name="known">The schemas that scripts can use without loading any.</param>
    public static Func<LuaEnv, object?> Open(params IReadOnlyList<FileDescriptor> known) => env =>
    {
        // Made when the module is opened, so environments share neither loaded types nor options.
        var module = new Protobuf(env, known);
        return env.NewModule(
            ("load", module.Load),
            ("clear", module.Clear),
            ("encode", module.Encode),
            ("decode", module.Decode),
            ("enum", module.EnumValue),
            ("type", module.TypeOf),
            ("types", module.Types),
            ("fields", module.Fields),
            ("defaults", module.Defaults),
            ("option", module.Option));
    };

    /// <summary>
    /// A type whose full name is already there takes the place of the earlier one.
    /// </summary>
    private void Add(FileDescriptor file)
    {
        foreach (var message in file.MessageTypes)
            Add(message);
        foreach (var type in file.EnumTypes)
            types[type.FullName] = type;
    }

    private void Add(MessageDescriptor message)
    {
        types[message.FullName] = message;
        foreach (var inner in message.NestedTypes)
            Add(inner);
        foreach (var type in message.EnumTypes)
            types[type.FullName] = type;
    }

    /// <summary>The type by its full name, with or without a leading point, or by its last part while that is unique.</summary>
    private T Find<T>(nint state) where T : class, IDescriptor
    {
        // ".game.Hero" and "game.Hero" both find the type directly; "Hero" needs the search below.
        var name = Value<string>.Get(env, state, 1) ?? "";
        name = name.TrimStart('.');
        if (types.TryGetValue(name, out var exact) && exact is T type)
            return type;
        // Two matches are enough to know that the name isn't unique.
        var alike = types.Values.OfType<T>().Where(other => other.Name == name).Take(2).ToArray();
        if (alike.Length != 1)
            throw new ArgumentException($"{(alike.Length == 0 ? "no" : "more than one")} protobuf type is named '{name}'");
        // Saves the search next time. The name may already stand for a type of the other kind, an
        // enum where a message is wanted, and TryAdd leaves that in place.
        types.TryAdd(name, alike[0]);
        return alike[0];
    }

    /// <summary>load(bytes): learns the types of a descriptor set; its files stand after those they import.</summary>
    private int Load(LuaEnv env, nint state)
    {
        var bytes = Value<byte[]>.Get(env, state, 1) ?? throw new ArgumentException("load takes the bytes of a descriptor set");
        var set = FileDescriptorSet.Parser.ParseFrom(bytes);
        // The files must be in order of their imports, because each is linked to those before it.
        // The whole set is built before the first type is added, so a set that fails leaves the
        // known types alone.
        foreach (var file in FileDescriptor.BuildFromByteStrings(set.File.Select(file => file.ToByteString())))
            Add(file);
        lua_pushboolean(state, 1);
        return 1;
    }

    /// <summary>clear(): forgets what was loaded.</summary>
    private int Clear(LuaEnv env, nint state)
    {
        // Takes the short names along with the types. The shapes stay, and those of the built-in
        // schemas still fit, as their descriptors are the same objects.
        types.Clear();
        foreach (var file in known)
            Add(file);
        return 0;
    }

    private int Option(LuaEnv env, nint state)
    {
        enumsAsNames = Value<string>.Get(env, state, 1) switch
        {
            "enum_as_name" => true,
            "enum_as_value" => false,
            var name => throw new ArgumentException($"no option '{name}': there are enum_as_name and enum_as_value"),
        };
        return 0;
    }

    /// <summary>enum(type, name or number): the other of the two, nil when there is none.</summary>
    private int EnumValue(LuaEnv env, nint state)
    {
        var type = Find<EnumDescriptor>(state);
        // A number asks for the name, anything else is read as a name and asks for the number.
        // With no match the null goes to Lua as the result.
        if (lua_type(state, 2) == Number)
            Value<string?>.Put(env, state, type.FindValueByNumber(Value<int>.Get(env, state, 2))?.Name);
        else
            Value<int?>.Put(env, state, type.FindValueByName(Value<string>.Get(env, state, 2))?.Number);
        return 1;
    }

    /// <summary>type(name): full name, last part and kind, nil for an unknown one.</summary>
    private int TypeOf(LuaEnv env, nint state)
    {
        // Looks up the name as it stands and doesn't search by last part as Find does.
        if (!types.TryGetValue((Value<string>.Get(env, state, 1) ?? "").TrimStart('.'), out var type))
            return 0;
        Value<string>.Put(env, state, type.FullName);
        Value<string>.Put(env, state, type.Name);
        Value<string>.Put(env, state, type is EnumDescriptor ? "enum" : "message");
        return 3;
    }

    /// <summary>types(): the full names of all.</summary>
    private int Types(LuaEnv env, nint state)
    {
        // Distinct is needed because a short name adds a second entry for its type.
        PushList(state, types.Values.Select(type => type.FullName).Distinct().Order(StringComparer.Ordinal), Value<string>.Put);
        return 1;
    }

    /// <summary>fields(type): a list of tables with name, number, type, and repeated or map where it is one.</summary>
    private int Fields(LuaEnv env, nint state)
    {
        PushList(state, Find<MessageDescriptor>(state).Fields.InFieldNumberOrder(), static (env, state, field) =>
        {
            lua_createtable(state, 0, 4);
            // Disposing of the wrapper leaves the table on the stack, where PushList takes it into
            // the list.
            using var table = new LuaTable(env, state, -1);
            table.Set("name", field.Name);
            table.Set("number", field.FieldNumber);
            // Scalars give their name in lower case, such as "sfixed32". A map gives the full name
            // of its entry message.
            table.Set("type", field.FieldType switch
            {
                FieldType.Message => field.MessageType.FullName,
                FieldType.Enum => field.EnumType.FullName,
                var scalar => scalar.ToString().ToLowerInvariant(),
            });
            // A map is a repeated field as well, so it has to be asked for first.
            if (field.IsMap)
                table.Set("map", true);
            else if (field.IsRepeated)
                table.Set("repeated", true);
        });
        return 1;
    }

    /// <summary>
    /// The callback must leave exactly one value, which becomes the next element, counted from 1.
    /// </summary>
    private void PushList<T>(nint state, IEnumerable<T> items, Action<LuaEnv, nint, T> push)
    {
        lua_createtable(state, 0, 0);
        var i = 0;
        foreach (var item in items)
        {
            push(env, state, item);
            lua_rawseti(state, -2, ++i);
        }
    }

    /// <summary>defaults(type): the values that absent fields show.</summary>
    private int Defaults(LuaEnv env, nint state)
    {
        // Gives the very table that the metatable's __index points to, not a copy.
        lua_rawgeti(state, Registry, ShapeOf(Find<MessageDescriptor>(state)).Defaults);
        return 1;
    }

    /// <summary>
    /// Building a shape doesn't ask for the shapes of its fields, so a message type that contains
    /// itself ends here too.
    /// </summary>
    private MessageShape ShapeOf(MessageDescriptor message)
    {
        if (!shapes.TryGetValue(message, out var shape))
            shapes[message] = shape = new MessageShape(env, message);
        return shape;
    }

    /// <summary>
    /// Looked up at the first use and then kept in the field, which saves the dictionary on later
    /// messages.
    /// </summary>
    private MessageShape Inner(FieldShape field) => field.Inner ??= ShapeOf(field.Message!);

    private int Decode(LuaEnv env, nint state)
    {
        var shape = ShapeOf(Find<MessageDescriptor>(state));
        if (lua_type(state, 2) != Lua.String)
            throw new InvalidCastException("decode takes the bytes of a message");
        depth = 0;
        PushMessage(state, shape, BytesValue.At(state, 2));
        return 1;
    }

    private void PushMessage(nint state, MessageShape shape, ReadOnlySpan<byte> bytes)
    {
        // A field takes at least two bytes, a tag and a value, so half the length limits how many
        // can come. Six bytes of a type with 40 fields make room for 3.
        lua_createtable(state, 0, Math.Min(bytes.Length / 2, shape.Fields.Length));
        lua_rawgeti(state, Registry, shape.Metatable);
        lua_setmetatable(state, -2);
        // Runs for empty bytes too, since it also adds the empty lists and maps.
        Merge(state, shape, bytes);
    }

    /// <summary>Reads fields into the message on top of the stack.</summary>
    private void Merge(nint state, MessageShape shape, ReadOnlySpan<byte> bytes)
    {
        // Each nested message comes through here again, so depth is the nesting at this moment.
        if (++depth > Deepest)
            throw new InvalidDataException("the message is too deep");
        Reserve(state, 12);
        var input = new WireReader(bytes);
        // The list or map that the last field went into stays on the stack: its elements follow one another.
        FieldShape? open = null;
        while (!input.AtEnd)
        {
            // The low three bits are the wire type and the rest is the number: 34 is 4 * 8 + 2,
            // field 4 with a length.
            var tag = input.ReadVarint();
            var wireType = (int)(tag & 7);
            // Number 0 and numbers beyond int mean broken input, not an unknown field.
            var field = tag >> 3 is > 0 and <= int.MaxValue and var number ? shape.Find((int)number) : throw WireReader.Broken();
            // Judged by the bytes and not by the schema: a list of numbers may come packed or one
            // by one, whichever way it is declared.
            var packed = field is { IsRepeated: true } && wireType == WireReader.Length && field.WireType != WireReader.Length;
            // A field that the schema lacks, or has with another wire type, is stepped over and
            // leaves no trace in the table.
            if (field == null || (wireType != field.WireType && !packed))
            {
                input.Skip(wireType);
                continue;
            }
            // With the old list gone the message is on top again, as ReadSingle and PushCollection
            // need it.
            if (open != null && open != field)
            {
                Pop(state, 1);
                open = null;
            }
            if (!field.IsRepeated)
            {
                ReadSingle(state, field, ref input);
                continue;
            }
            if (open == null)
            {
                // The count is just a hint for the table's size. For a packed run it isn't known
                // before the run is read, so 0 is given.
                PushCollection(state, field, packed ? 0 : input.CountSame(tag));
                open = field;
            }
            if (field.IsMap)
            {
                // Puts key and value above the map, and rawset takes both. If a key comes twice,
                // the later entry stays.
                PushEntry(state, Inner(field), input.ReadBytes());
                lua_rawset(state, -3);
                continue;
            }
            // Appends after what is there, since a list may come in several runs with other fields
            // between, or be merged from two copies of a message.
            var count = (long)lua_rawlen(state, -1);
            if (!packed)
            {
                PushValue(state, field, ref input);
                lua_rawseti(state, -2, count + 1);
                continue;
            }
            // A packed run is one block of bytes with the values end to end, so it gets a reader
            // of its own.
            for (var values = new WireReader(input.ReadBytes()); !values.AtEnd;)
            {
                PushValue(state, field, ref values);
                lua_rawseti(state, -2, ++count);
            }
        }
        // The caller expects the message itself on top.
        if (open != null)
            Pop(state, 1);
        // The metatable has no default for a list or map, so the missing ones are made here. Those
        // already filled are found and left as they are.
        foreach (var field in shape.Collections)
        {
            PushCollection(state, field, 0);
            Pop(state, 1);
        }
        depth--;
    }

    /// <summary>Of a field that comes twice the last counts, but messages are merged.</summary>
    private void ReadSingle(nint state, FieldShape field, ref WireReader input)
    {
        // Setting one member of a oneof clears the others, so the last one in the bytes wins.
        foreach (var other in field.Alternatives)
        {
            other.PushName(state);
            lua_pushnil(state);
            lua_rawset(state, -3);
        }
        if (field.Message != null)
        {
            field.PushName(state);
            // A raw read sees just what this message has received. A table there means the field
            // came before, and the new bytes are merged into it; in the other case nothing has
            // been read from the input yet and PushValue does it.
            var isKnown = lua_rawget(state, -2) == Table;
            if (isKnown)
                Merge(state, Inner(field), input.ReadBytes());
            Pop(state, 1);
            if (isKnown)
                return;
        }
        field.PushName(state);
        PushValue(state, field, ref input);
        lua_rawset(state, -3);
    }

    /// <summary>Pushes the message's list or map, made for the coming number of elements if it is new.</summary>
    private static void PushCollection(nint state, FieldShape field, int coming)
    {
        // Leaves the table on top in both cases. For a new one the stack is message, table, name
        // and table again, so the message is at -4 when rawset stores the copy.
        field.PushName(state);
        if (lua_rawget(state, -2) == Table)
            return;
        Pop(state, 1);
        lua_createtable(state, field.IsMap ? 0 : coming, field.IsMap ? coming : 0);
        field.PushName(state);
        lua_pushvalue(state, -2);
        lua_rawset(state, -4);
    }

    /// <summary>Pushes key and value of a map's entry, either of which may be left out for its default.</summary>
    private void PushEntry(nint state, MessageShape entry, ReadOnlySpan<byte> bytes)
    {
        // Fields stand by rising number, and an entry has the key as 1 and the value as 2.
        var (key, value) = (entry.Fields[0], entry.Fields[1]);
        // Both places are filled before reading, key at -2 and value at -1, so an entry that lacks
        // one still gives a pair.
        key.PushDefault(state);
        if (value.Message != null)
            PushMessage(state, Inner(value), []);
        else
            value.PushDefault(state);
        for (var input = new WireReader(bytes); !input.AtEnd;)
        {
            var tag = input.ReadVarint();
            var field = tag >> 3 == 1 ? key : tag >> 3 == 2 ? value : null;
            if (field == null || field.WireType != (int)(tag & 7))
            {
                input.Skip((int)(tag & 7));
                continue;
            }
            // The message pushed above is on top, so the bytes are merged straight into it.
            if (field == value && value.Message != null)
            {
                Merge(state, Inner(value), input.ReadBytes());
                continue;
            }
            PushValue(state, field, ref input);
            // With the new value on top, the key is at -3 and the value at -2. It is copied over
            // the one it replaces and then popped.
            lua_copy(state, -1, field == key ? -3 : -2);
            Pop(state, 1);
        }
        // Only a loaded schema can have such keys. Lua would raise its own error, across our frames.
        if (key.Kind is FieldType.Float or FieldType.Double && double.IsNaN(lua_tonumberx(state, -2, null)))
            throw new InvalidDataException($"a key of {entry.Name} is NaN");
    }

    private void PushValue(nint state, FieldShape field, ref WireReader input)
    {
        switch (field.Kind)
        {
            // Lua's integers are signed, so a uint64 from 2^63 on keeps its bits but shows as
            // negative.
            case FieldType.Int64 or FieldType.UInt64: lua_pushinteger(state, (long)input.ReadVarint()); break;
            // A negative int32 is sent as 64 bits; the cast keeps the low 32, which give the
            // number back.
            case FieldType.Int32: lua_pushinteger(state, (int)input.ReadVarint()); break;
            // Goes through uint, so 4294967295 stays positive in Lua's 64 bits.
            case FieldType.UInt32: lua_pushinteger(state, (uint)input.ReadVarint()); break;
            case FieldType.SInt32 or FieldType.SInt64:
                var folded = input.ReadVarint();
                // Undoes the folding of signs into the lowest bit: 4 gives 2 ^ 0 = 2, and 3 gives
                // 1 ^ -1 = -2.
                lua_pushinteger(state, (long)(folded >> 1) ^ -(long)(folded & 1));
                break;
            case FieldType.Bool: lua_pushboolean(state, input.ReadVarint() != 0 ? 1 : 0); break;
            case FieldType.Enum:
                var number = (int)input.ReadVarint();
                // A number that the enum has no name for stays a number, so it isn't lost.
                if (enumsAsNames && field.Enum!.FindValueByNumber(number) is { } named)
                    Value<string>.Put(env, state, named.Name);
                else
                    lua_pushinteger(state, number);
                break;
            case FieldType.Float: lua_pushnumber(state, BitConverter.UInt32BitsToSingle(input.ReadFixed32())); break;
            case FieldType.Double: lua_pushnumber(state, BitConverter.UInt64BitsToDouble(input.ReadFixed64())); break;
            case FieldType.Fixed32: lua_pushinteger(state, input.ReadFixed32()); break;
            case FieldType.SFixed32: lua_pushinteger(state, (int)input.ReadFixed32()); break;
            case FieldType.Fixed64 or FieldType.SFixed64: lua_pushinteger(state, (long)input.ReadFixed64()); break;
            case FieldType.String or FieldType.Bytes: BytesValue.PushBytes(state, input.ReadBytes()); break;
            case FieldType.Message: PushMessage(state, Inner(field), input.ReadBytes()); break;
            default: throw new NotSupportedException($"field {field.Name} is a group");
        }
    }

    private int Encode(LuaEnv env, nint state)
    {
        var shape = ShapeOf(Find<MessageDescriptor>(state));
        // Puts the table on top whatever else was passed. A missing one becomes nil, which
        // WriteMessage reports.
        lua_settop(state, 2);
        // A call that failed may have left bytes here.
        output.Clear();
        depth = 0;
        WriteMessage(state, shape);
        BytesValue.PushBytes(state, output.Written);
        return 1;
    }

    /// <summary>Writes the table on top of the stack, without its length.</summary>
    private void WriteMessage(nint state, MessageShape shape)
    {
        if (lua_type(state, -1) != Table)
            throw new InvalidCastException($"{shape.Name} expected, got {TypeName(lua_type(state, -1))}");
        if (++depth > Deepest)
            throw new InvalidDataException("the message is too deep, or contains itself");
        Reserve(state, 8);
        // Goes by the schema and not by the table, so keys that are no fields are passed over
        // without an error.
        foreach (var field in shape.Fields)
        {
            field.PushName(state);
            // A raw read, or the metatable would supply defaults for fields that were never set.
            var type = lua_rawget(state, -2);
            if (type != Nil)
            {
                try
                {
                    // Maps are repeated fields too and must be tested first. A single field with
                    // its default value is left out unless the schema tells set from unset.
                    if (field.IsMap)
                        WriteMap(state, field);
                    else if (field.IsRepeated)
                        WriteList(state, field);
                    else if (field.KeepsDefaults || !IsDefault(state, field.Kind))
                        WriteField(state, field);
                }
                catch (Exception error) when (error is InvalidCastException or OverflowException && !error.Message.StartsWith("field ", StringComparison.Ordinal))
                {
                    // Names the innermost field. On the way out the outer messages see that the
                    // text starts with "field " and let it pass, so it isn't wrapped at each
                    // level.
                    throw new InvalidCastException($"field {field.Name} of {shape.Name}: {error.Message}");
                }
            }
            Pop(state, 1);
        }
        depth--;
    }

    private void WriteList(nint state, FieldShape field)
    {
        if (lua_type(state, -1) != Table)
            throw new InvalidCastException($"a list expected, got {TypeName(lua_type(state, -1))}");
        var count = (long)lua_rawlen(state, -1);
        // An empty list leaves no bytes, not even a tag, and decoding makes it again.
        if (count == 0)
            return;
        var start = 0;
        // For {1, 2, 3} in field 4 of type int32, packed gives one tag and a length, 34 3 1 2 3,
        // and unpacked repeats the tag: 32 1 32 2 32 3.
        if (field.IsPacked)
        {
            output.WriteTag(field.Number, WireReader.Length);
            start = output.Begin();
        }
        for (var i = 1L; i <= count; i++)
        {
            lua_rawgeti(state, -1, i);
            if (field.IsPacked)
                WriteValue(state, field);
            else
                WriteField(state, field);
            Pop(state, 1);
        }
        if (field.IsPacked)
            output.End(start);
    }

    private void WriteMap(nint state, FieldShape field)
    {
        if (lua_type(state, -1) != Table)
            throw new InvalidCastException($"a map expected, got {TypeName(lua_type(state, -1))}");
        // The entry is a message of its own, key first and value second. Both are written even
        // when they hold defaults.
        var entry = Inner(field).Fields;
        lua_pushnil(state);
        while (lua_next(state, -2) != 0)
        {
            output.WriteTag(field.Number, WireReader.Length);
            var start = output.Begin();
            // WriteField takes the top of the stack, where the value is, so the key is copied
            // above it. The key itself stays below for lua_next.
            lua_pushvalue(state, -2);
            WriteField(state, entry[0]);
            Pop(state, 1);
            WriteField(state, entry[1]);
            output.End(start);
            // Drops the value and keeps the key, from which lua_next goes on.
            Pop(state, 1);
        }
    }

    private void WriteField(nint state, FieldShape field)
    {
        output.WriteTag(field.Number, field.WireType);
        WriteValue(state, field);
    }

    /// <summary>
    /// True just for a value of the fitting Lua type. A wrong one, such as false for a number,
    /// isn't passed over as a default but reaches WriteValue. An enum given by name is a string, so
    /// it is written even if its number is 0.
    /// </summary>
    private static bool IsDefault(nint state, FieldType kind) => kind switch
    {
        FieldType.String or FieldType.Bytes => lua_type(state, -1) == Lua.String && lua_rawlen(state, -1) == 0,
        FieldType.Bool => lua_type(state, -1) == Lua.Boolean && lua_toboolean(state, -1) == 0,
        _ => lua_type(state, -1) == Number && lua_tonumberx(state, -1, null) == 0,
    };

    private void WriteValue(nint state, FieldShape field)
    {
        switch (field.Kind)
        {
            // Widened through long, so that -1 becomes 64 set bits and takes ten bytes, the form
            // in which PushValue expects negative numbers.
            case FieldType.Int32: output.WriteVarint((ulong)(long)Value<int>.Get(env, state, -1)); break;
            case FieldType.Int64 or FieldType.UInt64: output.WriteVarint((ulong)Value<long>.Get(env, state, -1)); break;
            case FieldType.UInt32: output.WriteVarint(Value<uint>.Get(env, state, -1)); break;
            case FieldType.SInt32: Fold(Value<int>.Get(env, state, -1)); break;
            case FieldType.SInt64: Fold(Value<long>.Get(env, state, -1)); break;
            case FieldType.Bool: output.WriteVarint(Value<bool>.Get(env, state, -1) ? 1u : 0u); break;
            case FieldType.Enum:
                // A name must be one of the enum's; a number is written without asking whether the
                // enum has it.
                output.WriteVarint((ulong)(long)(lua_type(state, -1) != Lua.String ? Value<int>.Get(env, state, -1)
                    : field.Enum!.FindValueByName(Value<string>.Get(env, state, -1))?.Number
                        ?? throw new InvalidCastException($"{field.Enum.FullName} has no '{Value<string>.Get(env, state, -1)}'")));
                break;
            case FieldType.Float: output.WriteFixed32(BitConverter.SingleToUInt32Bits(Value<float>.Get(env, state, -1))); break;
            case FieldType.Double: output.WriteFixed64(BitConverter.DoubleToUInt64Bits(Value<double>.Get(env, state, -1))); break;
            case FieldType.Fixed32: output.WriteFixed32(Value<uint>.Get(env, state, -1)); break;
            case FieldType.SFixed32: output.WriteFixed32((uint)Value<int>.Get(env, state, -1)); break;
            case FieldType.Fixed64 or FieldType.SFixed64: output.WriteFixed64((ulong)Value<long>.Get(env, state, -1)); break;
            // Takes strings alone: a number isn't turned into its text but falls to the error
            // below.
            case FieldType.String or FieldType.Bytes when lua_type(state, -1) == Lua.String: output.WriteBytes(BytesValue.At(state, -1)); break;
            case FieldType.String or FieldType.Bytes:
                throw new InvalidCastException($"a string expected, got {TypeName(lua_type(state, -1))}");
            case FieldType.Message:
                // The length stands before the message but is known only after it, so Begin and
                // End enclose the nested write.
                var start = output.Begin();
                WriteMessage(state, Inner(field));
                output.End(start);
                break;
            default: throw new NotSupportedException($"field {field.Name} is a group");
        }

        // Puts the sign into the lowest bit, so that small negative numbers stay short: 2 gives 4
        // ^ 0 = 4, and -2 gives -4 ^ -1 = 3.
        void Fold(long number) => output.WriteVarint((ulong)((number << 1) ^ (number >> 63)));
    }
}
