/*
 * Checks the small components that time, layer, hide and pool effects. Each test describes an
 * effect as a text template, which the base class ships in a bundle and instantiates, and then
 * steps time by fixed amounts to see what moved, appeared or was logged. Where motion matters, the
 * clip moves its object by one unit per second, so a position tells how long it has played.
 */
using Orlith;
using Vexa;
using XKit;
using Xunit;

namespace Tests;

public class EffectControllerTests(RunningClient client) : EffectTest(client)
{
    /// <summary>
    /// The clip starts at x = 10, so x - 10 is the time played in seconds. Its event fires at time
    /// 0 and so reports the moment of the start.
    /// </summary>
    private static readonly (string, string) slide = ("slide.clip", "at.x: linear 0:10, 10:20\nevents: 0:OnEvent(7)");

    private static Transform[] Children(Component parent) => [.. Enumerable.Range(0, parent.Transform.ChildCount).Select(parent.Transform.GetChild)];

    [Fact]
    public void Delays_hold_the_first_frame_go_by_real_time_and_are_used_up()
    {
        var effect = Make<DelayAnimation>("""
            - Effect
              DelayAnimation
                AnimationArgs:
                  * animation: ./Empty
                  * delay: 1
                  * animation: ./Clip
                    delay: 0.45
                AnimatorArgs:
                  * animator: ./Empty
                  * animator: ./States
                    delay: 0.95
              - Clip
                Animation
                  clip: fx/slide.clip
                AnimationEventTrigger
              - States
                Animator
                  controller: fx/states.controller
                AnimationEventTrigger
              - Empty
                Animation
                Animator
            """, slide, ("states.controller", "sliding: fx/slide.clip"));
        var moved = Children(effect)[..2];
        foreach (var child in moved)
            child.GetComponent<AnimationEventTrigger>()!.OnTrigger += i => Tell(child.Name + i);
        float[] Places() => [.. moved.Select(static child => child.LocalPosition.x)];
        // Both objects already stand at the clip's first position, although neither has begun to
        // play.
        Assert.Equal([10, 10], Places());
        Step(2, 0.25);
        // The delay of 0.45 s runs out in the second frame, but the clip first advances, and fires
        // its event, in the third.
        AssertTold("");
        Step(1, 0.25);
        AssertTold("Clip7");
        Assert.Equal([10.25f, 10], Places(), Near);

        // The delay of 0.95 s runs out while game time stands still. By game time it would end
        // only in the last of these frames, and States would still be at 10.
        Time.TimeScale = 0;
        Step(2, 0.25);
        Time.TimeScale = 1;
        Step(1, 0.25);
        AssertTold("States7");
        Assert.Equal([10.5f, 10.25f], Places(), Near);
        // All the incomplete entries together lead to a single complaint.
        Assert.Contains("null == state[]", Assert.Single(Complaints));

        effect.SceneObject.SetActive(false);
        effect.SceneObject.SetActive(true);
        Step(1, 0.125);
        // After reactivation both start over without any delay, so 0.125 s brings both to 10.125.
        Assert.Equal([10.125f, 10.125f], Places(), Near);
    }

    private static bool Near(float a, float b) => MathF.Abs(a - b) < 0.001f;

    [Theory]
    [InlineData("slide", 15, 0)]
    [InlineData("other", 11, 2)]
    public void An_animation_starts_at_its_time(string name, float place, int complaints)
    {
        var effect = Make<AnimationStartTime>($"""
            - Effect
              AnimationStartTime
                startTime: 4
                animationName: {name}
                _animation: .
              Animation
                clip: fx/slide.clip
            """, slide);
        Step(4, 0.25);
        // Starting at 4 s and playing one more second gives 10 + 5 = 15. An unknown name leaves
        // the clip to play from its beginning, which gives 11 and two complaints.
        Assert.Equal(place, effect.Transform.LocalPosition.x, 0.001f);
        Assert.Equal(complaints, Complaints.Length);
    }

