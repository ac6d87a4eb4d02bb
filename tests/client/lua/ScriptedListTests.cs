/*
 * Checks that a Lua function can supply the rows of the list and grid views, and that the views
 * ask for no more rows than they need. One script builds a view of 200 by 200, initialises it with
 * 1000 entries, scrolls to entry 500, and notes after both steps which indices were requested. The
 * test compares the two groups with the expected ones through the calls recorded by ScriptedGame.
 */
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class ScriptedListTests(RunningClient client)
{
    /// <summary>
    /// A row is 100 long, so two fit into 200. A margin of 100 or one extra line adds a neighbour:
    /// 0 1 2 at the top, and 499 to 502 around 500. The plain grid places two by two. The staggered
    /// one has three columns of length 200, and as 500 = 3 * 166 + 2, the line holding it is 498
    /// 499 500.
    /// </summary>
    [Theory]
    [InlineData("ListView", "local o = UI.ListOptions() o.Margin = 100 view:Init(1000, provide, o)", "0 1 2, 499 500 501 502")]
    [InlineData("PullList", "view.Tail:add_Pulled(print) view.Tail:Finish() view:Init(1000, provide)", "0 1, 500 501")]
    [InlineData("GridView", "local o = UI.GridOptions() o.ExtraLines = 1 view.Cells.PerLine = 1 view:Init(1000, provide, o)", "0 1 2, 499 500 501 502")]
    [InlineData("PullGrid", "view.Cells = UI.GridSettings() view:Init(1000, provide)", "0 1 2 3, 500 501 502 503")]
    [InlineData(
        "StaggeredGrid",
        "local o = UI.StaggeredOptions() o.LengthOf = function() return 200 end view:Init(1000, provide, XKit.XT.CreateGridViewLayoutParam(0, 0, 3, 50), o)",
        "0 1 2, 498 499 500")]
    public void A_script_provides_the_items(string kind, string start, string provided)
    {
        using var game = new ScriptedGame(client);
        // The size is set before Init because it decides how many rows are requested, and the
        // start text comes after provide because it names it. The index is read from the item
        // before it is returned, so Take must already have set it. Indices are sorted, which
        // leaves the order of requests open, and emptied so that the second group holds what
        // scrolling added.
        Run($$"""
            local UI, indices = Vexa.UI, {}
            local view = Vexa.SceneObject('view'):AddComponent(UI.{{kind}})
            view.Transform.SizeDelta = Vexa.Vector2(200, 200)
            view:AddTemplate(Vexa.SceneObject('Row'):AddComponent(UI.Text).SceneObject)
            local function provide(index)
                local item = view:Take('Row')
                item:GetComponent(UI.Text).Content = 'entry ' .. index
                indices[#indices + 1] = item.Index
                return item
            end
            local function noteProvided() table.sort(indices) note(table.unpack(indices)) indices = {} end
            {{start}}
            noteProvided()
            view:ScrollTo(500)
            noteProvided()
            assert(view:GetItem(500):GetComponent(UI.Text).Content == 'entry 500' and view:GetItem(0) == nil)
            Vexa.EngineObject.DestroyImmediate(view.SceneObject)
            """);
        Assert.Equal(provided, TakeCalls());
    }
}
