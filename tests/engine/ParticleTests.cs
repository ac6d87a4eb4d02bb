/*
 * Builds particle systems from short setting texts, runs them for exact times and checks how many
 * particles live, where they are and how they are drawn. Make turns the text into a tree file,
 * builds a template and instantiates it; Host.Step then moves time on, and the tests read the
 * system itself or the vertices that Drawn gets from its renderer. Most expected numbers follow
 * from rate, time and scale by hand.
 */
using Vexa;
using Xunit;

namespace Tests;

public class ParticleTests : TestWorld
{
    /// <summary>A copy of a template whose system has these settings; "|" begins a new line.</summary>
    private static ParticleSystem Make(string settings, string more = "")
    {
        // Settings are indented by four spaces, as lines below the component, and "more" by two,
        // beside the component on the object. So "main:|  loop: false" gives "main:" at four
        // spaces and "loop: false" at six, while "scale: 2" becomes a property of Effect.
        var text = $"- Effect\n  ParticleSystem\n    {settings.Replace("|", "\n    ")}\n  {more.Replace("|", "\n  ")}";
        return EngineObject.Instantiate(TreeFile.Read(text, "effect").Build(static (_, _) => null)[0]).GetComponent<ParticleSystem>()!;
    }

    /// <summary>
    /// Draws into a fresh list, so the result holds this system alone, as seen by a viewer who
    /// looks along "forward".
    /// </summary>
    private static DrawVertex[] Drawn(ParticleSystem system, Vector3 forward)
    {
        var list = new DrawList();
        system.GetComponent<ParticleSystemRenderer>()!.Draw(list, forward);
        return list.Vertices.ToArray();
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    /// <summary>
    /// The first burst names no time and comes at 0. In 2.55 seconds of one-second rounds it comes
    /// three times, the second at 0.5, 1.5 and 2.5, and the third at 1 and 2: 9 + 30 + 200 = 239.
    /// Without a loop it is 3 + 10 + 100 = 113, so a burst at the very end of the duration still
    /// counts.
    /// </summary>
    private const string Bursts = "emission:|  bursts:|    * count: 3|    * time: 0.5|      count: 10|    * time: 1|      count: 100";

    /// <summary>
    /// The times lie between two births, 2.55 between 2.5 and 2.6 for a rate of 10, so rounding in
    /// the sum of many frames cannot tip the count. With a lifetime of 1 only those born from 1.6
    /// to 2.5 are left, which makes 10.
    /// </summary>
    [Theory]
    [InlineData("", "emission:|  rate: 10", 2.55, 25, true)]
    [InlineData("loop: false", "emission:|  rate: 10.5", 2.55, 10, false)]
    [InlineData("startLifetime: 1", "emission:|  rate: 10", 2.55, 10, true)]
    [InlineData("maxParticles: 7", "emission:|  rate: 10", 2.55, 7, true)]
    [InlineData("playOnAwake: false", "emission:|  rate: 10", 2.55, 0, false)]
    [InlineData("duration: 0", "emission:|  rate: 10", 2.55, 25, true)]
    [InlineData("", Bursts, 0.45, 3, true)]
    [InlineData("", Bursts, 2.55, 239, true)]
    [InlineData("loop: false", Bursts, 2.55, 113, false)]
    public void As_many_are_born_in_one_slow_frame_as_in_many_quick_ones(string main, string emission, double seconds, int count, bool goesOn)
    {
        // The same span is cut into 1, 7 and 150 frames; 2.55 seconds become steps of 2.55, about
        // 0.364 and 0.017.
        foreach (var frames in (int[])[1, 7, 150])
        {
            // The case's own setting comes after the defaults, so a second "duration" or
            // "startLifetime" overrides the first.
            var system = Make($"main:|  duration: 1|  startLifetime: 9|  {main}|{emission}");
            Host.Step(frames, seconds / frames);
            Assert.Equal((count, goesOn), (system.ParticleCount, system.IsEmitting));
        }
    }

    [Theory]
    [InlineData("local", 100)]
    [InlineData("world", 0)]
    public void A_particle_flies_falls_turns_shrinks_and_fades_in_the_units_of_its_object(string space, float followed)
    {
        var system = Make($"main:|  simulationSpace: {space}|  startLifetime: 2|  startSpeed: 10|  startSize: 4|  startColor: #ff8000|  gravity: 6"
            + "|shape:|  angle: 0|overLife:|  size: linear 0:1, 1:0|  spin: 90|  color: white, #ffffff00", "scale: 2|turn: -90");
        // The particle is born before the object moves. In local space it follows by 100, in world
        // space it stays at z = 0.
        system.Emit(1);
        system.Transform.Position = new(0, 0, 100);
        Host.Step(4, 0.25);

        // 10 to the right and 3 down, 2 wide, all of it twice; its lower left corner has turned to the lower right.
        var corners = Drawn(system, Vector3.Forward);
        AssertNear(new(22, -8, followed), corners[0].Position);
        AssertNear(new(18, -4, followed), corners[2].Position);
        // After one of its two seconds the colour over life is halfway from opaque to clear, so
        // alpha is half of 255, cut to 127.
        Assert.Equal(new Color32(255, 128, 0, 127), corners[0].Color);
        // Seen from the side the square turns to face the viewer, so its corners share the x of
        // its centre, 20.
        Assert.All(Drawn(system, Vector3.Right), corner => Assert.Equal(20, corner.Position.x, 0.01f));
        // The second second brings its age to the lifetime of 2, and nothing is drawn any more.
        Host.Step(4, 0.25);
        Assert.Empty(Drawn(system, Vector3.Forward));
    }

    [Theory]
    [InlineData("radius: 2", 2, 2, 0, 180)]
    [InlineData("radius: 2|  angle: 60", 1, 2, 0, 30)]
    [InlineData("kind: sphere|  radius: 2", 2, 2, 2, 180)]
    [InlineData("kind: sphere|  radius: 2|  angle: 60", 1, 2, 1, 30)]
    [InlineData("kind: box|  size: 6, 2, 4|  angle: 20", 3, 1, 2, 10)]
    public void Particles_fill_their_shape_and_their_ranges(string shape, float x, float y, float z, float degreesFromUp)
    {
        // The range 1 to 3 is multiplied by a curve that starts at 2. Emission happens at time 0,
        // so sizes run from 2 to 6, as the last two checks expect. The limit is raised to let 5000
        // particles fill the shape to its edges.
        var system = Make($"main:|  maxParticles: 5000|  startSize: 1 to 3 * 0:2, 1:0|shape:|  {shape}");
        system.Emit(5000);
        // The largest value must come within a tenth of the limit and hardly pass it. With a limit
        // of 0, as for the depth of a flat shape, it must be exactly 0.
        void AssertReaches(float limit, Func<Particle, float> value) => Assert.InRange(system.GetParticles().Max(value), limit * 0.9f, limit * 1.001f);
        AssertReaches(x, static p => -p.Position.x);
        AssertReaches(y, static p => p.Position.y);
        AssertReaches(z, static p => p.Position.z);
        // The arc cosine of y is the angle to up only for a velocity of length 1, so these cases
        // leave the start speed alone. An angle of 60 spreads 30 to either side.
        AssertReaches(degreesFromUp, static p => float.RadiansToDegrees(MathF.Acos(p.Velocity.y)));
        AssertReaches(6, static p => p.StartSize);
        Assert.InRange(system.GetParticles().Min(static p => p.StartSize), 2, 2.1f);
    }

    [Fact]
    public void Particles_written_into_another_system_go_on_as_they_would_have()
    {
        const string Settings = "main:|  startLifetime: 0.5 to 2|  gravity: 3|overLife:|  spin: -90 to 90|  size: 1 to 2";
        var (first, second) = (Make(Settings), Make(Settings));
        second.Stop();
        first.Emit(50);
        Host.Step(20);
        // The count of 99 is more than the 50 particles that were emitted, and the equal lists
        // below show that no others are made up.
        second.SetParticles(first.GetParticles(), 99);
        Host.Step(40);
        // Some must have died and some must live, or the comparisons below would prove little.
        Assert.InRange(second.ParticleCount, 1, 49);
        Assert.Equal(first.GetParticles(), second.GetParticles());
        Assert.Equal(Drawn(first, Vector3.Forward), Drawn(second, Vector3.Forward));
        Assert.Equal(1, first.GetParticles(new Particle[1]));
    }

    [Fact]
    public void An_effect_is_played_stopped_and_cleared_with_the_systems_below_it()
    {
        var system = Make("emission:|  rate: 10", "- Group|  - Sparks|    ParticleSystem|      emission:|        rate: 20");
        // Index 0 is the system of the object itself; the sparks sit two levels down, below a
        // group that has no system.
        var sparks = system.GetComponentsInChildren<ParticleSystem>()[1];
        (int, int) After(double seconds)
        {
            Host.Step(1, seconds);
            return (system.ParticleCount, sparks.ParticleCount);
        }
        // 0.52 seconds give 5.2 births at a rate of 10 and 10.4 at 20, of which the whole ones
        // count.
        Assert.Equal((5, 10), After(0.52));
        system.Stop();
        Assert.Equal((5, 10), After(0.3));
        // Nothing has been born since the stop, so the system counts as playing only until its
        // last particles have died.
        Assert.Equal(((0, 0), false), (After(1), system.IsPlaying));
        system.Play();
        Assert.Equal((5, 10), After(0.52));
        system.Clear(withChildren: false);
        // Clearing removes the particles but leaves the clock running: at 0.62 seconds the sixth
        // birth is the only new one, while the sparks, which were not cleared, reach 12.
        Assert.Equal((1, 12), After(0.1));
        system.SceneObject.SetActive(false);
        Assert.Equal((0, 0), After(0.1));
        system.SceneObject.SetActive(true);
        // Switching the object on again starts from zero, so 0.12 seconds give 1 and 2.
        Assert.Equal((1, 2), After(0.12));
    }

    [Fact]
    public void A_template_made_from_another_changes_only_the_settings_that_it_names()
    {
        var original = Make("main:|  gravity: 3|  duration: 2");
        // The lookup returns the original for whatever name is asked, which is how "from: effect"
        // finds it. The duration of 2 is taken over and the original keeps its gravity of 3.
        var changed = TreeFile.Read("- Heavy\n  from: effect\n  ParticleSystem\n    main:\n      gravity: 9", "heavy")
            .Build((_, _) => original.SceneObject)[0].GetComponent<ParticleSystem>()!;
        Assert.Equal((9, 2, 3), (changed.Main.Gravity, changed.Main.Duration, original.Main.Gravity));
    }
}
