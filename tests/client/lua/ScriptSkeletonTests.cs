/*
 * Tests the skeleton animation helpers of XT and the component that plays animations at random.
 * The constructor makes a bundle with one skeleton and two prefabs, starts a game on it, and
 * defines Lua helpers. A test calls make first, which leaves the figure in the globals made,
 * figure and state for the later Run calls and for Dispose. Host.Step(n, 1) moves animations on by
 * n frames of one second, while random starts follow the wall clock instead.
 */
using Orlith;
using XKit;
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public sealed class ScriptSkeletonTests : IDisposable
{
    private readonly RunningClient client;
    private readonly BundleTree bundles;
    private readonly ScriptedGame game;

    public ScriptSkeletonTests(RunningClient client)
    {
        this.client = client;
        // The bundle must exist before the game that loads from it. The animations last one
        // second, so a few steps finish them, and equal range limits of 40 take the chance out of
        // the random delay.
        bundles = new(client, "", ("figures.ab",
        [
            ("figures/elf.skeleton", "animation idle\n  length: 1\nanimation move\n  length: 1\nanimation wave\n  length: 1"),
            ("figures/walker.tree", "- walker\n  SkeletonGraphic\n    data: figures/elf.skeleton\n    animation: idle"),
            ("figures/waver.tree", """
                - waver
                  SkeletonAnimation
                    data: figures/elf.skeleton
                  RandomQuillonAnimation
                    rangeMin: 40
                    rangeMax: 40
                    animationsName:
                      * wave
                """),
        ]));
        game = new(client);
        Run("""
            XT = XKit.XT
            function make(name, type)
              made = XKit.PrefabCacheUtil.CreateObjectFromPrefabPathWithParent('figures/' .. name, nil)
              figure = made:GetComponent(type)
              state = figure.State
            end
            function playing() return state:Current(0).Animation.Name end
            """);
    }

    public void Dispose()
    {
        // The order matters: destroying the figure needs running scripts, and the bundle goes last
        // because figure and game use it. A test may have destroyed the figure already.
        Run("Vexa.EngineObject.DestroyImmediate(made)");
        game.Dispose();
        bundles.Dispose();
    }

    [Fact]
    public void An_action_plays_on_an_idle_figure_only_and_reports_when_it_is_idle_again()
    {
        Run("make('walker', Vexa.Quillon.SkeletonGraphic)");
        // The figure and the helper must share one data object, which is found by its path without
        // the extension. An empty path, or one that leads to something other than a skeleton,
        // gives nil.
        Assert.Equal(true, Run("return figure.Data == XT.GetSkeletonData('figures/elf') and XT.HaveQuillonAni(state, 'wave') and not XT.HaveQuillonAni(state, 'fly')"));
        Assert.Null(Run("return XT.GetSkeletonData('') or XT.GetSkeletonData('figures/walker')"));

        // The callback gets the given number 7 after the figure has gone back to idle, hence "7
        // idle". The second action comes while wave still plays, so it is refused with nil and its
        // callback is never called.
        Run("XT.QuillonPlayAction(state, 'wave', 0, false, 7, function(index) note(index, playing()) end, true)");
        Assert.Null(Run("return XT.QuillonPlayAction(state, 'move', 0, false, 8, note, true)"));
        Assert.Contains("Log: others animations are playing", client.Log);
        client.Host.Step(3, 1);
        Assert.Equal("7 idle", TakeCalls());

        // With false at the end the figure doesn't return to idle: wave stays on the track and the
        // callback with 9 is not called. The one note comes from the Completed event.
        Run("XT.QuillonPlayAction(state, 'wave', 0, false, 9, note, false):add_Completed(function(entry) note(entry.Animation.Name) end)");
        client.Host.Step(3, 1);
        Assert.Equal(("wave", "wave"), (TakeCalls(), Run("return playing()")));
        // wave is still on the track here and would block a new action; playing 'empty' first
        // makes the figure free for one.
        Assert.NotNull(Run("XT.QuillonPlay(state, 'empty', 0, false, true) return XT.QuillonPlayAction(state, 'move', 0, true, 0, nil, true)"));
    }

    /// <summary>
    /// Covers a missing state, an empty name, a missing transform and a missing graphic. None may
    /// throw, and the figure must still play idle afterwards.
    /// </summary>
    [Theory]
    [InlineData("XT.QuillonPlay(nil, 'wave', 0, false, true)", "null == quillonAniStae")]
    [InlineData("XT.QuillonPlayAction(state, '', 0, false, 0, nil, true)", "name IsNullOrEmpty")]
    [InlineData("XT.QuillonMoveTo(nil, figure, Vexa.Vector3.One, 1)", "null == transform")]
    [InlineData("XT.QuillonMoveTo(made.Transform, nil, Vexa.Vector3.One, 1)", "null == graphic")]
    public void What_is_missing_is_logged_and_changes_nothing(string call, string line)
    {
        Assert.Equal("idle", Run($"make('walker', Vexa.Quillon.SkeletonGraphic) {call} return playing()"));
        Assert.Contains("Error: " + line, client.Log);
    }

    [Fact]
    public void The_state_of_a_destroyed_figure_is_missing()
    {
        // The Lua variable state outlives the figure. A helper that checks its argument sees null
        // and logs it; one that doesn't raises an error, which pcall catches and select(2, ...)
        // picks out as text.
        Assert.Null(Run("make('walker', Vexa.Quillon.SkeletonGraphic) XT.DestroyImmediate(made) return XT.QuillonPlay(state, 'wave', 0, false, true)"));
        Assert.Contains("Error: null == quillonAniStae", client.Log);
        Assert.Contains("missing object", (string)Run("return select(2, pcall(XT.HaveQuillonAni, state, 'wave'))")!);
    }

    [Theory]
    [InlineData(100, -1)]
    [InlineData(-100, 1)]
    [InlineData(0, 2)]
    public void A_figure_looks_where_it_walks_and_rests_there(int x, double scale)
    {
        // The target is an offset from the start at x = 5, so 100 ends at 105. Starting with
        // ScaleX 2 tells a figure that was left alone from one that was turned: right gives -1,
        // left gives 1, and no way to go keeps 2.
        Run($"make('walker', Vexa.Quillon.SkeletonGraphic) figure.ScaleX = 2 made.Transform.Position = Vexa.Vector3(5, 0) XT.QuillonMoveTo(made.Transform, figure, Vexa.Vector3({x}, 0), 3)");
        // After two of the three seconds the figure is still on its way; the last one brings it to
        // the target and back to idle.
        client.Host.Step(2, 1);
        Assert.Equal(("move", scale), (Run("return playing()"), Run("return figure.ScaleX")));
        client.Host.Step(1, 1);
        Assert.Equal(("idle", 5.0 + x), (Run("return playing()"), Run("return made.Transform.Position.x")));
    }

    [Fact]
    public void Random_animations_come_by_the_wall_clock_from_one_start_to_the_next()
    {
        Run("""
            make('waver', Vexa.Quillon.SkeletonAnimation)
            random = made:GetComponent(Orlith.RandomQuillonAnimation)
            random:add_OnStart(function(name) note('start', name) end)
            random:add_OnComplete(function(name) note('complete', name, playing()) end)
            """);
        // The first start is due after 40 seconds: 30 are too few, 30 + 11 are enough. The count
        // begins anew with that start, so 30 more bring nothing. The animation itself doesn't
        // follow the wall clock and is completed by the one-second frame below.
        Assert.Equal(["", "start wave", ""], [After(30), After(11), After(30)]);
        client.Host.Step(1, 1);
        Assert.Equal("complete wave idle", TakeCalls());
        // The time switched off doesn't count. 30 seconds had passed before it, so 1 more is too
        // few and another 10 make 41, which starts wave; had the 99 counted, After(1) would have
        // started it.
        Run("random:SetValid(false)");
        Assert.Equal("", After(99));
        Run("random:SetValid(true)");
        Assert.Equal(["", "start wave"], [After(1), After(10)]);

        // Settings that make no sense are never thrown about.
        var random = (RandomQuillonAnimation)Run("return random")!;
        (random.AnimationsName, random.RangeMin, random.RangeMax) = (["fly"], 0, -1);
        // The animation doesn't exist and the upper limit lies below the lower one. Even so, three
        // further rounds may log the missing name just once and report no start.
        client.Log.Clear();
        Assert.Equal(["", "", ""], [After(41), After(1), After(1)]);
        Assert.Equal(["Error: The skeleton \"elf\" has no animation \"fly\"."], client.Log);

        // Makes the component believe that the seconds have passed by moving the last recorded
        // time back, and then runs one ordinary frame so that it looks at the clock. The result is
        // what the scripts noted in that frame.
        string After(int seconds)
        {
            TimeUtil.lastTime -= TimeSpan.FromSeconds(seconds);
            client.Host.Step();
            return TakeCalls();
        }
    }
}
