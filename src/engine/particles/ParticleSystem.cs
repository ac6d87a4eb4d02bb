namespace Vexa;

/// <summary>
/// Gives birth to particles and moves them; the renderer beside it draws them. Switching it off ends them all. In a template:
/// <code>
/// ParticleSystem
///   main:
///     loop: false
///     startSpeed: 200 to 400
///     startSize: 48
///     gravity: 900
///   emission:
///     bursts:
///       * count: 30
///   shape:
///     angle: 90
///   overLife:
///     size: 0:1, 1:0
/// ParticleSystemRenderer
///   materials:
///     * effects/spark.material
/// </code>
/// </summary>
[Requires(typeof(ParticleSystemRenderer))]
public sealed class ParticleSystem : Behaviour
{
    /// <summary>Keeps a loop without a duration from going round for ever within one frame.</summary>
    private const float ShortestRound = 0.01f;

    private static readonly List<ParticleSystem> playing = [];
    private static readonly Random random = new();

    [Setting] private MainModule main = new();
    [Setting] private EmissionModule emission = new();
    [Setting] private ShapeModule shape = new();
    [Setting] private OverLifeModule overLife = new();

    /// <summary>The oldest first, so that none changes its place in the picture's order.</summary>
    private Particle[] particles = [];
    private float timeInRound;

    /// <summary>The part of the next particle that the rate has brought together so far.</summary>
    private float owed;
    private bool isListed;

    public MainModule Main => main;
    public EmissionModule Emission => emission;
    public ShapeModule Shape => shape;
    public OverLifeModule OverLife => overLife;

    public int ParticleCount { get; private set; }
    public bool IsEmitting { get; private set; }

    /// <summary>True until the emission has ended and the last particle is gone.</summary>
    public bool IsPlaying => IsEmitting || ParticleCount > 0;

    internal ReadOnlySpan<Particle> Particles => particles.AsSpan(0, ParticleCount);

    private float Duration => Math.Max(main.Duration, ShortestRound);

    public override void OnEnable()
    {
        if (main.PlayOnAwake)
            Play(withChildren: false);
        Wake();
    }

    public override void OnDisable()
    {
        Stop(withChildren: false);
        Clear(withChildren: false);
    }

    /// <summary>Begins a round of emission, unless one is going on.</summary>
    public void Play(bool withChildren = true) => ForEach(withChildren, static system =>
    {
        if (!system.IsEmitting)
            (system.IsEmitting, system.timeInRound, system.owed) = (true, 0, 0);
        system.Wake();
    });

    /// <summary>Ends the emission; the particles that are there live out their lives.</summary>
    public void Stop(bool withChildren = true) => ForEach(withChildren, static system => system.IsEmitting = false);

    /// <summary>Takes all particles away; an emission goes on.</summary>
    public void Clear(bool withChildren = true) => ForEach(withChildren, static system => system.SetParticles([], 0));

    /// <summary>Gives birth to some now, whether it emits or not.</summary>
    public void Emit(int count)
    {
        Emit(count, 0, 0);
        Changed();
    }

    /// <summary>A new copy of the live particles; scripts, whose tables can't be filled from here, get their buffer so.</summary>
    public Particle[] GetParticles() => Particles.ToArray();

    /// <summary>Copies the live particles out, as many as fit, and says how many.</summary>
    public int GetParticles(Particle[] buffer)
    {
        var count = Math.Min(ParticleCount, buffer.Length);
        Particles[..count].CopyTo(buffer);
        return count;
    }

    /// <summary>The first <paramref name="count"/> of these are the live particles from now on, up to the maximum.</summary>
    public void SetParticles(Particle[] buffer, int count)
    {
        count = Math.Max(0, Math.Min(Math.Min(count, buffer.Length), main.MaxParticles));
        MakeRoom(count);
        buffer.AsSpan(0, count).CopyTo(particles);
        ParticleCount = count;
        Changed();
    }

    private void ForEach(bool withChildren, Action<ParticleSystem> act)
    {
        act(this);
        if (withChildren)
            ForEachBelow(Transform, act);
    }

