/*
 * Prepares what decoding and encoding need of a message type, so that the schema's descriptors
 * needn't be asked for each value. MessageShape orders and indexes the fields and builds the
 * metatable through which absent values show; a FieldShape holds one field's traits and its name
 * as a Lua string. Both keep references in one environment's registry and so belong to that
 * environment.
 */
using Google.Protobuf.Reflection;
using static LuaBinding.Lua;

namespace LuaBinding;

/// <summary>A message type as one environment's scripts see it: a table with the schema's field names.</summary>
internal sealed class MessageShape
{
    /// <summary>
    /// Numbers below 256 are found by index, larger ones in the dictionary. Fields 1 and 3 make
    /// four slots; with a field 1000 there are 256, and 1000 goes to distant.
    /// </summary>
    private readonly FieldShape?[] byNumber;
    private readonly Dictionary<int, FieldShape> distant = [];

    public MessageShape(LuaEnv env, MessageDescriptor message)
    {
        Name = message.FullName;
        Fields = [.. message.Fields.InFieldNumberOrder().Select(field => new FieldShape(env, field))];
        Collections = [.. Fields.Where(field => field.IsRepeated)];
        byNumber = new FieldShape?[Math.Min(Fields.Length == 0 ? 0 : Fields.Max(field => field.Number) + 1, 256)];
        foreach (var field in Fields)
        {
            if (field.Number < byNumber.Length)
                byNumber[field.Number] = field;
            else
                distant[field.Number] = field;
        }

        // Uses Find, so the fields must be in their places by now. A oneof with a single member
        // gets an empty list.
        foreach (var oneof in message.Oneofs)
        {
            foreach (var member in oneof.Fields)
                Find(member.FieldNumber)!.Alternatives = [.. oneof.Fields.Where(other => other != member).Select(other => Find(other.FieldNumber)!)];
        }

        // Absent values are found through the metatable, so they cost a decoded message nothing.
        var state = env.State;
        // The table built here is { __index = defaults }. The stack holds metatable, key and
        // defaults in turn; the defaults are copied since luaL_ref pops what it stores and the
        // last rawset needs them too.
        Reserve(state, 6);
        lua_createtable(state, 0, 1);
        Value<string>.Put(env, state, "__index");
        lua_createtable(state, 0, Fields.Length);
        foreach (var field in Fields)
        {
            // These have no default to show: an absent message reads as nil, and decoding makes
            // the lists and maps.
            if (field.IsRepeated || field.Kind is FieldType.Message or FieldType.Group)
                continue;
            field.PushName(state);
            field.PushDefault(state);
            lua_rawset(state, -3);
        }
        lua_pushvalue(state, -1);
        Defaults = luaL_ref(state, Registry);
        lua_rawset(state, -3);
        Metatable = luaL_ref(state, Registry);
    }

    public string Name { get; }

    /// <summary>By rising number, the order in which they are written.</summary>
    public FieldShape[] Fields { get; }

    /// <summary>Lists and maps, which every decoded message has, if only empty.</summary>
    public FieldShape[] Collections { get; }

    public int Defaults { get; }
    public int Metatable { get; }

    /// <summary>
    /// The cast turns a negative number into a huge one, so one comparison covers both ends. An
    /// unknown number gives null.
    /// </summary>
    public FieldShape? Find(int number) =>
        (uint)number < (uint)byNumber.Length ? byNumber[number] : distant.GetValueOrDefault(number);
}

internal sealed class FieldShape
{
    /// <summary>
    /// A registry reference, so the name is pushed without encoding it again.
    /// </summary>
    private readonly int name;

    public FieldShape(LuaEnv env, FieldDescriptor field)
    {
        Name = field.Name;
        Kind = field.FieldType;
        Number = field.FieldNumber;
        IsMap = field.IsMap;
        IsRepeated = field.IsRepeated;
        // Reads WireType, which depends on Kind being set above. Values with a length of their own
        // can't be packed.
        IsPacked = field.IsPacked && WireType != WireReader.Length;
        KeepsDefaults = field.HasPresence;
        Message = Kind == FieldType.Message ? field.MessageType : null;
        Enum = Kind == FieldType.Enum ? field.EnumType : null;
        Value<string>.Put(env, env.State, field.Name);
        name = luaL_ref(env.State, Registry);
    }

    public FieldType Kind { get; }
    public int Number { get; }
    public bool IsMap { get; }
    public bool IsRepeated { get; }
    public bool IsPacked { get; }

    /// <summary>Whether the default is written too, since being set means something.</summary>
    public bool KeepsDefaults { get; }

    public MessageDescriptor? Message { get; }
    public EnumDescriptor? Enum { get; }

    /// <summary>The other members of its oneof.</summary>
    public FieldShape[] Alternatives { get; set; } = [];

    /// <summary>The shape of <see cref="Message"/>, found when it is first met.</summary>
    public MessageShape? Inner { get; set; }

    public string Name { get; }

    /// <summary>
    /// Integers that aren't fixed, bools and enums travel as varints.
    /// </summary>
    public int WireType => Kind switch
    {
        FieldType.Double or FieldType.Fixed64 or FieldType.SFixed64 => WireReader.Fixed64,
        FieldType.Float or FieldType.Fixed32 or FieldType.SFixed32 => WireReader.Fixed32,
        FieldType.String or FieldType.Bytes or FieldType.Message => WireReader.Length,
        _ => WireReader.Varint,
    };

    public void PushName(nint state) => lua_rawgeti(state, Registry, name);

    /// <summary>
    /// Messages have no case here, so callers must sort them out first.
    /// </summary>
    public void PushDefault(nint state)
    {
        switch (Kind)
        {
            case FieldType.String or FieldType.Bytes: BytesValue.PushBytes(state, []); break;
            case FieldType.Bool: lua_pushboolean(state, 0); break;
            case FieldType.Double or FieldType.Float: lua_pushnumber(state, 0); break;
            default: lua_pushinteger(state, 0); break;
        }
    }
}
