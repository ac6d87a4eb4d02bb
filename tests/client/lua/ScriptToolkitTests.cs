/*
 * Tests the toolkit classes, XT above all, mostly through Lua, so that the conversion of arguments
 * and results is tested along with the answers. The constructor starts a game and defines short
 * Lua helpers that the expressions in Answers are built from. Cases that need files, scene objects
 * or several steps have tests of their own, and some of these call XT directly from C#. Objects,
 * folders and flags outlive a test's game, so tests remove or reset many of them at their end.
 */
using Brenn.Basic;
using Vexa;
using Vexa.UI;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

/// <summary>The toolkit as scripts use it.</summary>
public sealed class ScriptToolkitTests : IDisposable
{
    private readonly RunningClient client;
    private readonly ScriptedGame game;

    public ScriptToolkitTests(RunningClient client)
    {
        this.client = client;
        // round fixes three decimals, so float noise can't upset a comparison. list fills a C#
        // list, and join reads one from 0 to #l - 1, because its indices don't start at 1 as Lua's
        // do. at marks its object for destruction at once, but Destroy waits for the end of the
        // frame, so the Transform can still be used in the same expression.
        game = new ScriptedGame(client, """
            XT = XKit.XT
            function V(x, y, z) return Vexa.Vector3(x, y, z) end
            function G(x, y, z) return Brenn.Basic.Math.GVector3(x, y, z) end
            function round(v) return string.format('%.3f %.3f %.3f', v.x, v.y, v.z) end
            function list(type, ...) local l = type() for _, v in ipairs { ... } do l:Add(v) end return l end
            function at(x, y, z) local t = Vexa.SceneObject('at').Transform XT.SetPos(t, x, y, z) Vexa.EngineObject.Destroy(t.SceneObject) return t end
            function join(l) local t = {} for i = 0, #l - 1 do t[i + 1] = tostring(l[i]) end return table.concat(t, ' ') end
            """);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Results are compared with their type: Lua integers arrive as long and floats as double,
    /// hence 10L beside 0.0. Where a function returns nothing, "f() or g()" goes on to g, so one
    /// expression can do a thing and read it back. Numbers wrap instead of failing: 2147483648
    /// becomes -2147483648. RotateToAngle takes the short way round: from 10 towards 350 a step of
    /// 5 gives 5, and a step of 30, larger than the 20 degrees between them, stops at 350.
    /// </summary>
    [Theory]
    [InlineData("XT.CombinPath('a/', 'b', '', 'c\\\\d')", "a/b/c/d")]
    [InlineData("XT.CombinPath('a///b')", "a//b")]
    [InlineData("XT.CombinPath('x', 0.1 + 0.2)", "x/0.3")]
    [InlineData("XT.ParseStr('##0##.##1##-##2##', 3, 12, 15)", "3.12-15")]
    [InlineData("XT.ParseStr('##0##', '##1##', 'x')", "x")]
    [InlineData("XT.StringFormat('{0:F2} {1} {{}}', 1.5, 0.1 + 0.2)", "1.50 0.3 {}")]
    [InlineData("XT.StrCombine('a', 1, true)", "a1True")]
    [InlineData("XT.Str2Int32('2147483648')", -2147483648L)]
    [InlineData("XT.Str2Int32('-2147483649')", 2147483647L)]
    [InlineData("XT.Str2UInt32('-1')", 4294967295L)]
    [InlineData("XT.Str2Int64(' 42 ')", 42L)]
    [InlineData("XT.Str2Int64('12a')", 0L)]
    [InlineData("join(XT.SplitStringToInt('1,,2,', ','))", "1 0 2 0")]
    [InlineData("XT.FullPathToAssetsPath('a/Assets/b')", "Assets/b")]
    [InlineData("XT.StringTryGetSub('a/Assets/b', 'Assets', false)", "/b")]
    [InlineData("#XT.GetTimeYMDHM()", 12L)]
    [InlineData("XT.CensorName('李')", true)]
    [InlineData("XT.CensorName('a\u0301')", false)]
    [InlineData("XT.CensorName('😀')", false)]
    [InlineData("XT.CensorName('^')", false)]
    [InlineData("XT.CensorStr('')", false)]
    [InlineData("XT.MD5ByString('中')", "AED1DFBC31703955E64806B799B67645")]
    [InlineData("#XT.MD5ByFile('/none') > 32", true)]
    [InlineData("XT.GetVersionInfoString()", "3.0-0")]
    [InlineData("XT.IsMobile() and XT.IsPlatform() and not XT.IsEditor()", true)]
    [InlineData("XT.GetDeviceRandomToken() == XT.GetDeviceRandomToken()", true)]
    [InlineData("XT.IsNearly(1, 1.0005) and not XT.IsNearly(1, 1.001)", true)]
    [InlineData("XT.Clamp(5, 10, 0)", 10L)]
    [InlineData("XT.Clamp(-5, 0, 2.5)", 0.0)]
    [InlineData("XT.Abs(-3)", 3L)]
    [InlineData("XT.GetAngleWithVector3(V(1, 0, 0), V(0, 5, 1))", 90.0)]
    [InlineData("XT.GetAngleWithVector3(V(0, 0, 1), V(1, 0, 0))", 270.0)]
    [InlineData("XT.GetAngleWithVector3(V(1, 0, 0), V(1, 0, 0))", 360.0)]
    [InlineData("round(XT.Forward2Euler(G(1, 0, 0)))", "360.000 90.000 0.000")]
    [InlineData("round(XT.Forward2Euler(G(0, 1, 0)))", "270.000 0.000 0.000")]
    [InlineData("round(XT.Euler2Forward(G(-90, 0, 0)))", "0.000 1.000 0.000")]
    [InlineData("XT.RotateToAngle(10, 350, 30, 1)", 350.0)]
    [InlineData("XT.RotateToAngle(10, 350, 5, 1)", 5.0)]
    [InlineData("XT.RotateToAngle(350, 10, 5, 1)", 355.0)]
    [InlineData("XT.RotateToAngle(90, 100, 5, 1)", 95.0)]
    [InlineData("round(XT.GetPosOnPlaneXZ(V(0, 10, 0), V(1, 5, 1)))", "2.000 0.000 2.000")]
    [InlineData("round(XT.GetPosOnPlane(V(0, 10, 0), V(1, 5, 1), 5))", "1.000 5.000 1.000")]
    [InlineData("round(XT.GetForwardDis(V(1, 0, 0), V(5, 0, 0), 2))", "3.000 0.000 0.000")]
    [InlineData("XT.GetRotYByTransForward(at(1, 0, 0), V(2, 0, 1), 90) .. ' ' .. XT.GetRotYByTransForward(at(0, 0, 0), V(-1, 0, 0), 30)", "45.0 -30.0")]
    [InlineData("XT.GetDisOfTwoTrans(at(1, 0, 0), at(4, 4, 0)) + XT.GetDisOfTwoTrans(at(1, 0, 0), nil)", 5.0)]
    [InlineData("XT.SetPlayerPrefsString('hint', 'seen') or XT.GetPlayerPrefsString('hint', '') .. XT.GetPlayerPrefsString('other', '?')", "seen?")]
    [InlineData("XT.CopyString('码') or XT.PasteString()", "码")]
    [InlineData("LuaDebugTool.getValue(list(Brenn.Basic.IntSeq, 4, 5), '1')", 5L)]
    [InlineData("Tool.ProfileWatchStart('map') or LuaDebugTool.getValue(Tool.profileWatches, 'map').watchID", "map")]
    [InlineData("pcall(Tool.PrintObjectMemory, V(1, 2, 3))", true)]
    [InlineData("Brenn.Basic.Json.Create('{\"a\":[5,6]}').a[1]", 6L)]
    [InlineData("Tool.MemToString(1024) .. Tool.MemToString(-2048) .. Tool.MemToString(1048577 * 3)", "1024B-2K3.000003M")]
    public void Answers(string expression, object expected) => Assert.Equal(expected, Run($"return {expression}"));

    [Fact]
    public void A_weighted_draw_takes_each_entry_once_and_keeps_the_rest_in_front()
    {
        // Two entries are asked for, but a has weight 0 and can't be drawn, so b comes alone. The
        // lists passed in keep all their entries, and ids and weights stay in step with each
        // other.
        Assert.Equal("b|a b|0 5", Run("""
            local ids, weights = list(Brenn.Basic.TextSeq, 'a', 'b'), list(Brenn.Basic.IntSeq, 0, 5)
            return join(XT.RandomWithWeightNoRepeat(ids, weights, 2)) .. '|' .. join(ids) .. '|' .. join(weights)
            """));
        // Asking for 9 of 4 gives the 4 there are, without repeats. Their order is random, so they
        // are sorted before the comparison.
        var drawn = XT.RandomWithWeightNoRepeat(new Seq<int>([1, 2, 3, 4]), new Seq<int>([1, 1, 1, 1]), 9);
        Assert.Equal([1, 2, 3, 4], drawn.Order());
    }

    [Fact]
    public void A_folder_is_copied_also_into_itself()
    {
        var root = Application.PersistentDataPath + "/tree";
        // The target of the copy will lie inside the deepest source folder, where a copy that
        // lists folders while it writes them would find its own output and never end.
        Directory.CreateDirectory(root + "/sub/deep");
        File.WriteAllText(root + "/sub/a", "a");
        Assert.True(XT.CopyDirectory(root, root + "/sub/deep/copy/", false));
        // sub/deep is there but empty: the copy has not taken itself along.
        Assert.Equal(["sub", "sub/a", "sub/deep"], Directory.GetFileSystemEntries(root + "/sub/deep/copy", "*", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(root + "/sub/deep/copy", path)).Order());
        // Copying a folder onto itself is refused, and the file must keep its text. A source that
        // doesn't exist, in contrast, counts as success.
        Assert.False(XT.CopyDirectory(root + "/sub", root + "/sub", true));
        Assert.Equal("a", File.ReadAllText(root + "/sub/a"));
        Assert.True(XT.CopyDirectory(root + "/none", root + "/new", true));
        Directory.Delete(root, true);
    }

    [Fact]
    public void Only_developers_start_programs()
    {
        var trace = Application.PersistentDataPath + "/started";
        // First as in an ordinary build: the program must not start, and the attempt is logged as
        // an error.
        Run($"XT.ProcessCommand('touch', '{trace}')");
        Assert.False(File.Exists(trace));
        Assert.Contains(client.Log, line => line.StartsWith("Error") && line.Contains("ProcessCommand"));
        // The flag is set for this one call and taken back before the check, so that a failing
        // check can't leave it on. The file is looked for at once, so the test relies on the call
        // returning after the program has done its work.
        Application.IsDevelopmentBuild = true;
        Run($"XT.ProcessCommand('touch', '{trace}')");
        Application.IsDevelopmentBuild = false;
        Assert.True(File.Exists(trace));
    }

    [Fact]
    public void Places_go_from_the_world_to_the_screen_to_the_canvas_and_back()
    {
        var (width, height) = (client.Host.ScreenWidth, client.Host.ScreenHeight);
        // The middle of the screen is the origin of the canvas, in both directions, and the
        // screen's lower left corner lies half the canvas size away from it.
        Assert.Equal(Vector2.Zero, XT.GetLayoutUIAnchoredPosByScreenPos(width / 2f, height / 2f));
        Assert.Equal(new(width / 2f, height / 2f), XT.GetPosByAnchorePos(Vector2.Zero));
        Assert.Equal(-0.5f * XT.GetRealSize(), XT.ScreenPos2CanvasPos(Vector2.Zero));

        var point = new Vector3(1, 2, 3);
        var onScreen = DefaultSceneObjectInfo.MainCam.WorldToScreenPoint(point);
        var shown = XT.SwitchPosFromSceneToUI(point);
        // The two points differ in the world. What must agree is the pixel at which each one's own
        // camera shows it, within rounding.
        Assert.True(Vector2.Distance(onScreen, DefaultSceneObjectInfo.UICam.WorldToScreenPoint(shown)) < 0.01f);
        // The whole vector is compared, so the way back must restore the depth as well, which the
        // screen position alone would lose.
        Assert.True(Vector3.Distance(point, XT.SwitchPosFromUIToScene(shown)) < 0.01f);

        var element = new SceneObject("element", typeof(RectTransform));
        var rect = (RectTransform)element.Transform;
        rect.SetParent(DefaultSceneObjectInfo.CanvasUITrans, false);
        rect.AnchoredPosition = new(10, 20);
        // Counted from the canvas corner, the middle is half the size, the element's centre lies
        // (10, 20) further, and half its own size of 50 goes off again. Its corner is thus (-40,
        // -30) from the middle.
        var corner = XT.GetRealSize() * 0.5f + new Vector2(10 - 50, 20 - 50);
        Assert.True(Vector2.Distance(corner, XT.OrlithGetCanvasRect(rect).Position) < 0.01f);
        EngineObject.DestroyImmediate(element);
    }

    [Fact]
    public void A_marker_leaves_a_little_late_and_comes_back_inside()
    {
        var element = new SceneObject("marker", typeof(RectTransform));
        var marker = (RectTransform)element.Transform;
        var camera = DefaultSceneObjectInfo.MainCam;
        var canvas = DefaultSceneObjectInfo.CanvasUITrans;

        // The order of these calls matters, as 1.05 has two answers. A marker that is shown stays
        // a little beyond the edge at 1; at 1.2 it is hidden, and once hidden it has to come back
        // inside. The gap keeps it from flickering at the edge.
        Assert.Equal((true, true), Place(1.05f));
        Assert.Equal((false, false), Place(1.2f));
        Assert.Equal((false, false), Place(1.05f));
        Assert.Equal((true, true), Place(0.9f));
        var before = marker.AnchoredPosition;
        // The same place with a shift as small as 0.005 must leave the marker exactly where it
        // was.
        XT.SetUIRectPosAnyway(marker, camera.ViewportToWorldPoint(new(0.9f, 0.5f, 5)), camera, canvas, new(0.005f, 0));
        Assert.Equal(before, marker.AnchoredPosition);
        EngineObject.DestroyImmediate(element);

        (bool Shown, bool Moved) Place(float x)
        {
            // The old position has to be read before the call. Hiding is done by scale, so a scale
            // above 0 means shown, while the object itself stays active.
            var old = marker.AnchoredPosition;
            XT.SetUIRectPos(marker, camera.ViewportToWorldPoint(new(x, 0.5f, 5)), camera, canvas, Vector2.Zero);
            return (marker.LocalScale.x > 0, marker.AnchoredPosition != old);
        }
    }

    [Fact]
    public void Drags_go_to_the_nearest_ancestor_that_takes_them()
    {
        var list = new SceneObject("list", typeof(RectTransform), typeof(ScrollRect));
        var item = new SceneObject("item", typeof(RectTransform));
        var icon = new SceneObject("icon", typeof(RectTransform));
        item.Transform.SetParent(list.Transform);
        icon.Transform.SetParent(item.Transform);
        // The ScrollRect sits two levels above the icon, so the search has to pass the item, which
        // takes no drags.
        Assert.IsType<ScrollRect>(Assert.Single(XT.CalcDragParentList(icon.Transform)!));
        EngineObject.DestroyImmediate(list.GetComponent<ScrollRect>());
        // The two failures differ: ancestors without a receiver give an empty list, while an
        // object without a parent gives null.
        Assert.Empty(XT.CalcDragParentList(icon.Transform)!);
        Assert.Null(XT.CalcDragParentList(list.Transform));
        EngineObject.DestroyImmediate(list);
    }

    [Fact]
    public void Scene_objects_are_copied_cleared_and_reset()
    {
        // With these flags the copy's position is reset to 0 and its scale stays 3. A missing
        // original gives nil and a line in the log. %d would raise an error for a number with a
        // fraction, so it also checks that the values are whole.
        Assert.Equal("0 3 nil", Run("""
            local tools = Orlith.ToolForVexa
            local parent, original = Vexa.SceneObject('parent'), Vexa.SceneObject('original')
            original.Transform.LocalPosition = V(1, 2, 3)
            original.Transform.LocalScale = V(3, 3, 3)
            local copy = tools.InstantiateObj(original, parent.Transform, true, false, false)
            copy.Name = 'copy'
            return string.format('%d %d %s', copy.Transform.LocalPosition.x, copy.Transform.LocalScale.x, tools.InstantiateObj(nil, parent.Transform, true, true, true))
            """));
        Assert.Contains(client.Log, line => line.Contains("要加载的物体是空的"));
        // The copy is already a child of this parent, so clearing the parent takes the copy along.
        // Destroyed children leave with the frame, which is why a step comes before the count.
        Run("Orlith.ToolForVexa.SetTransformParent(Vexa.SceneObject.Find('parent/copy').Transform, Vexa.SceneObject.Find('parent').Transform, true, true)");
        client.Host.Step();
        Assert.Equal(true, Run("return Vexa.SceneObject.Find('parent').Transform.ChildCount == 0"));

        var path = Application.PersistentDataPath + "/notes/a.txt";
        // The second text is shorter, so any rest of the first would show. Comparing bytes also
        // shows that no byte order mark is written.
        Run($"Orlith.Writer.WriteCover('{path}', 'longer text') Orlith.Writer.WriteCover('{path}', '短')");
        Assert.Equal("短"u8.ToArray(), File.ReadAllBytes(path));
    }

    [Fact]
    public void A_curve_gives_its_height_over_another_object()
    {
        var hill = new SceneObject("hill").AddComponent<Orlith.CurveParser>();
        hill.aniCurve = new(new Keyframe(0, 0), new Keyframe(1, 2));
        hill.Transform.Position = new(10, 1, 0);
        // The last argument of Equal is the number of decimals compared, as the curve gives a
        // float.
        Assert.Equal(9, hill.GetCoordinateValue(4, hill.Transform, new(14, -7, 0)), 3);
        EngineObject.DestroyImmediate(hill.SceneObject);
    }

    /// <summary>
    /// The points are an ordinary Lua list, while the other tables map a time from 0 to 1 to an
    /// alpha or a colour. Alpha falls from 1 at 0 to 0 at 1, so it is 0.75 at 0.25; the single
    /// colour key makes the line red along its whole length.
    /// </summary>
    [Fact]
    public void A_line_takes_its_points_and_colours_from_plain_tables() => Assert.Equal("2 RGBA(1.000, 0.000, 0.000, 0.750)", Run("""
        local line = XT.GetAddComponent(at(0, 0, 0), Vexa.LineRenderer)
        XT.SetLineRender(line, true, { V(0, 0, 0), V(1, 0, 0) }, { [0] = 1, [1] = 0 }, { [0.5] = Vexa.Color.Red })
        return line.PositionCount .. ' ' .. tostring(line.ColorGradient:Evaluate(0.25))
        """));

    [Fact]
    public void Stopwatches_add_up_until_they_are_reset()
    {
        // The watch is stopped and started again between the two sleeps. At least 40 ms show that
        // the second start went on from the first 20; the wide upper limit is for slow machines.
        Run("Tool.ProfileWatchStart('w')");
        Thread.Sleep(20);
        Run("Tool.ProfileWatchStop('w', false) Tool.ProfileWatchStart('w')");
        Thread.Sleep(20);
        // Stopping a watch that was never started must not fail.
        Run("Tool.ProfileWatchStop('w', false) Tool.ProfileWatchStop('none', true)");
        Assert.InRange(Tool.profileWatches["w"].watch.ElapsedMilliseconds, 40, 4000);
        // With true, stopping also sets the sum back to 0, but the watch stays in the table under
        // its name.
        Run("Tool.ProfileWatchStop('w', true)");
        Assert.Equal(0, Tool.profileWatches["w"].watch.ElapsedMilliseconds);
    }
}
