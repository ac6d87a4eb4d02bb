using LuaBinding;
using Xunit;

namespace Tests;

public class ModuleTests : LuaFixture
{
    public ModuleTests()
    {
        Lua.Preload("rapidjson", RapidJson.Open);
        Lua.Preload("lpeg", Lpeg.Open);
        Run("json = require('rapidjson')");
    }

    [Theory]
    [InlineData("""{"a":[1,2.5,"x\n中",true,null],"b":{},"c":[]}""")]
    [InlineData("""[9007199254740993,5.0,-1,1E+30]""")]
    [InlineData("\"text\"")]
    public void Json_comes_back_as_it_was(string text) =>
        Assert.Equal(text, Run("return json.encode(json.decode(...), { sort_keys = true })", text));

    [Theory]
    [InlineData("{ 1, 2, 3 }", "[1,2,3]")]
    [InlineData("{}", "{}")]
    [InlineData("json.array()", "[]")]
    [InlineData("json.object({ 'a' })", """{"1":"a"}""")]
    [InlineData("{ 1, nil, 3, x = json.null }", """{"1":1,"3":3,"x":null}""")]
    public void Json_tells_arrays_from_objects(string table, string expected) =>
        Assert.Equal(expected, Run($"return json.encode({table}, {{ sort_keys = true }})"));

    [Fact]
    public void Broken_json_gives_nil_and_a_message_and_what_json_lacks_is_an_error()
    {
        Assert.Equal(true, Run("local v, e = json.decode('[1,') return v == nil and #e > 0"));
        Assert.Equal(true, Run("return json.decode('1 2') == nil"));
        Assert.Throws<LuaException>(() => Run("json.encode({ print })"));
        Assert.Throws<LuaException>(() => Run("local t = {} t.t = t json.encode(t)"));
    }

    [Fact]
    public void Lpeg_matches_or_says_that_it_is_missing()
    {
        if (!System.Runtime.InteropServices.NativeLibrary.TryLoad("liblua5.4-lpeg.so.2", out _))
        {
            Assert.Contains("lua-lpeg", Assert.Throws<LuaException>(() => Run("require('lpeg')")).Message);
            return;
        }
        Assert.Equal("12", Run("local l = require('lpeg') return l.match(l.P('a')^0 * l.C(l.R('09')^1), 'aa12b')"));
        Assert.Throws<LuaException>(() => Run("local l = require('lpeg') l.P(l.V('x')):match('')"));
    }
}
