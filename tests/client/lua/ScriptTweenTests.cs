using Xunit;
using static Tests.ScriptedGame;

namespace Tests;

public class ScriptTweenTests(RunningClient client)
{
    [Fact]
    public void Scripts_build_tweens_in_chains_with_their_own_functions()
    {
        using var game = new ScriptedGame(client);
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
        Assert.Equal(1L, Run("return Vexa.Tweens.Animate.Complete('all')"));
        Assert.Equal("3, done", TakeCalls());
        Run("Vexa.EngineObject.DestroyImmediate(box)");
    }
}
