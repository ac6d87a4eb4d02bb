/*
 * Animates the same 100 figures as engine skeletons in the world, as skeletons on a canvas, and in
 * a hand-written Raylib loop. The setup chosen by Target opens a window or a headless host first
 * and then fills the scene; the two engine scenes play one set of data from MakeData. PlainRaylib
 * works out the same places, rest angles and swing by itself, through PlaceOf, RestOf and the time
 * field. A change to the movement has to be made in both MakeData and PlainRaylib, or the
 * comparison no longer holds.
 */
using System.Text;
using BenchmarkDotNet.Attributes;
using Raylib_cs;
using Vexa;
using Vexa.Quillon;

namespace Bench;

/// <summary>
/// 100 skeletons of 20 bones, each bone swinging and showing a picture of its own: in the world and on a canvas, beside a loop
/// that moves the same quads and draws them from one sheet with Raylib alone. The window is tiny, as in <see cref="UiBench"/>.
/// </summary>
[MemoryDiagnoser]
public class SkeletonBench
{
    private const int Figures = 100;
    private const int Bones = 20;
    private const int BonesPerLimb = 4;
    private const int Width = 54;
    private const int Height = 96;
    private const int Side = 2;
    private const float Frame = 1 / 60f;
    private const float Swing = 30;

    private Texture2D sheet;
    private float time;
    private DesktopHost window = null!;

    /// <summary>
    /// Ten figures to a row, 4 apart, and ten rows, 8 apart, around the origin: figure 37 stands at
    /// 10, -12.
    /// </summary>
    private static Vector2 PlaceOf(int figure) => new(figure % 10 * 4 - 18, figure / 10 * 8 - 36);

    /// <summary>
    /// Every fourth bone begins a limb. The five limbs point 72 degrees apart, so bone 4 rests at
    /// 72 and bone 8 at 144; the other bones go straight on from the one before.
    /// </summary>
    private static float RestOf(int bone) => bone % BonesPerLimb == 0 ? 360 * bone / Bones : 0;

    [GlobalSetup(Target = nameof(PlainRaylib))]
    public void OpenPlain()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(Width, Height, "plain");
        // One sheet of 40 by 2 pixels, with a square of 2 by 2 for each bone.
        sheet = Raylib.LoadTextureFromImage(Raylib.GenImageColor(Bones * Side, Side, Raylib_cs.Color.White));
    }

    [GlobalSetup(Target = nameof(World))]
    public void OpenWindow()
    {
        window = new("skeletons", Width, Height);
        FillWorld();
    }

    [GlobalSetup(Target = nameof(WorldWithoutGpu))]
    public void OpenHeadless()
    {
        _ = new HeadlessHost(Width, Height);
        FillWorld();
    }

    [GlobalSetup(Target = nameof(Canvas))]
    public void OpenWindowWithCanvas()
    {
        window = new("skeletons", Width, Height);
        FillCanvas();
    }

    [GlobalSetup(Target = nameof(CanvasWithoutGpu))]
    public void OpenHeadlessWithCanvas()
    {
        _ = new HeadlessHost(Width, Height);
        FillCanvas();
    }

    private static void FillCanvas()
    {
        var (canvas, data) = (new SceneObject("Canvas", typeof(Canvas)).Transform, MakeData());
        for (var i = 0; i < Figures; i++)
        {
            var figure = new SceneObject("figure").AddComponent<SkeletonGraphic>();
            figure.Transform.SetParent(canvas, false);
            (figure.Data, figure.RectTransform.AnchoredPosition) = (data, PlaceOf(i));
            // Each figure is one frame ahead of the one before, so they don't all stand in the
            // same pose. PlainRaylib shifts its figures in the same way.
            figure.State.Play(0, "swing", loop: true)!.Time = i * Frame;
        }
    }

    private static void FillWorld()
    {
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Transform.Position) = (true, Height / 2, new(0, 0, -10));
        // Read once and shared by all figures; each of them has its own state and time.
        var data = MakeData();
        for (var i = 0; i < Figures; i++)
        {
            var figure = new SceneObject("figure").AddComponent<SkeletonAnimation>();
            (figure.Data, figure.Transform.Position) = (data, PlaceOf(i));
            figure.State.Play(0, "swing", loop: true)!.Time = i * Frame;
        }
    }

    private static SkeletonData MakeData()
    {
        var (text, keys) = (new StringBuilder("pixelsPerUnit: 1\n"), new StringBuilder());
        for (var bone = 0; bone < Bones; bone++)
        {
            // The indent makes the bone a child of the one above it. Bone 4 has none and starts a
            // new limb at 0, 0; bone 5 is indented by two spaces and sits 2 along its parent, at
            // that bone's end.
            var indent = new string(' ', bone % BonesPerLimb * 2);
            text.Append($"{indent}bone {bone}\n{indent}  at: {(indent == "" ? 0 : Side)}, 0\n{indent}  turn: {RestOf(bone)}\n");
            // From -30 to 30 degrees and back in two seconds, which is the period PlainRaylib uses
            // too. The keys are gathered apart because they follow the bones and slots in the
            // text.
            keys.Append($"  {bone} turn: 0:{-Swing}, 1:{Swing}, 2:{-Swing}\n");
        }
        for (var bone = 0; bone < Bones; bone++)
            text.Append($"slot {bone}\n  picture: white\n");
        // The callback answers a request for a picture with a new texture. The sprite's pivot is
        // the middle of its left edge, so the bone turns about its start, like the quads in
        // PlainRaylib.
        return (SkeletonData)AssetReader.Read("bench.skeleton", Encoding.UTF8.GetBytes($"{text}animation swing\n{keys}"), typeof(SkeletonData), static (_, _) =>
        {
            var white = new Texture(Side, Side);
            Array.Fill(white.Pixels, byte.MaxValue);
            white.Changed();
            return new Sprite(white, new(0, 0, Side, Side), new(0, 0.5f));
        })!;
    }

    [Benchmark(Baseline = true)]
    public void PlainRaylib()
    {
        // Wrapped at the two seconds of one swing.
        time = (time + Frame) % 2;
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        for (var figure = 0; figure < Figures; figure++)
        {
            var (at, turn) = (Vector2.Zero, 0f);
            for (var bone = 0; bone < Bones; bone++)
            {
                // A new limb starts again from the figure's place and its own rest angle. The half
                // width and height move the origin to the middle of the window.
                if (bone % BonesPerLimb == 0)
                    (at, turn) = (PlaceOf(figure) + new Vector2(Width / 2, Height / 2), RestOf(bone));
                // Rises from 0 to 1 in the first second and falls back in the next. The line below
                // smooths it: at 0.25 the share becomes 0.15625, and the bone stands at about
                // -20.6 degrees.
                var share = 1 - MathF.Abs((time + figure * Frame) % 2 - 1);
                // Added to the turn of the bones before it, so a bone follows its parent.
                turn += float.Lerp(-Swing, Swing, share * share * (3 - 2 * share));
                Raylib.DrawTexturePro(sheet, new(bone * Side, 0, Side, Side), new(at.x, at.y, Side, Side), new(0, Side / 2), turn, Raylib_cs.Color.White);
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
                // The next bone starts at the end of this one.
                at += new Vector2(cos, sin) * Side;
            }
        }
        Raylib.EndDrawing();
    }

    [Benchmark]
    public void World() => window.RunFrame(Frame);

    [Benchmark]
    public void Canvas() => window.RunFrame(Frame);

    [Benchmark]
    public void WorldWithoutGpu() => Engine.Frame(Frame);

    [Benchmark]
    public void CanvasWithoutGpu() => Engine.Frame(Frame);
}
