/*
 * Checks the JSON, LPeg and protobuf modules that scripts load with require. The constructor
 * registers all three openers and then puts json and pb into globals for the scripts, while lpeg
 * is required only by its own test. The protobuf tests compare against Google's C# implementation
 * or against bytes written out by hand, and some load schemas at run time.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;
using LuaBinding;
using Orlith;
using Xunit;

namespace Tests;

public class ModuleTests : LuaFixture
{
    /// <summary>
    /// The base class has already created the environment when this runs. The openers must be
    /// registered before the require calls in the last line.
    /// </summary>
    public ModuleTests()
    {
        Lua.Preload("rapidjson", RapidJson.Open);
        Lua.Preload("lpeg", Lpeg.Open);
        Lua.Preload("pb", Protobuf.Open(CommonReflection.Descriptor, TestMessage.Descriptor.File, OrderOption.Descriptor.File));
        Run("json = require('rapidjson') pb = require('pb')");
    }

    /// <summary>
    /// 9007199254740993 is 2^53 + 1, which a double cannot hold, so integers must not pass through
    /// floating point. 5.0 must keep its fraction, and the empty object and the empty array must
    /// stay distinct. Sorted keys make the output comparable.
    /// </summary>
    [Theory]
    [InlineData("""{"a":[1,2.5,"x\n中",true,null],"b":{},"c":[]}""")]
    [InlineData("""[9007199254740993,5.0,-1,1E+30]""")]
    [InlineData("\"text\"")]
    public void Json_comes_back_as_it_was(string text) =>
        Assert.Equal(text, Run("return json.encode(json.decode(...), { sort_keys = true })", text));

    /// <summary>
    /// Only a table with keys 1 to n and no gap becomes an array. An empty table is an object
    /// unless json.array made it, and a gap or any other key turns integer keys into strings.
    /// </summary>
    [Theory]
    [InlineData("{ 1, 2, 3 }", "[1,2,3]")]
    [InlineData("{}", "{}")]
    [InlineData("json.array()", "[]")]
    [InlineData("json.object({ 'a' })", """{"1":"a"}""")]
    [InlineData("{ 1, nil, 3, x = json.null }", """{"1":1,"3":3,"x":null}""")]
    [InlineData("{ 'a', 'b', nil, 'd', [0] = 'z' }", """{"0":"z","1":"a","2":"b","4":"d"}""")]
    [InlineData("{ 'a', nil, 'c', 'd', [9] = 'z' }", """{"1":"a","3":"c","4":"d","9":"z"}""")]
    public void Json_tells_arrays_from_objects(string table, string expected) =>
        Assert.Equal(expected, Run($"return json.encode({table}, {{ sort_keys = true }})"));

    [Fact]
    public void Broken_json_gives_nil_and_a_message_and_what_json_lacks_is_an_error()
    {
        Assert.Equal(true, Run("local v, e = json.decode('[1,') return v == nil and #e > 0"));
        // Text after a complete value is refused, and so is a lone surrogate. The C# and Lua
        // escapes together leave a single backslash before ud800 for the JSON parser.
        Assert.Equal(true, Run("return json.decode('1 2') == nil and json.decode('[\"\\\\ud800\"]') == nil"));
        Assert.Throws<LuaException>(() => Run("json.encode({ print })"));
        // The table contains itself, so encoding must stop with an error instead of recursing for
        // ever.
        Assert.Throws<LuaException>(() => Run("local t = {} t.t = t json.encode(t)"));
    }

    [Fact]
    public void Lpeg_matches_or_says_that_it_is_missing()
    {
        // The native library is optional. Without it, the test checks only that the error names
        // the package to install, and then returns.
        if (!System.Runtime.InteropServices.NativeLibrary.TryLoad("liblua5.4-lpeg.so.2", out _))
        {
            Assert.Contains("lua-lpeg", Assert.Throws<LuaException>(() => Run("require('lpeg')")).Message);
            return;
        }
        // The pattern skips "aa" and captures the digits, leaving the b unmatched.
        Assert.Equal("12", Run("local l = require('lpeg') return l.match(l.P('a')^0 * l.C(l.R('09')^1), 'aa12b')"));
        // l.V refers to a grammar rule, but there is no grammar around it.
        Assert.Throws<LuaException>(() => Run("local l = require('lpeg') l.P(l.V('x')):match('')"));
    }

    [Fact]
    public void A_message_comes_back_as_it_was()
    {
        var sent = MessageFiller.Fill<EnterData>(3);
        // The script decodes by the short type name and encodes by the full one, so both must
        // resolve. Byte arrays cross as Lua strings.
        using var encode = (LuaFunction)Run("return function(bytes) return pb.encode('Orlith.EnterData', pb.decode('EnterData', bytes)) end")!;
        var received = encode.As<Func<byte[], byte[]>>()(sent.ToByteArray());
        // Messages are compared rather than bytes, since field and map order may differ between
        // equal encodings.
        Assert.Equal(sent, EnterData.Parser.ParseFrom(received));
    }

    /// <summary>
    /// In the first case field 1 comes twice, once holding 1001 and once 1802, and the two merge
    /// into one message of four bytes. In the second both set the same inner field, so the later
    /// value 2 wins. In the OrderOption cases fields 1 and 2 share a oneof, so only the one sent
    /// last is written.
    /// </summary>
    [Theory]
    [InlineData("TestMessage", "0A0210010A021802", "0A0410011802")]
    [InlineData("TestMessage", "0A0210010A021002", "0A021002")]
    [InlineData("OrderOption", "0A0161120162", "120162")]
    [InlineData("OrderOption", "1201620A0161", "0A0161")]
    public void Messages_that_come_twice_merge_and_of_a_oneof_the_last_stays(string type, string sent, string expected)
    {
        using var recode = (LuaFunction)Run("return function(type, bytes) return pb.encode(type, pb.decode(type, bytes)) end")!;
        Assert.Equal(expected, Convert.ToHexString(recode.As<Func<string, byte[], byte[]>>()(type, Convert.FromHexString(sent))));
    }

    [Fact]
    public void A_float_arrives_behind_unknown_fields_of_every_kind()
    {
        // Field 100 as a number, as eight bytes, as a text and as four bytes.
        byte[] sent = [.. Convert.FromHexString("A0069601" + "A1060102030405060708" + "A206026162" + "A50601020304"), .. new SaleData { GotRatio = -1.5f }.ToByteArray()];
        Assert.Equal(-1.5, Run("sale = pb.decode('SaleData', ...) return sale.gotRatio", sent));
        // The last five bytes are the float field alone, a one-byte tag and four bytes of value,
        // so the unknown fields are not written back.
        Assert.Equal(true, Run("return pb.encode('SaleData', sale) == ...", sent[^5..]));
    }

    [Fact]
    public void A_map_key_that_no_table_can_hold_is_an_error()
    {
        // Protobuf's own rules forbid float map keys, so the schema is put together as a
        // descriptor to get one in.
        var file = FileDescriptorProto.Parser.ParseJson("""
            { "name": "odd.proto", "syntax": "proto3", "messageType": [{
              "name": "Odd",
              "field": [{ "name": "m", "number": 1, "label": "LABEL_REPEATED", "type": "TYPE_MESSAGE", "typeName": ".Odd.MEntry" }],
              "nestedType": [{ "name": "MEntry", "options": { "mapEntry": true }, "field": [
                { "name": "key", "number": 1, "label": "LABEL_OPTIONAL", "type": "TYPE_FLOAT" },
                { "name": "value", "number": 2, "label": "LABEL_OPTIONAL", "type": "TYPE_INT32" }] }] }] }
            """);
        Run("pb.load(...)", new FileDescriptorSet { File = { file } }.ToByteArray());
        // 0A05 opens a map entry of five bytes, and 0D with 0000C07F sets its key to a float NaN,
        // which Lua refuses as a table key.
        Assert.Contains("NaN", Assert.Throws<LuaException>(() => Run("pb.decode('Odd', ...)", Convert.FromHexString("0A050D0000C07F"))).Message);
    }

    /// <summary>
    /// Decoding no bytes still lets the script read 0, an empty text and an empty list, while
    /// badges is nil. Encoding that table gives length 0 again.
    /// </summary>
    [Fact]
    public void Absent_fields_show_their_defaults_and_are_not_written() => Assert.Equal("0 '' nil 0 0", Run("""
        local m = pb.decode('ZadadivData', '')
        return m.totalExp .. " '" .. m.name .. "' " .. tostring(m.badges) .. ' ' .. #m.luckDraws .. ' ' .. #pb.encode('ZadadivData', m)
        """));

    [Theory]
    [InlineData("pb.decode('Nothing', '')")]
    [InlineData("pb.decode('EnterData', '\xff\xff')")]
    [InlineData("pb.decode('EnterData', '\x0a\x7f')")]
    [InlineData("pb.encode('EnterData', 5)")]
    public void What_is_no_message_is_an_error(string script) => Assert.Throws<LuaException>(() => Run(script));

    [Fact]
    public void Schemas_can_be_loaded()
    {
        // Sint32 stores -3 in zigzag form, and field number 300 needs a tag of two bytes.
        var file = new FileDescriptorProto
        {
            Name = "pets.proto",
            Syntax = "proto3",
            MessageType =
            {
                new DescriptorProto
                {
                    Name = "Pet",
                    Field =
                    {
                        new FieldDescriptorProto { Name = "age", Number = 1, Type = FieldDescriptorProto.Types.Type.Sint32, Label = FieldDescriptorProto.Types.Label.Optional },
                        new FieldDescriptorProto { Name = "mood", Number = 300, Type = FieldDescriptorProto.Types.Type.Enum, TypeName = ".Mood", Label = FieldDescriptorProto.Types.Label.Repeated },
                    },
                },
            },
            EnumType = { new EnumDescriptorProto { Name = "Mood", Value = { new EnumValueDescriptorProto { Name = "CALM", Number = 0 }, new EnumValueDescriptorProto { Name = "WILD", Number = 2 } } } },
        };
        Lua.Globals.Set("set", new FileDescriptorSet { File = { file } }.ToByteArray());
        // Encoding takes an enum value by name or by number, but decoding gives numbers: 'WILD'
        // comes back as 2, and pb.enum turns 2 into the name again.
        Assert.Equal("-3 2 WILD 0", Run("""
            pb.load(set)
            local pet = pb.decode('Pet', pb.encode('Pet', { age = -3, mood = { 'WILD', 0 } }))
            return pet.age .. ' ' .. pet.mood[1] .. ' ' .. pb.enum('Mood', 2) .. ' ' .. pet.mood[2]
            """));
        Run("pb.clear()");
        // After the clear, even the type's name is unknown.
        Assert.Null(Run("return pb.type('Pet')"));
    }
}
