/*
 * Checks FXFlyToPoint, which lets a burst of particles spread, draws them to a point and reports
 * through callbacks. StartMove begins a flight and the stepped frames carry it on: the fly
 * callback comes once in each frame of flight, and the end callback once when the time is up.
 * Tests read the particles' distances to the target and compare the order of the calls.
 */
using Vexa;
using Xunit;

namespace Tests;

public class FlyToPointTests(RunningClient client) : EffectTest(client)
{
    /// <summary>
    /// This is 5 units from the origin, where the particles start.
    /// </summary>
    private static readonly Vector3 target = new(3, 4);

    /// <summary>
    /// The lifetime of 60 s keeps all 20 particles alive throughout a test, so only the flight
    /// changes where they are.
    /// </summary>
    private static string Template(float speed) => $"""
        - Coins
          FXFlyToPoint
          ParticleSystem
            main:
              playOnAwake: false
              loop: false
              duration: 0.1
              startLifetime: 60
              startSpeed: {speed}
            emission:
              bursts:
                * count: 20
        """;

    private static float[] Distances(FXFlyToPoint effect) =>
        [.. effect.GetComponent<ParticleSystem>()!.GetParticles().Select(static p => Vector3.Distance(p.Position, target))];

    [Fact]
    public void Particles_spread_then_fly_and_land_on_time()
    {
        var effect = Make<FXFlyToPoint>(Template(speed: 2));
        // The returned total is 1.5 s of flight plus 0.5 s of spreading.
        Assert.Equal(2, effect.StartMove(target, 1.5f, 0.5f, () => Tell("end"), () => Tell("fly")));
        Step(1, 0.25);
        AssertTold("");
        // At speed 2 a particle is at most 0.5 from the origin after 0.25 s, so distances differ
        // by 1 at most.
        Assert.InRange(Distances(effect).Max() - Distances(effect).Min(), 0.1f, 1.01f);
        Step(5, 0.25);
        Assert.All(Distances(effect), static distance => Assert.InRange(distance, 0.02f, 1.7f));
        // Less time is left than this frame took.
        Step(1, 0.375);
        // The flight began in the frame that reached 0.5 s. Five frames up to 1.5 s and this one
        // make six calls; the end waits for the full 2 s.
        AssertTold("fly fly fly fly fly fly");
        Assert.Equal(new float[20], Distances(effect));
        Step(1, 0.125);
        AssertTold("end");
        Step(3, 0.25);
        AssertTold("");
        Assert.Equal(new float[20], Distances(effect));
    }

    [Fact]
    public void At_fixed_speed_the_longest_way_so_far_decides_the_end()
    {
        var effect = Make<FXFlyToPoint>(Template(speed: 0));
        effect.StartMove(target, 0, 0, () => Tell("end"), () => Tell("fly"), isFixedSpeed: true, fixedSpeed: 10);
        Step(9, 0.125);
        // With a time of 0 nothing moves and no callback comes, even at fixed speed.
        AssertTold("");
        Assert.All(Distances(effect), static distance => Assert.Equal(5, distance));

        effect.StartMove(target, 9, 0, () => Tell("end"), () => Tell("fly"), isFixedSpeed: true, fixedSpeed: 10);
        Step(3, 0.125);
        // Three frames at speed 10 cover 3.75 of the 5 units. The time of 9 plays no part here.
        Assert.Equal(1.25f, Distances(effect)[0], 0.001f);
        // A step of 2.5 would end as far beyond the point.
        Step(1, 0.25);
        AssertTold("fly fly fly end");
        Assert.Equal(0, Distances(effect).Max());

        effect.StartMove(target, 9, 0, () => Tell("end"), () => Tell("fly"), isFixedSpeed: true, fixedSpeed: 38);
        Step(1, 0.125);
        Assert.Equal(0, Distances(effect).Max());
        Step(3, 0.125);
        // The particles are there after one frame, yet the end comes only after four, at 0.5 s.
        // That is what the earlier flight needed for 5 units at speed 10.
        AssertTold("fly fly fly end");
    }

    [Fact]
    public void A_script_starts_the_next_flight_when_one_ends()
    {
        using var game = new ScriptedGame(Client);
        var dot = new Texture(2, 2);
        // Latin-1 maps each byte to one character, so the picture survives being passed as text.
        Ship(Template(speed: 1), ("dot.png", System.Text.Encoding.Latin1.GetString(dot.EncodeToPng())), ("plain.tree", "- Plain"));
        Assert.Null(FXFlyToPoint.Creat(Root, "fx/plain"));
        var effect = (FXFlyToPoint)ScriptedGame.Run("""
            local fly = FXFlyToPoint.Creat(nil, 'fx/effect')
            fly:GetComponent('ParticleSystem').Main.StartSize = Vexa.MinMaxCurve(7, 8)
            fly:ChangeParticleTexture('fx/dot')
            fly:StartMove(Vexa.Vector3(3, 4), 0.5, 0, function()
                note('there')
                fly:StartMove(Vexa.Vector3(0, 0), 0.5, 0, function() note('back') end, function() note('fly') end, true, false, 0)
            end, nil, false, false, 0)
            return fly
            """)!;
        Assert.Equal(("dot", 8), (effect.GetComponent<Renderer>()!.SharedMaterial!.MainTexture!.Name, effect.GetComponent<ParticleSystem>()!.Main.StartSize.Max));
        Step(4, 0.25);
        // The first flight ends at 0.5 s and starts the second from inside its own end callback.
        // That one flies at 0.75 s and ends at 1 s.
        Assert.Equal("there, fly, back", ScriptedGame.TakeCalls());
        // Only the second call passed true after the callbacks, and the effect is gone once that
        // flight ends.
        Assert.False(effect);
    }

    [Fact]
    public void Without_particles_the_end_comes_all_the_same()
    {
        Make<FXFlyToPoint>("- Coins\n  FXFlyToPoint").StartMove(target, 0.5f, 0, () => Tell("end"));
        Step(4, 0.25);
        // The time runs on without a particle system, so code that waits for the end is not left
        // hanging.
        AssertTold("end");
        Assert.Single(Complaints);
    }
}
