/*
 * Drives the game's tween library from Lua and checks the values it leaves on scene objects. Both
 * tests start a ScriptedGame, build tweens through Run, advance the host by a chosen number of
 * frames and seconds, and then read the result back with another Run. What the scripts share
 * between those calls lives in Lua globals, because a local ends with its chunk.
 */
using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class ScriptTweenTests(RunningClient client)
{
    [Fact]
    public void Scripts_build_tweens_in_chains_with_their_own_functions()
    {
        // The game must exist before Run is called: its constructor ships the scripts that define
        // note and enters the game.
        using var game = new ScriptedGame(client);
        // After 0.75 s, Steps(2) gives 0.5, half of the path's length of 8, which is the corner
        // (4, 0). The number stands at 8 * 0.75 = 6, typing shows 3 of the 4 letters in "four"
        // since the tags do not count, and the fade, turned round by From, has risen from 0 to
        // 0.75. The counter appended last begins at 1 s, so it has noted nothing yet.
        Run("""
            local T, V = Vexa.Tweens, Vexa.Vector3
            box = Vexa.SceneObject('box')
            words = box:AddComponent(Vexa.UI.SkaldUIText)
            words.Content = '<b>four</b>'
            number, tint = 0, Vexa.Color.Black
            local shared = T.TweenParameters()
            shared.OwnEase = function(t) return t end

            T.Animate.Sequence(box):SetId('all')
              :Append(box.Transform:TweenLocalPath({ V(4, 0), V(4, 4) }, 1, T.PathShape.Straight):SetEase(T.Eases.Steps(2)))
              :Join(T.Animate.To(function() return number end, function(value) number = value end, 8, 1):SetAs(shared))
              :Join(T.Animate.To(function() return tint end, function(value) tint = value end, Vexa.Color.Red, 1):SetEase(T.Ease.Linear))
              :Join(words:TweenTyping(1))
              :Join(words:TweenFade(0, 1):From():SetAs(shared))
              :Append(T.VirtualTweens.Integer(1, 3, 1, note))
              :OnComplete(function() note('done') end)
            """);
        client.Host.Step(1, 0.75);
        Assert.Equal("(4.00, 0.00, 0.00) 6.0 0.75 3 0.75", Run("""
            return table.concat({ tostring(box.Transform.LocalPosition), number, tint.r, words.MaxVisibleCharacters, words.Alpha }, ' ')
            """));
        // Completing by id jumps over the counter's run: note hears the end value 3 once, with no
        // 1 or 2 before it, and then OnComplete.
        Assert.Equal(1L, Run("return Vexa.Tweens.Animate.Complete('all')"));
        Assert.Equal("3, done", TakeCalls());
        Run("Vexa.EngineObject.DestroyImmediate(box)");
    }

    /// <summary>
    /// Two frames of 0.75 s pass the one-second length, so a tween left running has reached its
    /// end. An image starts with a fill of 1, which is why 1 means "did not move" in the paused
    /// rows and "came back" in the ThereAndBack row. The row of 100 s can reach 0 just through
    /// CompleteAll.
    /// </summary>
    [Theory]
    [InlineData("Image", "it.FillAmount = 0 it:TweenFill(0.5, 1)", "it.FillAmount == 0.5")]
    [InlineData("SkaldUIText", "it:TweenFontSize(50, 1)", "it.FontSize == 50")]
    [InlineData("LayoutElement", "it:TweenPreferredSize(Vexa.Vector2(30, 40), 1)", "it.PreferredWidth == 30 and it.PreferredHeight == 40")]
    [InlineData("Image", "it:TweenFill(0, 1):SetEase(T.Eases.ThereAndBack(T.Ease.Linear))", "it.FillAmount == 1")]
    [InlineData("Image", "it:TweenFill(0, 1):TogglePause()", "it.FillAmount == 1")]
    [InlineData("Image", "it:TweenFill(0, 1) T.Animate.PauseAll()", "it.FillAmount == 1")]
    [InlineData("Image", "it:TweenFill(0, 1):Pause() T.Animate.PlayAll()", "it.FillAmount == 0")]
    [InlineData("Image", "it:TweenFill(0, 100) T.Animate.CompleteAll()", "it.FillAmount == 0")]
    public void Shortcuts_and_controls_reach_scripts(string component, string start, string reached)
    {
        using var game = new ScriptedGame(client);
        // T is local and visible to the start text in the same chunk, while it is a global so that
        // the later Run calls can find it.
        Run($"local T = Vexa.Tweens it = Vexa.SceneObject('box'):AddComponent(Vexa.UI.{component}) {start}");
        client.Host.Step(2, 0.75);
        Assert.Equal(true, Run("return " + reached));
        Run("Vexa.EngineObject.DestroyImmediate(it.SceneObject)");
    }
}
