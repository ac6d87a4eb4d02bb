/*
 * Guards what Lua scripts can reach in the client: which types and members are exported, how they
 * behave from a script and what stays closed. Each test opens a ScriptedGame, runs a piece of Lua
 * through Run and compares the value that comes back. Objects made by a script live in the shared
 * scene, so the tests destroy them again. A failure here usually means that a script in the game
 * would fail in the same way.
 */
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
        XKit.TouchEventData XKit.TouchInteractiveItem Orlith.RayCastTool NonBreakingSpaceTextComponent
        LinkImageText PolygonImage PolygonImageEdge TextSlingshot PrivacyAgreement
        ParticleController FXFlyToPoint Orlith.PassItem Orlith.RandomQuillonAnimation
        ColorGroup UIColorMask UIColorMask.CmState UIRectAlphaMask SoundValueConfig Tool LuaDebugTool LuaValueInfo
        """;

    [Fact]
    public void Scripts_reach_every_type_that_they_know()
    {
        using var game = new ScriptedGame(client);
        // A name that is not exported reads as nil, which Run returns as null.
        Assert.DoesNotContain(Names.Split([' ', '\n']), static name => Run($"return {name}") is null);
    }

    /// <summary>These are what scripts were promised; whatever else they get belongs in the lists beside them.</summary>
    [Fact]
    public void The_three_lists_are_closed() =>
        Assert.Equal((192, 39, 19), (GenWrapConfig.LuaCallClient.Count, GenWrapConfig.ClientCallLua.Count, GenWrapConfig.BlackList.Count));

    [Fact]
    public void Scripts_set_and_roll_a_rich_text()
    {
        using var game = new ScriptedGame(client);
        var text = new SceneObject("price").AddComponent<XKit.UI.UITextMesh>();
        // Tags are not characters, so "<b>1200</b>" counts 4. Rolling starts from what the two
        // numbers have in common, "12", and the digits behind it follow in later frames.
        Assert.Equal("4 12", Run("""
            local text = Vexa.SceneObject.Find('price'):GetComponent(Vexa.UI.SkaldText)
            XKit.XT.SetSkaldText(text, '<b>1200</b>')
            local count = text.CharacterCount
            XKit.XT.DOSkaldMeshNumerals(text, '1200', '1234')
            return count .. ' ' .. text.Content
            """));
        // Two steps of 0.3 seconds are enough for the roll to end on the exact target.
        client.Host.Step(2, 0.3);
        Assert.Equal("1234", text.Content);
        EngineObject.DestroyImmediate(text.SceneObject);
    }

    [Fact]
    public void Scripts_use_the_engine()
    {
        using var game = new ScriptedGame(client);
        // Vector3 takes two numbers and leaves z at 0, operators work on exported structs, and #
        // gives the length of a list.
        Assert.Equal("(3.00, 4.00, 0.00) 2", Run("""
            local o = Vexa.SceneObject('made')
            o.Transform.Position = Vexa.Vector3(1, 2) + Vexa.Vector3(2, 2)
            local ids = Brenn.Basic.IntSeq() ids:Add(4) ids:Add(5)
            XKit.LogMgr.LogError('a', nil)
            return tostring(o.Transform.Position) .. ' ' .. #ids
            """));
        Assert.Contains(client.Log, line => line.Contains("] a null\n"));
        // After its object is destroyed a script still holds a reference that is not nil.
        // XT.IsNull is the check that tells, and using the dead object raises an error, as tested
        // further down.
        Assert.Equal(true, Run("local o = Vexa.SceneObject.Find('made') Vexa.EngineObject.DestroyImmediate(o) return XKit.XT.IsNull(o) and o ~= nil"));
        // A member that is kept from scripts reads as nil, while assigning to a closed one raises
        // an error.
        Assert.Null(Run("return XKit.LogMgr.DoLog"));
        Assert.Throws<LuaException>(() => Run("XKit.SceneUtil.defalutCount = 2"));
        Assert.Equal("name x", Run("local item = XKit.ProfilerItem('x') local line = LuaDebugTool.getUserDataInfo(item)[0] return line.name .. ' ' .. LuaDebugTool.getValue(item, 'name')"));
        Assert.Contains("missing object", Assert.Throws<LuaException>(() => Run("local o = Vexa.SceneObject('x') Vexa.EngineObject.DestroyImmediate(o) o:SetActive(true)")).Message);
        // The routine runs to its first yield as soon as it is started, then once for each step: 1
        // + 3 = 4. It is kept in globals because a later Run needs the host and the counter.
        Run("host = Vexa.SceneObject('host'):AddComponent(LuaEnvoy) steps = 0 host:StartRoutine(function() while true do steps = steps + 1 coroutine.yield() end end)");
        client.Host.Step(3);
        // Lua integers arrive as long, hence 4L; comparing with an int would fail.
        Assert.Equal(4L, Run("Vexa.EngineObject.DestroyImmediate(host.SceneObject) return steps"));
    }

    [Fact]
    public void Scripts_call_the_helpers_as_methods_of_what_they_hold()
    {
        using var game = new ScriptedGame(client);
        // Extension methods are called with a colon on the object itself. The panel is 100 wide
        // around its centre and lies at 10, so its left edge is 10 - 50 = -40. IndexOfValue counts
        // from 0, unlike Lua, which makes "b" 1. The last call shows that IsTransActive answers
        // false for a destroyed transform and does not raise an error.
        Assert.Equal("-40.0 (3.00, 3.00, 3.00) (1.00, 2.00, 3.00) #FF000080 1 false", Run("""
            local panel, child = Vexa.SceneObject('panel', Vexa.RectTransform).Transform, Vexa.SceneObject('child')
            child.Transform:SetParentAndClear(panel)
            panel:SetTransUISize(100, 50)
            panel:SetLoalPos(10, 20, 0)
            panel:SetChildScaleQuick('child', 3)
            child:SetPos(1, 2, 3)
            local seen = {
              panel:GetLocalRect().x, tostring(child.Transform.LocalScale), tostring(child.Transform.Position),
              Brenn.Vexa5.ExternColor.hexToColor('#FF000080'):colorToHex(), XCommon.StringHelper.IndexOfValue({ 'a', 'b' }, 'b'),
            }
            Vexa.EngineObject.DestroyImmediate(panel.SceneObject)
            return table.concat(seen, ' ') .. ' ' .. tostring(panel:IsTransActive())
            """));
    }

    [Fact]
    public void Scripts_use_what_members_hand_out()
    {
        using var game = new ScriptedGame(client);
        // Covers types that scripts meet only through other members, such as the padding of a
        // layout group or an enum value. A Lua string serves as the byte array of the stream, and
        // the digest is that of "abc". ReadAsync must read as nil, since it is not exported.
        Assert.Equal("7 true 900150983CD24FB0D6963F7D28E17F72 nil", Run("""
            local row = Vexa.SceneObject('row', Vexa.RectTransform):AddComponent(Vexa.UI.HorizontalLayoutGroup)
            row.Padding = Vexa.RectOffset(7, 0, 0, 0)
            row.ChildAlignment = Vexa.UI.TextAnchor.MiddleCenter
            local stream = System.IO.MemoryStream('abc')
            local seen = { row.Padding.Left, tostring(Vexa.Application.Platform == Vexa.RuntimePlatform.Linux), XKit.XT.MD5ByStream(stream), tostring(stream.ReadAsync) }
            Vexa.EngineObject.DestroyImmediate(row.SceneObject)
            return table.concat(seen, ' ')
            """));
    }

    [Fact]
    public void Scripts_only_read_what_the_build_says_of_itself()
    {
        using var game = new ScriptedGame(client);
        // Listed one by one so that a property which becomes writable is noticed.
        foreach (var name in "IsDevelopmentBuild IsEditor IsPlaying Version DataPath StreamingAssetsPath PersistentDataPath TemporaryCachePath".Split(' '))
        {
            Assert.NotNull(Run($"return Vexa.Application.{name}"));
            // Assigns the property's own value, so even a write that got through would leave the
            // application unchanged for other tests.
            Assert.Contains("to write", Assert.Throws<LuaException>(() => Run($"Vexa.Application.{name} = Vexa.Application.{name}")).Message);
        }
    }
}