    private static void ForEachBelow(Transform parent, Action<ParticleSystem> act)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (!child.SceneObject.ActiveSelf)
                continue;
            if (child.GetComponent<ParticleSystem>() is { } system)
                act(system);
            ForEachBelow(child, act);
        }
    }

    private void Changed()
    {
        GetComponent<ParticleSystemRenderer>()?.Redraw();
        Wake();
    }

    private void Wake()
    {
        if (isListed || !IsActiveAndEnabled || !IsPlaying)
            return;
        isListed = true;
        playing.Add(this);
    }

    // ---- The simulation

    /// <summary>Comes before the components' updates, so that what they write back is what the frame shows.</summary>
    internal static void AdvanceAll(float seconds)
    {
        foreach (var system in playing)
        {
            if (seconds > 0 && system.IsActiveAndEnabled && !Guard.Run(system, seconds, static (system, seconds) => system.Advance(seconds), nameof(Advance)))
                system.Stop(withChildren: false);
        }
        playing.RemoveAll(static system =>
        {
            system.isListed = system.IsActiveAndEnabled && system.IsPlaying;
            return !system.isListed;
        });
    }

    private void Advance(float seconds)
    {
        var hadParticles = ParticleCount > 0;
        var (gravity, spin, kept) = (Gravity, overLife.Spin, 0);
        foreach (ref var particle in particles.AsSpan(0, ParticleCount))
        {
            if (Move(ref particle, seconds, gravity, spin))
                particles[kept++] = particle;
        }
        ParticleCount = kept;
        while (IsEmitting && seconds > 0)
            seconds = EmitUntilRoundEnds(seconds);
        if (hadParticles || ParticleCount > 0)
            Changed();
    }

    /// <summary>In the particles' space.</summary>
    private Vector3 Gravity => main.SimulationSpace == SimulationSpace.World
        ? Vector3.Up * (-main.Gravity * MathF.Abs(Transform.LossyScale.y))
        : Quaternion.Inverse(Transform.Rotation) * Vector3.Up * -main.Gravity;

    /// <summary>False when its life is over.</summary>
    private static bool Move(ref Particle particle, float seconds, Vector3 gravity, in MinMaxCurve spin)
    {
        particle.Age += seconds;
        if (particle.Age >= particle.Lifetime)
            return false;
        // With half of the speed that it gains, the arc is the same at every frame rate.
        var gained = gravity * seconds;
        particle.Position += (particle.Velocity + gained * 0.5f) * seconds;
        particle.Velocity += gained;
        particle.Rotation += spin.Evaluate(particle.Progress, particle.Chance) * seconds;
        return true;
    }

    /// <summary>Emits for some seconds and gives back those that lie beyond the round's end.</summary>
    private float EmitUntilRoundEnds(float seconds)
    {
        var from = Math.Min(timeInRound, Duration);
        var passed = Math.Min(seconds, Duration - from);
        var to = from + passed;
        var endsRound = passed < seconds || to >= Duration;
        foreach (var burst in emission.Bursts)
        {
            if (burst.Time >= from && (endsRound ? burst.Time <= Duration : burst.Time < to))
                Emit((int)MathF.Round(Pick(burst.Count)), seconds - (burst.Time - from), 0);
        }
        var rate = Pick(emission.Rate);
        if (rate > 0)
        {
            var untilFirst = (1 - owed) / rate;
            owed += rate * passed;
            Emit((int)owed, seconds - untilFirst, 1 / rate);
            owed %= 1;
        }
        (timeInRound, IsEmitting) = endsRound ? (0, main.Loop) : (to, true);
        return seconds - passed;
    }

    /// <summary>Each has lived since its own moment within the frame, or a slow frame would show them in clumps.</summary>
    private void Emit(int count, float ageOfFirst, float interval)
    {
        count = Math.Min(count, main.MaxParticles - ParticleCount);
        if (count <= 0)
            return;
        MakeRoom(ParticleCount + count);
        var gravity = Gravity;
        var toSpace = main.SimulationSpace == SimulationSpace.World ? Transform.LocalToWorld : Matrix4x4.Identity;
        for (var i = 0; i < count; i++)
        {
            var (position, direction) = shape.Pick(random);
            var particle = new Particle
            {
                Position = toSpace.MultiplyPoint(position),
                Velocity = toSpace.MultiplyVector(direction * Pick(main.StartSpeed)),
                Lifetime = Pick(main.StartLifetime),
                Rotation = Pick(main.StartRotation),
                StartSize = Pick(main.StartSize),
                StartColor = main.StartColor,
                Chance = random.NextSingle(),
            };
            if (Move(ref particle, Math.Max(0, ageOfFirst - i * interval), gravity, overLife.Spin))
                particles[ParticleCount++] = particle;
        }
    }

    private float Pick(in MinMaxCurve range) => range.Evaluate(timeInRound / Duration, random.NextSingle());

    private void MakeRoom(int count)
    {
        if (count > particles.Length)
            Array.Resize(ref particles, Math.Min(count * 2, main.MaxParticles));
    }
}
