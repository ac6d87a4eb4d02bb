using LuaBinding;
using Vexa;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class ExportTests(RunningClient client)
{
    /// <summary>Scripts know these types by name: one that was renamed or is no longer exported breaks them.</summary>
    private const string Names = """
        XNetwork.LoginState XNetwork.LoginHelper XNetwork.LuaMessageDispatcher XNetwork.HttpService XCommon.StringHelper
        Brenn.Vexa5.ExternColor Brenn.Vexa5.ExternTransform Brenn.Vexa5.ExternGameObject
        XKit.TimeUtil XKit.SceneUtil XKit.ScheduleUtil XKit.LogMgr XKit.ProfilerItem XKit.ProfilerMgr XKit.LocalStore DefaultSceneObjectInfo
        XKit.LuaController XKit.XT XKit.ImageUtil LuaEnvoy ViewEnvoy Orlith.ToolForVexa Orlith.CurveParser Orlith.Writer
        XKit.FileLoader XKit.PrefabCacheUtil PlatformHelper XKit.UIEventListener XKit.UIDragListener
        XKit.UI.UISizeFitter XKit.UI.UIProgressBase XKit.UI.UIProgress XKit.UI.UIToggle XKit.UI.UISlider XKit.UI.UIText XKit.UI.UIDynamicText XKit.UI.UIImage
        Orlith.InputManager Orlith.MAudioType Orlith.CusUIToggle Orlith.SoundManager
        ColorGroup UIColorMask UIColorMask.CmState UIRectAlphaMask SoundValueConfig Tool LuaDebugTool LuaValueInfo
        """;

    [Fact]
    public void Scripts_reach_every_type_that_they_know()
    {
        using var game = new ScriptedGame(client);
        Assert.DoesNotContain(Names.Split([' ', '\n']), static name => Run($"return {name}") is null);
    }

    /// <summary>A member whose callback no Lua function can become is out of the scripts' reach.</summary>
    [Fact]
    public void Lua_functions_serve_as_every_callback_that_exported_members_take()
    {
        var taken = GenWrapConfig.LuaCallClient.Where(type => type.Assembly == typeof(XT).Assembly || type.Assembly == typeof(EngineObject).Assembly)
            .SelectMany(type => type.GetMethods().Where(method => !method.IsGenericMethod).SelectMany(method => method.GetParameters()).Select(parameter => parameter.ParameterType)
                .Concat(type.GetFields().Select(field => field.FieldType)))
            .Where(type => typeof(Delegate).IsAssignableFrom(type) && type != typeof(Delegate))
            .Distinct();
        var refused = taken.Where(type => !GenWrapConfig.Exports.Callbacks!.Any(known => known == type || type.IsGenericType && known == type.GetGenericTypeDefinition()));
        Assert.Empty(refused);
    }

    [Fact]
    public void Scripts_set_and_roll_a_rich_text()
    {
        using var game = new ScriptedGame(client);
        var text = new SceneObject("price").AddComponent<XKit.UI.UITextMesh>();
        Assert.Equal("4 12", Run("""
            local text = Vexa.SceneObject.Find('price'):GetComponent(Vexa.UI.SkaldText)
            XKit.XT.SetSkaldText(text, '<b>1200</b>')
            local count = text.CharacterCount
            XKit.XT.DOSkaldMeshNumerals(text, '1200', '1234')
            return count .. ' ' .. text.Content
            """));
        client.Host.Step(2, 0.3);
        Assert.Equal("1234", text.Content);
        EngineObject.DestroyImmediate(text.SceneObject);
    }

    [Fact]
    public void Scripts_use_the_engine()
    {
        using var game = new ScriptedGame(client);
        Assert.Equal("(3.00, 4.00, 0.00) 2", Run("""
            local o = Vexa.SceneObject('made')
            o.Transform.Position = Vexa.Vector3(1, 2) + Vexa.Vector3(2, 2)
            local ids = Brenn.Basic.IntSeq() ids:Add(4) ids:Add(5)
            XKit.LogMgr.LogError('a', nil)
            return tostring(o.Transform.Position) .. ' ' .. #ids
            """));
        Assert.Contains(client.Log, line => line.Contains("] a null\n"));
        Assert.Equal(true, Run("local o = Vexa.SceneObject.Find('made') Vexa.EngineObject.DestroyImmediate(o) return XKit.XT.IsNull(o) and o ~= nil"));
        Assert.Null(Run("return XKit.LogMgr.DoLog"));
        Assert.Equal("name x", Run("local item = XKit.ProfilerItem('x') local line = LuaDebugTool.getUserDataInfo(item)[0] return line.name .. ' ' .. LuaDebugTool.getValue(item, 'name')"));
        Assert.Contains("missing object", Assert.Throws<LuaException>(() => Run("local o = Vexa.SceneObject('x') Vexa.EngineObject.DestroyImmediate(o) o:SetActive(true)")).Message);
        Run("host = Vexa.SceneObject('host'):AddComponent(LuaEnvoy) steps = 0 host:StartRoutine(function() while true do steps = steps + 1 coroutine.yield() end end)");
        client.Host.Step(3);
        Assert.Equal(4L, Run("Vexa.EngineObject.DestroyImmediate(host.SceneObject) return steps"));
    }
}
