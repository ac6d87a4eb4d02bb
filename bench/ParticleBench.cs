/*
 * Runs one particle fountain in four ways: a plain Raylib loop, the engine's particle system in a
 * window, the same with a flight component, and the same without a window. Each benchmark has its
 * own setup, chosen by Target, which opens the window or host and then runs the effect for one
 * lifetime. So the measured frames start with particles of many ages. The constants are shared,
 * which keeps the two kinds of fountain comparable.
 */
using BenchmarkDotNet.Attributes;
using Raylib_cs;
using Vexa;
using Color = Vexa.Color;

namespace Bench;

/// <summary>
/// A fountain of 10,000 live particles that fall, turn, shrink and fade: a particle system beside a loop that moves and draws
/// the same quads with Raylib alone. The window is tiny, as in <see cref="UiBench"/>.
/// </summary>
[MemoryDiagnoser]
public class ParticleBench
{
    private const int Count = 10_000;
    private const int Width = 54;
    private const int Height = 96;
    private const float Frame = 1 / 60f;
    private const float Lifetime = 2;
    private const float Speed = 20;
    private const float Gravity = 10;
    private const float Spin = 90;
    private const float Size = 2;

    private struct Spark
    {
        public System.Numerics.Vector2 Position;
        public System.Numerics.Vector2 Velocity;
        public float Age;
        public float Rotation;
    }

    /// <summary>
    /// The fixed seed gives the same directions in every run.
    /// </summary>
    private readonly Random random = new(1);
    private Spark[] sparks = [];
    private Texture2D picture;
    private DesktopHost window = null!;

    [GlobalSetup(Target = nameof(PlainRaylib))]
    public void OpenPlain()
    {
        // Set before the window opens, so the messages of its start are already held back.
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "plain");
        picture = Raylib.LoadTextureFromImage(Raylib.GenImageColor(16, 16, Raylib_cs.Color.White));
        // The ages are spread evenly over the lifetime: spark 5,000 starts at age 1. Without this
        // all sparks would die and be reborn in the same frame.
        sparks = [.. Enumerable.Range(0, Count).Select(i => NewSpark() with { Age = Lifetime * i / Count })];
        // Needs the window and the picture from above. About 120 frames carry the sparks away from
        // the centre, where they all begin.
        for (var time = 0f; time < Lifetime; time += Frame)
            PlainRaylib();
    }

    /// <summary>
    /// Starts at the centre, 27 by 48, in a random direction. Sine and cosine of one angle keep the
    /// speed at 20 whatever the direction. Age and rotation stay 0.
    /// </summary>
    private Spark NewSpark()
    {
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new() { Position = new(Width / 2, Height / 2), Velocity = new(sin * Speed, cos * Speed) };
    }

    [GlobalSetup(Target = nameof(Particles))]
    public void OpenWindow()
    {
        window = new("particles", Width, Height);
        StartFountain();
    }

    [GlobalSetup(Target = nameof(Flight))]
    public void OpenWindowForFlight()
    {
        window = new("flight", Width, Height);
        // With a move time of 100,000 seconds the flight doesn't arrive while it is measured.
        StartFountain().AddComponent<FXFlyToPoint>().StartMove(new(20, 40), moveTime: 100_000, disperse: 0, flyAction: static () => { });
    }

    [GlobalSetup(Target = nameof(ParticlesWithoutGpu))]
    public void OpenHeadless()
    {
        _ = new HeadlessHost(Width, Height);
        StartFountain();
    }

    /// <summary>
    /// Needs a host to exist already, since it creates scene objects and runs frames.
    /// </summary>
    private static SceneObject StartFountain()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Transform.Position) = (true, Height / 2, new(0, 0, -10));
        var system = new SceneObject("Fountain").AddComponent<ParticleSystem>();
        var main = system.Main;
        (main.MaxParticles, main.StartLifetime, main.StartSpeed, main.StartSize, main.Gravity) = (Count, Lifetime, Speed, Size, Gravity);
        // 5,000 a second, each living two seconds, keeps about 10,000 alive, which is also the
        // upper limit.
        system.Emission.Rate = Count / Lifetime;
        (system.OverLife.Spin, system.OverLife.Size, system.OverLife.Color) = (Spin, new(AnimationCurve.Linear(0, 1, 1, 0)), new());
        // The gradient was created just above and gets its keys here: yellow to red, and opaque to
        // clear.
        system.OverLife.Color.SetKeys([new(Color.Yellow, 0), new(Color.Red, 1)], [new(1, 0), new(0, 1)]);
        var white = new Texture(16, 16);
        Array.Fill(white.Pixels, byte.MaxValue);
        white.Changed();
        system.GetComponent<Renderer>()!.SharedMaterial = new((Vexa.Shader?)null) { MainTexture = white };
        for (var time = 0f; time < Lifetime; time += Frame)
            Engine.Frame(Frame);
        return system.SceneObject;
    }

    [Benchmark(Baseline = true)]
    public void PlainRaylib()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        // By reference, so the changes land in the array and not in a copy.
        foreach (ref var spark in sparks.AsSpan())
        {
            if ((spark.Age += Frame) >= Lifetime)
                spark = NewSpark();
            // Gravity is added because y grows downwards on a Raylib screen.
            spark.Velocity.Y += Gravity * Frame;
            spark.Position += spark.Velocity * Frame;
            spark.Rotation += Spin * Frame;
            // The share of life left drives size and colour. At age 1 it is 0.5, which gives size
            // 1 and the colour 255, 117, 0 with alpha 127.
            var left = 1 - spark.Age / Lifetime;
            var (size, color) = (Size * left, new Raylib_cs.Color(255, (int)(235 * left), 0, (int)(255 * left)));
            // The origin lies at half the size, so the quad turns about its centre.
            Raylib.DrawTexturePro(picture, new(0, 0, 16, 16), new(spark.Position, size, size), new(size / 2), spark.Rotation, color);
        }
        Raylib.EndDrawing();
    }

    [Benchmark]
    public void Particles() => window.RunFrame(Frame);

    /// <summary>Each of them is also steered to a point.</summary>
    [Benchmark]
    public void Flight() => window.RunFrame(Frame);

    [Benchmark]
    public void ParticlesWithoutGpu() => Engine.Frame(Frame);
}