    [Fact]
    public void Effects_appear_after_their_delays_each_time_anew()
    {
        var effect = Make<AppearController>("""
            - Effect
              AppearController
                effects:
                  * ./A
                  * none
                  * ./B
                delay:
                  * 0
                  * 1
                  * 1.9
                  * 0
              - A
              - B
            """);
        for (var round = 0; round < 2; round++)
        {
            // Seven frames make 1.75 s, just short of B's delay of 1.9 s, and the eighth makes 2
            // s. The second round shows that reactivation hides B and counts its delay anew.
            Step(7, 0.25);
            Assert.Equal([true, false], Children(effect).Select(static child => child.SceneObject.ActiveSelf));
            Step(1, 0.25);
            Assert.True(Children(effect)[1].SceneObject.ActiveSelf);
            effect.SceneObject.SetActive(false);
            effect.SceneObject.SetActive(true);
        }
        // Neither the empty entry nor the surplus delay is complained about.
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_buff_shows_as_many_layers_as_it_has_stacks()
    {
        var buff = Make<BuffEffectController>("""
            - Effect
              BuffEffectController
                layers:
                  * ./A
                  * none
                  * ./B
                stop: ./End
                follower: ./End
              - A
                from: fx/layer
              - B
                from: fx/layer
              - End
                active: false
                at: 5, 0
            """, ("layer.tree", "- Layer\n  active: false\n  - Glow\n    MeshRenderer\n  - Sparks\n    ParticleSystem"));
        // Lists the active children in order, each with "m" if its mesh renderer is enabled and
        // "p" if its particles are emitting, so "A" alone is a layer that is active but stopped.
        string Shown() => string.Concat(Children(buff).Where(static child => child.SceneObject.ActiveSelf).Select(static child =>
            child.Name + (child.GetComponentInChildren<MeshRenderer>() is { Enabled: true } ? "m" : "") + (child.GetComponentInChildren<ParticleSystem>() is { IsEmitting: true } ? "p" : "")));
        buff.Init();
        // Init shows one layer and moves the buff to the place of its follower.
        Assert.Equal(("Amp", 5), (Shown(), buff.Transform.LocalPosition.x));
        buff.SetLayer(9);
        // A count beyond the number of layers shows all there are, and the empty entry is passed
        // over.
        Assert.Equal("AmpBmp", Shown());
        buff.Stop(0);
        // Indexes outside the layers do nothing. Setting the same count again does not restart
        // layer A either.
        buff.Stop(-1);
        buff.Play(3);
        buff.SetLayer(9);
        Assert.Equal("ABmp", Shown());
        // A layer that has lost its mesh renderer must still be able to stop.
        EngineObject.DestroyImmediate(buff.Transform.Find("B/Glow")!.SceneObject);
        buff.SetLayer(0);
        // At zero stacks the layers stop but stay active, the stop effect appears and the buff is
        // marked as being destroyed.
        Assert.Equal(("ABEnd", true), (Shown(), buff.during_destory));
    }

    [Fact]
    public void Only_particles_that_were_hidden_are_shown_again()
    {
        var effect = Make<ParticleController>("- Effect\n  ParticleController\n" + string.Concat("ABC".Select(name => $"  - {name}\n    ParticleSystem\n")));
        var renderers = effect.GetComponentsInChildren<Renderer>();
        renderers[1].Enabled = false;
        effect.CatchEnabledRendering();
        // The second call finds everything hidden already and must not forget what the first one
        // hid.
        effect.CatchEnabledRendering();
        Assert.DoesNotContain(renderers, static renderer => renderer.Enabled);
        renderers[2].SceneObject.SetActive(false);
        effect.RevertEnabledRendering();
        renderers[2].SceneObject.SetActive(true);
        effect.RevertEnabledRendering();
        // The second renderer was off from the start. The third was on an inactive object during
        // the first revert, and the later one doesn't bring it back.
        Assert.Equal([true, false, false], renderers.Select(static renderer => renderer.Enabled));
    }

    [Fact]
    public void Scripts_set_up_read_tint_and_hide_particles()
    {
        using var game = new ScriptedGame(Client);
        ScriptedGame.Run("""
            local effect = Vexa.SceneObject('sparks')
            local system = effect:AddComponent(Vexa.ParticleSystem)
            system.Main.StartSize = Vexa.MinMaxCurve(3)
            system.Shape.Kind = Vexa.EmitterShape.Box
            system:Emit(4)
            local one = system:GetParticles()[3]
            note(system.ParticleCount, one.StartSize)
            system:SetParticles({ one, one }, 2)
            note(system.ParticleCount)

            local renderer, block = effect:GetComponent(Vexa.Renderer), Vexa.MaterialPropertyBlock()
            block:SetColor('_Color', Vexa.Color.Red)
            renderer:SetPropertyBlock(block)
            block:Clear()
            renderer:GetPropertyBlock(block)
            effect:AddComponent(ParticleController):CatchEnabledRendering()
            note(block:GetColor('_Color').r, tostring(renderer.Enabled))
            Vexa.EngineObject.Destroy(effect)
            """);
        // The block was cleared after it was set, so the red that comes back shows that the
        // renderer keeps values of its own. Arguments of one note are joined by spaces, separate
        // notes by commas.
        Assert.Equal("4 3.0, 2, 1.0 false", ScriptedGame.TakeCalls());
    }

    [Fact]
    public void A_pool_is_filled_in_pairs_and_only_once()
    {
        var filler = Make<PassItem>("- Effect\n  PassItem\n    Path: fx/item\n    MaxNum: 5", ("item.tree", "- Item"));
        // Two items are there at once and two more come with each frame. Pairs are not split, so a
        // limit of 5 ends at 6.
        foreach (var expected in (int[])[2, 4, 6, 6])
        {
            Assert.Equal(expected, PoolUtil.Default.map["fx/item"].poolItemObjects.Count);
            Client.Host.Step();
        }
        filler.ClearData();
        // Switching the component off and on must not fill the pool again after it was cleared.
        filler.Enabled = false;
        filler.Enabled = true;
        Assert.False(PoolUtil.IsPoolExist("fx/item"));
    }
}
